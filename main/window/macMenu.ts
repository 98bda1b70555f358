import type { Shell } from '../desktop/shell'
import { libelleNatif } from '../texts'

/** The application menu, in the current language. Only macOS has one. */
export function actualiserMenuMac(shell: Shell): void {
  if (shell.facts.platform !== 'darwin') return
  shell.setApplicationMenu({
    title: 'Velmora',
    entries: [
      { role: 'about', label: libelleNatif('about') },
      { type: 'separator' },
      { role: 'hide', label: libelleNatif('hide') },
      { role: 'hideOthers', label: libelleNatif('hideOthers') },
      { role: 'unhide', label: libelleNatif('showAll') },
      { type: 'separator' },
      { role: 'quit', label: libelleNatif('quitApp') },
    ],
  })
}
