/*
 * Drives the real update dialog with invented installations, so that its paths can be seen without
 * downloading or installing anything. The page copies the chosen entry into a module variable, and
 * the pretended bridge reads that variable whenever the dialog calls it. Progress travels the
 * other way, through the listener the dialog registers.
 */
import './hostBridge'
import { useState } from 'react'
import { createRoot } from 'react-dom/client'
import type { HostBridge, Platform } from '../../shared/bridge/contract'
import type { DownloadProgress, LinuxPackageType } from '../../shared/bridge/misesAJour'
import { Button } from '../controls/Button'
import type { UpdateInfo } from '../updates/feed'
import { UpdateDialog } from '../updates/UpdateDialog'

/** The update dialog on each kind of installation, with pretended downloads: updates.html#deb shows one of them. */

interface Installation {
  platform: Platform
  /**
   * Left out, the question about the package is never answered; null is an answer, that no type is
   * known.
   */
  type?: LinuxPackageType | null
  /** What an installation ends with. */
  refus?: { error: string; cancelled?: true }
  /**
   * Progress then reports 0 for both the total and the percentage, and only the received bytes
   * grow.
   */
  sansTotal?: boolean
  echec?: boolean
  /**
   * Laid over `OFFRE`. An explicit undefined counts in a spread, which is how 'siteSeul' removes
   * both Linux downloads.
   */
  offre?: Partial<UpdateInfo>
}

const INSTALLATIONS: Record<string, Installation> = {
  deb: { platform: 'linux', type: 'deb' },
  annulee: { platform: 'linux', type: 'deb', refus: { error: '', cancelled: true } },
  echecApt: {
    platform: 'linux',
    type: 'deb',
    refus: { error: 'APT n’a pas pu terminer la mise à jour.\nE: Could not get lock /var/lib/dpkg/lock-frontend' },
  },
  verification: { platform: 'linux' },
  manuelle: { platform: 'linux', type: null },
  siteSeul: { platform: 'linux', type: null, offre: { linuxDeb: undefined, linuxAppImage: undefined } },
  windows: { platform: 'win32', sansTotal: true },
  hotUpdate: { platform: 'win32', offre: { hotUpdateUrl: 'https://velmora.example/a.pack' } },
  echec: { platform: 'darwin', echec: true },
}

const fichier = { url: 'https://velmora.example/velmora', sizeBytes: 26_514_988 }
const OFFRE: UpdateInfo = {
  version: '1.0.44',
  download: fichier,
  linuxDeb: fichier,
  linuxAppImage: { url: `${fichier.url}.AppImage`, approximateBytes: 31_000_000 },
  releaseNotes: [
    'Les découchers d’un mois se comptent d’un coup d’œil.',
    'Une carte de deuxième génération se lit deux fois plus vite.',
  ],
}

/**
 * Also the fallback for an unknown hash; having no `type`, it then acts like 'verification'.
 */
let installation: Installation = { platform: 'linux' }
let suivre: (progres: DownloadProgress) => void = () => {}
const attendre = (ms: number) => new Promise((resoudre) => setTimeout(resoudre, ms))

/**
 * Ten steps of 300 ms, about three seconds. Rounding leaves the tenth value just under 1, so the
 * loop still runs for it and the last report is practically 100 %. With `echec` the sixth step,
 * 0.6, fails after 50 % was reported.
 */
async function telecharger() {
  for (let part = 0.1; part < 1; part += 0.1) {
    await attendre(300)
    if (installation.echec && part > 0.5) return { success: false, error: 'Échec du téléchargement : terminated' }
    const totalBytes = installation.sansTotal ? 0 : fichier.sizeBytes
    const progress = installation.sansTotal ? 0 : part * 100
    suivre({ bytesReceived: Math.round(part * fichier.sizeBytes), totalBytes, progress, source: 'native' })
  }
  return { success: true, path: '/tmp/velmora' }
}

/**
 * A refusal comes after 1.5 seconds; otherwise the promise stays pending, so the dialog remains in
 * its installing state.
 */
async function installer() {
  await attendre(1500)
  return installation.refus ? { success: false, ...installation.refus } : new Promise(() => {})
}

hostBridge.update = {
  getLinuxPackageType: async () => (installation.type === undefined ? new Promise(() => {}) : installation.type),
  onDownloadProgress(listener: typeof suivre) {
    // One listener at a time: a new one replaces the last.
    suivre = listener
    return () => {}
  },
  downloadLinux: telecharger,
  downloadWithProgress: telecharger,
  installLinux: installer,
  install: installer,
  installPack: installer,
} as unknown as HostBridge['update']

function Page() {
  const [nom, setNom] = useState(location.hash.slice(1) || 'deb')
  const [ouvert, setOuvert] = useState(true)
  // Set while rendering, before the dialog below it renders, so its first calls already meet the
  // chosen installation.
  installation = INSTALLATIONS[nom] ?? installation
  hostBridge.platform = installation.platform
  const offre = { ...OFFRE, ...installation.offre }
  return (
    <>
      <nav className="flex flex-wrap gap-2 border-b p-3">
        {Object.keys(INSTALLATIONS).map((autre) => (
          <Button
            key={autre}
            variant="outline"
            size="sm"
            onClick={() => {
              setNom(autre)
              // Brings back a dialog that was closed. Another name also changes its `key`, which
              // remounts it with fresh state; the same name only reopens it.
              setOuvert(true)
            }}
          >
            {autre}
          </Button>
        ))}
      </nav>
      <UpdateDialog
        key={nom}
        open={ouvert}
        onOpenChange={setOuvert}
        updateInfo={offre}
        currentVersion="1.0.43"
        alreadyDownloaded={false}
        relireOffre={async () => offre}
        onOccupee={() => {}}
      />
    </>
  )
}

createRoot(document.getElementById('root')!).render(<Page />)
