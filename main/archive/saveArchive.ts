/*
 * Files the bytes of a card under exports, in a folder and under a name both read from the card's
 * identification record. The bytes go to a hidden temporary file first, then a free name is sought
 * and the file is renamed to it, so a half-written archive never bears a final name.
 */
import { randomUUID } from 'node:crypto'
import { mkdir, rename, rm, writeFile } from 'node:fs/promises'
import { join } from 'node:path'
import { horodatageFichier } from '../../shared/horodatageFichier'
import { statPath } from '../files/folders'
import { libelleNatif } from '../texts'

const NATION_FRANCE = 17

/** Saves a signed card file in its driver's folder and answers its path. No file is ever replaced. */
export async function saveArchive(
  dataFolder: string,
  octets: Uint8Array,
  identification: Uint8Array,
  paysEmission: string | null | undefined,
  maintenant = new Date(),
): Promise<string> {
  const dossier = join(dataFolder, 'exports', folderName(identification))
  await mkdir(dossier, { recursive: true })
  // The first byte is the nation; only when it is 0 does the country passed by the caller decide,
  // in either case of letters.
  const nation = identification[0]
  const francaise = nation === NATION_FRANCE || (nation === 0 && paysEmission?.toUpperCase() === 'FR')
  const extension = francaise ? 'c1b' : 'ddd'

  // In the destination's own folder, so the rename stays within one file system.
  const temporaire = join(dossier, `.${randomUUID()}.tmp`)
  try {
    await writeFile(temporaire, octets, { flag: 'wx', mode: 0o600, flush: true })
    const destination = await freePath(join(dossier, fileName(identification, maintenant)), extension)
    await rename(temporaire, destination)
    return destination
  } finally {
    // After a successful rename nothing is left under this name, and force makes that no error.
    await rm(temporaire, { force: true })
  }
}

/** The folder that the rest of the driver's files are in. */
function folderName(identification: Uint8Array): string {
  const numero = latin1(identification, 1, 17)
  // The leading letters and digits serve when there are 10 or more, so "SK1234567890" followed by
  // padding gives itself; otherwise the whole field is stripped and cut to 14.
  const [conducteur = ''] = /^[A-Za-z0-9]*/.exec(numero.slice(0, 14)) ?? []
  if (conducteur.length >= 10) return conducteur
  const lisible = numero.replace(/[^A-Za-z0-9]/g, '').slice(0, 14)
  if (!lisible) throw new Error(libelleNatif('selectFile', { file: 'EF_Identification (0520)' }))
  return lisible
}

/** "C__DUPONT__JEAN_20240522_143005" */
function fileName(identification: Uint8Array, maintenant: Date): string {
  const [nom, prenoms] = [forFileName(latin1(identification, 65, 101)), forFileName(latin1(identification, 101, 137))]
  const conducteur = nom || prenoms ? `_${nom}__${prenoms}` : 'CONDUCTEUR_INCONNU'
  return `C_${conducteur}_${horodatageFichier(maintenant)}`
}

/**
 * Each run of other characters becomes one underscore, trimmed at the ends: "DUPRÉ" gives "DUPR_",
 * then "DUPR".
 */
const forFileName = (texte: string) =>
  texte
    .replaceAll('\0', '')
    .trim()
    .toUpperCase()
    .replace(/[^A-Z0-9]+/g, '_')
    .replace(/^_|_$/g, '')

const latin1 = (octets: Uint8Array, debut: number, fin: number) =>
  Buffer.from(octets.subarray(debut, fin)).toString('latin1')

/**
 * The first try has no number, the next ones end in _2, _3 and so on.
 */
async function freePath(base: string, extension: string): Promise<string> {
  for (let numero = 1; ; numero++) {
    const chemin = `${base}${numero === 1 ? '' : `_${numero}`}.${extension}`
    if (!(await statPath(chemin))) return chemin
  }
}
