/** Prints what a card file (C1B, DDD) holds, or adds it to the histories of a user-data folder: npm run card -- FILE [FOLDER] */
import { readFile } from 'node:fs/promises'
import { resolve } from 'node:path'
import { decoderFichierC1B } from '../renderer/card/decoders/fichierC1B'
import { estCarteConducteur, validerFichierC1B } from '../renderer/card/decoders/sections'
import { lireFichierC1B } from '../renderer/card/importerFichier'
import { nomComplet } from '../renderer/card/rapport'
import { convertirActivitesEnJson, type VehiculeCarte } from '../renderer/store/conversionActivites'
import { grouperParJourCarte, regrouperParJourLocal } from '../renderer/store/postTraitement'
import i18n from '../renderer/texts'
import type { ActiviteCarte } from '../shared/activiteCarte'
import { fuseauParDefaut, locale } from '../shared/fuseaux'
import { creerHostBridgeDirect } from '../test/hostBridgeDirect'

const [, , fichier, dossier] = process.argv
if (!fichier) refuser('npm run card -- FILE [FOLDER]')
// Decoders and stores log every step: here only the result matters.
console.log = () => {}
const fuseau = fuseauParDefaut()

await (dossier ? integrer(resolve(fichier), resolve(dossier)) : decrire(await readFile(fichier)))
process.exit()

function refuser(motif: string): never {
  console.error(motif)
  process.exit(1)
}

function decrire(octets: Uint8Array): void {
  const refus = validerFichierC1B(octets)
  if (refus) refuser(i18n.t(refus))
  const { conducteur, activites, vehicules, sections } = decoderFichierC1B(octets, fuseau)
  if (!conducteur || !estCarteConducteur(sections)) refuser(i18n.t('readerMessages.driverUnrecognised'))
  const { NumeroCarteConduite, PaysEmission, DateDelivranceCarte, DateExpirationCarte } = conducteur
  console.info(`${nomComplet(conducteur)}, ${PaysEmission} ${NumeroCarteConduite}`)
  console.info(`Card valid from ${DateDelivranceCarte} to ${DateExpirationCarte}\n`)

  const records = convertirActivitesEnJson(activites, NumeroCarteConduite, vehicules)
  const jours = regrouperParJourLocal(grouperParJourCarte(records), fuseau)
  console.info(`Day (${fuseau})  Driving    Work  Available  Records`)
  for (const [jour, duJour] of Object.entries(jours).sort()) console.info(decrireJour(jour, duJour))
  console.info('\nVehicle        First use         Last use          km')
  for (const vehicule of vehicules) console.info(decrireVehicule(vehicule))
}

function decrireJour(jour: string, activites: readonly ActiviteCarte[]): string {
  const [conduite, travail, disponibilite] = [3, 2, 1].map((type) => {
    const minutes = activites.reduce(
      (somme, { Type, DureeMinutes }) => somme + (Type === type ? (DureeMinutes ?? 0) : 0),
      0,
    )
    return `${Math.floor(minutes / 60)}:${String(minutes % 60).padStart(2, '0')}`.padStart(8)
  })
  return `${jour.padEnd(6 + fuseau.length)}${conduite}${travail}${disponibilite?.padStart(11)}${String(activites.length).padStart(9)}`
}

function decrireVehicule({ immatriculation, premierUsage, dernierUsage, odometreDebut, odometreFin }: VehiculeCarte) {
  const [debut, fin] = [premierUsage, dernierUsage].map((ms) => locale(ms, fuseau).slice(0, 16).replace('T', ' '))
  return `${immatriculation.padEnd(15)}${debut}  ${fin}  ${odometreFin - odometreDebut}`
}

/** The same way as the program's own import. */
async function integrer(chemin: string, donnees: string): Promise<void> {
  const { hostBridge, shell } = creerHostBridgeDirect(donnees)
  globalThis.hostBridge = hostBridge
  Object.assign(globalThis, { window: new EventTarget() })
  shell.openAnswer = { canceled: false, filePaths: [chemin] }
  const rapport = {
    ajouterLog: (type: string, message: string) => console.info(`${type.padEnd(8)}${message}`),
    mettreAJourProgression: () => {},
    montrerConducteur: () => {},
    prevenir: () => {},
  }
  const reussie = await lireFichierC1B(
    { rapport, setConducteurActuel: async () => {}, rechargerConducteur: async () => {} },
    null,
  )
  if (!reussie) process.exitCode = 1
}
