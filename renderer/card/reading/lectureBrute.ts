import type { BlockReadResult } from '../../../shared/bridge/lecteur'
import { horodatageFichier } from '../../../shared/horodatageFichier'
import type { NumeroCarte } from '../../../shared/numeroCarte'
import { APP_VERSION } from '../../server/version'
import { cheminDans, joinPath } from '../../store/chemins'
import { obtenirCheminDossierConducteur } from '../../store/fichiers'

/** One file of a card as the reader delivered it, whole or not. */
export interface EfBrut extends BlockReadResult {
  tag: number
  nom: string
  generation?: 1 | 2
}

interface InfosLecture {
  numeroCarte: NumeroCarte
  lecteur: string | null
}

const MAGIE = 'VLMORAW1'
const EN_TETE_OCTETS = 12
const ARCHIVES_CONSERVEES = 5

/**
 * The raw archive of a card read, for whoever has to find out why a card reads badly: "VLMORAW1", the length of the
 * manifest (32 bits, big-endian), the manifest, then the bytes of the files.
 */
function construireArchiveBrute(efs: readonly EfBrut[], { numeroCarte, lecteur }: InfosLecture): Uint8Array {
  let position = 0
  const entrees = efs.map(({ tag, generation, nom, expected, received, complete, reason, data }) => {
    const offset = position
    position += data.length
    return {
      tag: `0x${tag.toString(16).padStart(4, '0')}`,
      generation,
      nom,
      expected,
      received,
      complete,
      reason,
      offset,
      length: data.length,
    }
  })
  const manifeste = new TextEncoder().encode(
    JSON.stringify({
      formatVersion: 1,
      creeLe: new Date().toISOString(),
      versionApplication: APP_VERSION,
      numeroCarte,
      lecteur,
      lectureComplete: efs.every(({ complete }) => complete),
      efs: entrees,
    }),
  )

  const debutFichiers = EN_TETE_OCTETS + manifeste.length
  const archive = new Uint8Array(debutFichiers + position)
  archive.set(new TextEncoder().encode(MAGIE))
  new DataView(archive.buffer).setUint32(MAGIE.length, manifeste.length)
  archive.set(manifeste, EN_TETE_OCTETS)
  for (const [i, { offset }] of entrees.entries()) archive.set(efs[i]!.data, debutFichiers + offset)
  return archive
}

/** Writes the archive into the driver's folder and answers its path; null when there is none. Never stops a read. */
export async function sauvegarderLectureBrute(efs: readonly EfBrut[], infos: InfosLecture): Promise<string | null> {
  if (efs.length === 0) return null
  try {
    const dossier = await obtenirCheminDossierConducteur(infos.numeroCarte)
    const chemin = joinPath(dossier, `lecture_brute_${horodatageFichier()}.velmoraw`)
    await hostBridge.writeBinaryFile(chemin, construireArchiveBrute(efs, infos))
    await elaguerLecturesBrutes(dossier)
    return chemin
  } catch (erreur) {
    console.error("[lectureBrute] Échec de la sauvegarde de l'archive brute:", erreur)
    return null
  }
}

async function elaguerLecturesBrutes(dossier: string): Promise<void> {
  try {
    const archives = await hostBridge.listFiles(dossier, 'lecture_brute_*.velmoraw')
    const anciennes = archives.sort().reverse().slice(ARCHIVES_CONSERVEES)
    for (const nom of anciennes) await hostBridge.deleteFile(cheminDans(dossier, nom))
  } catch (erreur) {
    console.error("[lectureBrute] Échec de l'élagage des archives:", erreur)
  }
}
