import { aUnIdentifiant, type PeriodeConges } from '../conges'
import type { CorrectionActivite } from '../corrections'
import type { MarquesDecouches } from '../decouches'
import { formeStable } from '../formeStable'
import { valeurPropre } from '../fusionParCle'
import { dateKey, estJourCivil } from '../jourCivil'
import type { PositionGnss, SiteCarte } from '../places'
import { creerSalaireParDefaut, type GrilleSalaire } from '../salaire'
import { mergeExtras } from './fusion'
import type { SyncConge, SyncCorrections, SyncDecouche, SyncExtras, SyncNote, SyncSalaire } from './syncExtras'

/** The driver's side files as they are now; null where a file is missing and its absence says nothing. */
export interface FichiersLocaux {
  notes: Record<string, unknown>
  placesGnss: PositionGnss[]
  placesSites: SiteCarte[]
  decouches: MarquesDecouches
  conges: unknown[]
  salaire: GrilleSalaire | null
  corrections: CorrectionActivite[] | null
}

/**
 * The record of the driver's side data, brought up to date with the files: every entry that differs from the previous
 * record gets a new time.
 *
 * What a first record finds has none: this computer held it before it ever synchronised. What the record's copy already
 * knows keeps its time there: a save brought it, which a full disk or the program's end cut short.
 */
export function actualiserExtras(
  precedent: SyncExtras,
  fichiers: FichiersLocaux,
  { premier, maintenant, copie }: { premier: boolean; maintenant: number; copie?: SyncExtras | null },
): SyncExtras {
  const revision = (precedente?: { updatedAt: number }) => (premier ? 0 : revisionSuivante(maintenant, precedente))

  const { placesGnss, placesSites } = fichiers
  const extras = mergeExtras(precedent, { ...precedent, placesGnss, placesSites })

  extras.notes = actualiser(precedent.notes, Object.keys(fichiers.notes).filter(dateKey), (jour, entree) => {
    const text = lireNote(fichiers.notes[jour])
    const estActuelle = (connue: SyncNote) => connue.text === text
    return retrouver(estActuelle, entree, copie?.notes[jour]) ?? { text, updatedAt: revision(entree) }
  })

  const marques = Object.keys(fichiers.decouches).filter(estJourCivil)
  extras.decouches = actualiser(precedent.decouches, marques, (jour, entree) => {
    const marque = fichiers.decouches[jour] === true
    if (!marque && !entree) return undefined
    const estActuelle = (connue: SyncDecouche) => connue.marque === marque
    return retrouver(estActuelle, entree, copie?.decouches?.[jour]) ?? { marque, updatedAt: revision(entree) }
  })

  const periodes = new Map(fichiers.conges.filter(aUnIdentifiant).map((conge) => [conge.id, lirePeriode(conge)]))
  extras.conges = actualiser(precedent.conges, periodes.keys(), (id, entree) => {
    const periode = periodes.get(id) ?? null
    const estActuelle = (connue: SyncConge) => formeConge(connue.periode) === formeConge(periode)
    const copiee = valeurPropre(copie?.conges ?? {}, id)
    return retrouver(estActuelle, entree, copiee) ?? { periode, updatedAt: revision(entree) }
  })

  const { salaire, corrections } = fichiers
  if (salaire) {
    const estActuelle = ({ grille }: SyncSalaire) => formeStable(grille) === formeStable(salaire)
    // The pay page writes the default grid by itself: its zeros must not beat a grid filled in on another computer.
    const jamaisRemplie = !precedent.salaire && formeStable(salaire) === formeStable(creerSalaireParDefaut())
    extras.salaire = retrouver(estActuelle, precedent.salaire, copie?.salaire) ?? {
      grille: salaire,
      updatedAt: jamaisRemplie ? 0 : revision(precedent.salaire),
    }
  }
  if (corrections) {
    const estActuelle = ({ entries }: SyncCorrections) => formeStable(entries) === formeStable(corrections)
    // A list that was emptied before this computer ever synchronised must not erase the corrections made elsewhere.
    const jamaisServie = !precedent.activityCorrections && corrections.length === 0
    extras.activityCorrections = retrouver(estActuelle, precedent.activityCorrections, copie?.activityCorrections) ?? {
      entries: corrections,
      updatedAt: jamaisServie ? 0 : revisionSuivante(maintenant, precedent.activityCorrections),
    }
  }
  return extras
}

/** The entry of the record, or the later one of its copy, that says what the file says. */
function retrouver<Entree extends { updatedAt: number }>(
  estActuelle: (entree: Entree) => boolean,
  precedente: Entree | undefined,
  copiee: Entree | undefined,
): Entree | undefined {
  if (precedente && estActuelle(precedente)) return precedente
  return copiee && copiee.updatedAt > (precedente?.updatedAt ?? -1) && estActuelle(copiee) ? copiee : undefined
}

/** Later than the previous change of the entry, even when the computer's clock went back. */
export const revisionSuivante = (maintenant: number, precedente?: { updatedAt: number }) =>
  Math.max(maintenant, (precedente?.updatedAt ?? 0) + 1)

/** The entries of all keys of the record and of the file; the keys in order, so that equal records are equal texts. */
function actualiser<Entree>(
  precedentes: Record<string, Entree> = {},
  clesFichier: Iterable<string>,
  entreeActuelle: (cle: string, precedente: Entree | undefined) => Entree | undefined,
): Record<string, Entree> {
  const actuelles: [string, Entree][] = []
  for (const cle of [...new Set([...Object.keys(precedentes), ...clesFichier])].sort()) {
    const entree = entreeActuelle(cle, valeurPropre(precedentes, cle))
    if (entree) actuelles.push([cle, entree])
  }
  return Object.fromEntries(actuelles)
}

function lireNote(note: unknown): string | null {
  if (note !== undefined && note !== null && typeof note !== 'string') throw new Error('Note locale invalide')
  return note?.trim() || null
}

/** A stored period with what earlier versions may have left out. */
function lirePeriode({ type, dateDebut, dateFin, heuresParJour, commentaire }: Omit<PeriodeConges, 'id'>) {
  return {
    type: typeof type === 'string' && type ? type : 'CONGES',
    dateDebut,
    dateFin,
    heuresParJour: typeof heuresParJour === 'number' ? heuresParJour : 0,
    ...(typeof commentaire === 'string' && { commentaire }),
  }
}

const formeConge = (periode: SyncConge['periode']) => formeStable(periode && lirePeriode(periode))
