import { expect, it, onTestFinished, vi } from 'vitest'
import { demarrerBureau, type OptionsBureau } from '../../../test/bureau'
import { Notifications } from './notifications'

async function openDesktop(options?: OptionsBureau) {
  const bureau = await demarrerBureau(options)
  onTestFinished(bureau.arreter)
  return { shown: bureau.notifications, notifications: new Notifications(bureau.env) }
}

it('shows a notification with its sound, whose click comes later', async () => {
  const { shown, notifications } = await openDesktop()
  expect(await notifications.areSupported()).toBe(true)

  const onClick = vi.fn()
  await notifications.show({ title: 'Support', body: 'Repos < 9 h & <b>?', icon: '/opt/é.png', onClick: vi.fn() })
  await notifications.show({ title: 'Carte lue', body: 'C1B enregistré', icon: '/opt/é.png', onClick })
  expect(shown).toMatchObject([
    { titre: 'Support', texte: 'Repos &lt; 9 h &amp; &lt;b&gt;?', icone: 'file:///opt/%C3%A9.png' },
    { titre: 'Carte lue', texte: 'C1B enregistré', son: 'message-new-instant' },
  ])

  shown[1]!.cliquer()
  await expect.poll(() => onClick.mock.calls.length).toBe(1)
})

it('says so when the desktop shows none', async () => {
  const { notifications } = await openDesktop({ notifications: false })
  expect(await notifications.areSupported()).toBe(false)
})
