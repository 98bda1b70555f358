import type { FicheConducteur } from '../../shared/conducteurs'

export type TypeLigne = 'Info' | 'Success' | 'Warning' | 'Error'

/** Where an operation tells how it goes. It may outlive the page that shows it. */
export interface Rapport {
  ajouterLog(type: TypeLigne, message: string): void
  mettreAJourProgression(pourcentage: number, message: string): void
  /** What the driver must know although he looks at nothing but the result. */
  prevenir(message: string): void
  /** Whose card or file it is, as soon as that is known. */
  montrerConducteur(conducteur: FicheConducteur | null): void
}

export interface ContexteOperation {
  rapport: Rapport
  /** Makes the pages show this driver's data. */
  setConducteurActuel(conducteur: FicheConducteur): Promise<void>
  /** Shows what is now stored of the driver whom the pages show, whoever that is by then. */
  rechargerConducteur(): Promise<void>
}

export const nomComplet = ({ Prenom, Nom }: FicheConducteur) => `${Prenom} ${Nom}`
