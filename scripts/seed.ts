/** Writes the demonstration driver into a user-data folder, the program's own by default: npm run seed [FOLDER] */
import { resolve } from 'node:path'
import { readFacts } from '../main/desktop/linux/facts'
import { semerConducteurDemo } from '../test/demo/semer'
import { creerHostBridgeDirect } from '../test/hostBridgeDirect'

const [, , dossier] = process.argv
const donnees = dossier ? resolve(dossier) : readFacts(process.env).userData

globalThis.hostBridge = creerHostBridgeDirect(donnees).hostBridge
// The stores tell the pages what they change, and log every step: here nobody listens.
Object.assign(globalThis, { window: new EventTarget() })
console.log = () => {}

const hier = new Date(Date.now() - 86_400_000).toISOString().slice(0, 10)
const { fiche, infractions } = await semerConducteurDemo(hier)
console.info(`${fiche.Prenom} ${fiche.Nom} drives in ${donnees}. Planted for the rules engine:`)
for (const { jour, titre } of infractions) console.info(`  ${jour}  ${titre}`)
