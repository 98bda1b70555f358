/** Puts PDF files behind one another, each as soon as it is there. The first one's title is that of them all. */
export async function joinPdfs(files: readonly Promise<Uint8Array>[]): Promise<Uint8Array> {
  // Long, and only long reports need it.
  const { PDFDocument } = await import('@cantoo/pdf-lib')
  const whole = await PDFDocument.load(await files[0]!, { updateMetadata: false })
  for (const file of files.slice(1)) {
    const part = await PDFDocument.load(await file, { updateMetadata: false })
    for (const page of await whole.copyPages(part, part.getPageIndices())) whole.addPage(page)
  }
  return whole.save()
}
