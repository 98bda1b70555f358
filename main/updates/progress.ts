import type { DownloadProgress } from '../../shared/bridge/misesAJour'

/** How far a download is, as the pages hear of it. */
export const downloadProgress = (
  bytesReceived: number,
  totalBytes: number,
  source: DownloadProgress['source'],
): DownloadProgress => ({
  bytesReceived,
  totalBytes,
  progress: totalBytes > 0 ? (bytesReceived / totalBytes) * 100 : 0,
  source,
})
