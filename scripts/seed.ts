/**
 * Writes the demonstration driver into a user-data folder: npm run seed -- FOLDER; with "damaged" behind it, a driver
 * whose history needs repair.
 */
import { resolve } from 'node:path'
import { semerConducteurAbime, semerConducteurDemo } from '../test/demo/semer'
import { creerHostBridgeDirect } from '../test/hostBridgeDirect'

const [, , dossier, sorte] = process.argv
if (!dossier) {
  // Never the program's own folder by default: a real driver's years may lie there.
  console.error('Name the folder to write into: npm run seed -- FOLDER [damaged]')
  process.exit(1)
}
const donnees = resolve(dossier)

globalThis.hostBridge = creerHostBridgeDirect(donnees).hostBridge
// The stores tell the pages what they change, and log every step: here nobody listens.
Object.assign(globalThis, { window: new EventTarget() })
console.log = () => {}

if (sorte === 'damaged') {
  const { Prenom, Nom } = await semerConducteurAbime()
  console.info(`${Prenom} ${Nom} has a history to repair in ${donnees}.`)
} else {
  const hier = new Date(Date.now() - 86_400_000).toISOString().slice(0, 10)
  const { fiche, infractions } = await semerConducteurDemo(hier)
  console.info(`${fiche.Prenom} ${fiche.Nom} drives in ${donnees}. Planted for the rules engine:`)
  for (const { jour, titre } of infractions) console.info(`  ${jour}  ${titre}`)
}
