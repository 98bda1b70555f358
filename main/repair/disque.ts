import { createHash } from 'node:crypto'
import type * as fs from 'node:fs'
import { isAbsolute, join, relative } from 'node:path'
import type { NumeroCarte } from '../../shared/numeroCarte'

/**
 * The file calls of a repair. They are synchronous: no request of the pages comes in between. All go through this one
 * argument, so that a test can end the process before any of them.
 */
export type Disque = Pick<
  typeof fs,
  | 'existsSync'
  | 'realpathSync'
  | 'readdirSync'
  | 'readFileSync'
  | 'mkdirSync'
  | 'openSync'
  | 'writeFileSync'
  | 'fsyncSync'
  | 'closeSync'
  | 'renameSync'
  | 'rmSync'
>

/** SHA-256 in lower-case hexadecimal digits. */
export const empreinte = (contenu: Buffer | string): string => createHash('sha256').update(contenu).digest('hex')

/** Null when the file is missing. */
export const lire = (chemin: string, disque: Disque): Buffer | null =>
  disque.existsSync(chemin) ? disque.readFileSync(chemin) : null

/** Creates a file whose content is on the disk before the next step. */
export function durable(chemin: string, octets: Buffer | string, disque: Disque): void {
  const fichier = disque.openSync(chemin, 'wx')
  try {
    disque.writeFileSync(fichier, octets)
    disque.fsyncSync(fichier)
  } finally {
    disque.closeSync(fichier)
  }
}

/** The same for what was created, renamed or deleted in a folder; Windows and some network disks know no such thing. */
export function fixerDossier(dossier: string, disque: Disque): void {
  try {
    const ouvert = disque.openSync(dossier, 'r')
    try {
      disque.fsyncSync(ouvert)
    } finally {
      disque.closeSync(ouvert)
    }
  } catch {}
}

/** The file of a family whose name, and so whose stamp, sorts last. */
export function dernier(dossier: string, famille: RegExp, disque: Disque): string | null {
  const fichiers = disque.readdirSync(dossier, { withFileTypes: true }).filter((entree) => entree.isFile())
  const noms = fichiers.map(({ name }) => name).filter((nom) => famille.test(nom))
  return noms.sort().at(-1) ?? null
}

/** A link leads out of the driver's folder: nothing is repaired there. */
export class DossierAilleurs extends Error {
  constructor(readonly dossier: string) {
    super('Dossier de réparation invalide.')
  }
}

export function sousDossier(parent: string, cible: string, disque: Disque): void {
  // The user-data folder may itself be a link.
  const chemin = relative(disque.realpathSync(parent), disque.realpathSync(cible))
  if (chemin.startsWith('..') || isAbsolute(chemin)) throw new DossierAilleurs(cible)
}

/** The cards whose histories are repaired; nothing else becomes a path here. */
export const estCarteReparable = (nom: string): nom is NumeroCarte => /^[\w-]{1,40}$/.test(nom)

/** The driver's folder, or null when he has none. */
export function dossier(base: string, carte: NumeroCarte, disque: Disque): string | null {
  if (!estCarteReparable(carte)) throw new Error('Numéro de carte invalide.')
  const exports = join(base, 'exports')
  const conducteur = join(exports, carte)
  if (!disque.existsSync(conducteur)) return null
  sousDossier(base, exports, disque)
  sousDossier(exports, conducteur, disque)
  return conducteur
}
