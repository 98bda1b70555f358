import { afterAll, beforeAll, expect, it } from 'vitest'
import { type Bureau, demarrerBureau } from '../../../test/bureau'
import { openAddress, openPath } from './opener'

let bureau: Bureau
beforeAll(async () => {
  bureau = await demarrerBureau()
})
afterAll(() => bureau.arreter())

it('hands addresses over, and takes a refusal for a failure', async () => {
  await openAddress('https://velmora.example/aide?q=é', bureau.env)
  expect(bureau.commandes).toEqual([{ commande: 'xdg-open', args: ['https://velmora.example/aide?q=%C3%A9'] }])
  bureau.repondre('xdg-open', { code: 4 })
  await expect(openAddress('https://velmora.example/', bureau.env)).rejects.toThrow('https://velmora.example/')
})

it.each(['file:///bin/sh', '--help', 'javascript:alert(1)', '/bin/sh'])(
  'never opens the address %s',
  async (address) => {
    const before = bureau.commandes.length
    await expect(openAddress(address, bureau.env)).rejects.toThrow(address)
    expect(bureau.commandes.length).toBe(before)
  },
)

it('fails for a path that does not exist', async () => {
  await expect(openPath('/nowhere/rapport.pdf', bureau.env)).rejects.toThrow('ENOENT')
})
