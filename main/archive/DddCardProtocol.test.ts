import { expect, it } from 'vitest'
import { enTexte } from '../../test/card/CarteVirtuelle'
import { DddCardProtocol } from './DddCardProtocol'

const READ_128 = '00 B0 00 00 80'
const SIGN_132 = '00 2A 9E 9A 84'
const octets = (nombre: number) => '5A'.repeat(nombre)

it.each([
  {
    cas: 'asks once more with the length that the card corrects',
    commande: READ_128,
    reponses: ['6C40', `${octets(64)}9000`],
    envoyees: [READ_128, '00 B0 00 00 40'],
    attendu: { recus: 64, sw: 0x9000 },
  },
  {
    cas: 'does not repeat a length that the card has just refused',
    commande: READ_128,
    reponses: ['6C80'],
    envoyees: [READ_128],
    attendu: { recus: 0, sw: 0x6c80 },
  },
  {
    cas: 'fetches what is pending',
    commande: SIGN_132,
    reponses: ['6184', `${octets(100)}6120`, `${octets(32)}9000`],
    envoyees: [SIGN_132, '00 C0 00 00 84', '00 C0 00 00 20'],
    attendu: { recus: 132, sw: 0x9000 },
  },
  { cas: 'refuses more than it asked for', commande: READ_128, reponses: [`${octets(129)}9000`], envoyees: [READ_128] },
  {
    cas: 'does not fetch nothing for ever',
    commande: SIGN_132,
    reponses: ['6184', '6184'],
    envoyees: [SIGN_132, '00 C0 00 00 84'],
  },
])('$cas', async ({ commande, reponses, envoyees, attendu }) => {
  const recues: string[] = []
  const protocole = new DddCardProtocol(async (envoyee) => {
    recues.push(enTexte(envoyee))
    return Buffer.from(reponses[recues.length - 1] ?? '6F00', 'hex')
  })
  const bytes = [...Buffer.from(commande.replaceAll(' ', ''), 'hex')]
  const echange = protocole.exchange(bytes, bytes.at(-1) ?? 0)
  if (attendu) {
    const { data, sw } = await echange
    expect({ recus: data.length, sw }).toEqual(attendu)
  } else {
    await expect(echange).rejects.toThrow('Réponse APDU incomplète ou incohérente.')
  }
  expect(recues).toEqual(envoyees)
})
