// @vitest-environment jsdom
import '../../test/page'
import { render, screen, waitFor } from '@testing-library/react'
import { userEvent } from '@testing-library/user-event'
import { beforeEach, describe, expect, it, vi } from 'vitest'
import type { HostBridge, Platform } from '../../shared/bridge/contract'
import { installerHostBridge } from '../../test/hostBridge'
import type { UpdateInfo } from './feed'
import { UpdateDialog } from './UpdateDialog'

const url = 'https://velmora.example/a'
const offre: UpdateInfo = { version: '1.0.44', download: { url, sizeBytes: 5 }, linuxDeb: { url, sizeBytes: 5 } }

beforeEach(async () => {
  await installerHostBridge()
  vi.spyOn(console, 'error').mockReturnValue()
})

type Operations = Partial<{ [Nom in keyof HostBridge['update']]: unknown }>

function ouvrir(platform: Platform, operations: Operations, props: Partial<Parameters<typeof UpdateDialog>[0]> = {}) {
  Object.assign(hostBridge, { platform })
  Object.assign(hostBridge.update, operations)
  const dialogue = (open: boolean) => (
    <UpdateDialog
      open={open}
      onOpenChange={() => {}}
      updateInfo={offre}
      currentVersion="1.0.43"
      alreadyDownloaded={false}
      relireOffre={async () => offre}
      onOccupee={() => {}}
      {...props}
    />
  )
  const { rerender } = render(dialogue(true))
  return { fermer: () => rerender(dialogue(false)), rouvrir: () => rerender(dialogue(true)) }
}

const boutons = () => screen.getAllByRole('button').map((bouton) => bouton.textContent || bouton.ariaLabel)
const cliquer = async (name: string) => userEvent.click(await screen.findByRole('button', { name }))
const TELECHARGER = 'Télécharger la mise à jour'
const INSTALLER = 'Installer et redémarrer Velmora'

describe('on Linux', () => {
  const reussite = async () => ({ success: true })

  it('goes on while it is closed, and installs after a dismissed password prompt without a new download', async () => {
    let finir = (_reponse: object) => {}
    const downloadLinux = vi.fn(() => new Promise((resoudre) => (finir = resoudre)))
    const installLinux = vi.fn(async () => ({ success: false, cancelled: true, error: '' }))
    const { fermer, rouvrir } = ouvrir('linux', { getLinuxPackageType: async () => 'deb', downloadLinux, installLinux })
    await cliquer(TELECHARGER)
    fermer()
    expect(screen.queryByRole('dialog')).toBeNull()
    finir({ success: true })
    rouvrir()
    await cliquer(INSTALLER)
    expect(await screen.findByText(/^Installation annulée\..*mot de passe/)).toBeTruthy()
    await cliquer(INSTALLER)
    expect([downloadLinux.mock.calls, installLinux.mock.calls]).toEqual([[['1.0.44']], [['1.0.44'], ['1.0.44']]])
  })

  it('keeps the package after a failed installation', async () => {
    const installLinux = async () => ({ success: false, error: 'APT n’a pas pu\nb' })
    ouvrir('linux', { getLinuxPackageType: async () => 'deb', downloadLinux: reussite, installLinux })
    await cliquer(TELECHARGER)
    await cliquer(INSTALLER)
    expect((await screen.findByRole('alert')).textContent).toContain('APT')
    expect(screen.queryByText(/est prête/)).toBeNull()
    expect(boutons()).toEqual(['Fermer', 'Télécharger à nouveau', 'Plus tard', INSTALLER])
  })

  it('offers the packages to installations that cannot update themselves', async () => {
    const openExternalUrl = vi.spyOn(hostBridge, 'openExternalUrl').mockResolvedValue(true)
    ouvrir('linux', { getLinuxPackageType: async () => null })
    await userEvent.click(await screen.findByRole('link', { name: /paquet \.deb.*5 o/ }))
    expect(openExternalUrl).toHaveBeenCalledWith(url)
    expect(boutons()).toEqual(['Fermer', 'Plus tard'])
  })
})

describe('elsewhere', () => {
  it('hands the downloaded installer over with what the feed says of it', async () => {
    const install = vi.fn(async () => ({ success: false, error: 'endommagé' }))
    ouvrir('win32', { downloadWithProgress: async () => ({ success: true, path: '/tmp/a', size: 5 }), install })
    await cliquer(TELECHARGER)
    await cliquer('Installer maintenant')
    expect((await screen.findByRole('alert')).textContent).toContain('endommagé')
    expect(install).toHaveBeenCalledWith('/tmp/a', { sha512: undefined, sizeBytes: 5 })
    expect(boutons()).toEqual(['Fermer', 'Fermer', 'Réessayer'])
  })

  it('looks for the offer again before it tries again', async () => {
    const downloadWithProgress = vi.fn(async () => ({ success: false, error: '404' }))
    const relireOffre = vi.fn(async (): Promise<UpdateInfo> => offre)
    ouvrir('win32', { downloadWithProgress }, { relireOffre })
    await cliquer(TELECHARGER)
    await cliquer('Réessayer')
    await waitFor(() => expect(downloadWithProgress).toHaveBeenCalledTimes(2))
    relireOffre.mockResolvedValue({ ...offre, version: '1.0.45' })
    await cliquer('Réessayer')
    expect(relireOffre).toHaveBeenCalledTimes(2)
    expect(downloadWithProgress).toHaveBeenCalledTimes(2)
  })

  it('installs what the native updater has downloaded', async () => {
    const quitAndInstall = vi.fn(async () => ({ success: true }))
    ouvrir('win32', { quitAndInstall }, { alreadyDownloaded: true })
    await cliquer('Installer maintenant')
    expect(quitAndInstall).toHaveBeenCalledOnce()
  })
})
