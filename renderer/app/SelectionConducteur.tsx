/*
 * Shows the drivers found on this computer and lets the user open one, delete one or go on to read
 * a new card. The detected cards decide who is listed; the registry, and failing that the driver's
 * own folder, only supplies names. Opening sets the shared current driver and then goes to the
 * home page. Deleting passes through a confirmation, clears the current driver if he was the one
 * removed, and loads the list again.
 */
import { CircleUserRound, Plus, Trash2, UsersRound } from 'lucide-react'
import { useCallback, useEffect, useState } from 'react'
import { useTranslation } from 'react-i18next'
import { type FicheConducteur, trouverFicheConducteur } from '../../shared/conducteurs'
import type { NumeroCarte } from '../../shared/numeroCarte'
import { Button } from '../controls/Button'
import { Card, CardContent } from '../controls/Card'
import { anneauFocus, cn } from '../controls/classes'
import { useNaviguer } from '../controls/Lien'
import { LoadingScreen } from '../controls/LoadingScreen'
import { ConfirmDialog } from '../dialogs/ConfirmDialog'
import { useConducteur } from '../store/ConducteurContext'
import {
  chargerConducteurParNumeroCarte,
  chargerConducteurs,
  detecterConducteursDisponibles,
  ouvrirConducteur,
  supprimerConducteur,
} from '../store/conducteurs'
import { traduireEchec } from '../texts/traduireEchec'

/**
 * One row of the list. `nomComplet` is never missing: it falls back to the card number.
 */
interface ConducteurListe {
  numeroCarte: NumeroCarte
  nomComplet: string
}

/** Chooses among the drivers of this computer, or removes one with all his files. */
export function SelectionConducteur() {
  const { t } = useTranslation()
  const naviguer = useNaviguer()
  const { numeroCarteActuel, setConducteurActuel } = useConducteur()
  const [conducteurs, setConducteurs] = useState<ConducteurListe[]>([])
  const [enCours, setEnCours] = useState(true)
  // The driver waiting for confirmation. The dialog is open exactly while this is not null.
  const [aSupprimer, setASupprimer] = useState<ConducteurListe | null>(null)

  // Its identity never changes, so the effect below loads once on mounting and not after each
  // render.
  const charger = useCallback(async () => {
    setEnCours(true)
    try {
      // If this fails the previous list stays. On the first load that is the empty one, and the
      // page then says there is no driver.
      setConducteurs(await listerConducteurs())
    } catch (erreur) {
      console.error('Erreur lors du chargement des conducteurs:', erreur)
    }
    // Stands after the catch so that a failed load also ends the loading screen.
    setEnCours(false)
  }, [])

  useEffect(() => {
    void charger()
  }, [charger])

  async function choisir(numeroCarte: NumeroCarte) {
    try {
      // The driver is set before the navigation, so the home page does not open with the previous
      // one. If either step fails, the user stays here and sees the reason.
      await setConducteurActuel(await ouvrirConducteur(numeroCarte))
      void naviguer('/')
    } catch (erreur) {
      console.error('Erreur lors de la sélection du conducteur:', erreur)
      alert(t('pages.selection_conducteur.select_error', { error: traduireEchec(erreur) }))
    }
  }

  async function supprimer(numeroCarte: NumeroCarte) {
    try {
      await supprimerConducteur(numeroCarte)
      // Runs only after the deletion has succeeded. Otherwise the rest of the application would go
      // on with a driver whose files are gone.
      if (numeroCarte === numeroCarteActuel) await setConducteurActuel(null)
      // `charger` handles its own errors, so the message below speaks only of a failed deletion or
      // reset. While it runs, the loading screen replaces the page.
      await charger()
    } catch (erreur) {
      console.error('Erreur lors de la suppression:', erreur)
      alert(t('pages.selection_conducteur.delete_error', { error: traduireEchec(erreur) }))
    }
  }

  // Must stay below all hooks, since React needs the same hooks in each render.
  if (enCours) return <LoadingScreen fullScreen={false} className="h-full" />
  return (
    <main className="flex h-full items-center justify-center p-6">
      <Card className="flex max-h-full w-full max-w-md flex-col">
        <header className="flex flex-col items-center gap-1 px-6 pt-8 pb-6 text-center shorter:pt-4 shorter:pb-3">
          <UsersRound className="mb-3 size-12 text-primary shorter:hidden" strokeWidth={1.5} aria-hidden="true" />
          <h1 className="font-title text-xl">{t('pages.selection_conducteur.title')}</h1>
          {conducteurs.length > 1 && (
            <p className="text-muted-foreground">{t('pages.selection_conducteur.subtitle')}</p>
          )}
        </header>
        {conducteurs.length > 0 ? (
          <ul className="min-h-0 space-y-2 overflow-y-auto px-6 py-1">
            {conducteurs.map((conducteur) => (
              <LigneConducteur
                key={conducteur.numeroCarte}
                conducteur={conducteur}
                onChoisir={() => void choisir(conducteur.numeroCarte)}
                onSupprimer={() => setASupprimer(conducteur)}
              />
            ))}
          </ul>
        ) : (
          <p className="px-6 py-4 text-center text-muted-foreground">{t('pages.selection_conducteur.no_driver')}</p>
        )}
        <CardContent className="p-6 pt-5 shorter:pt-3 shorter:pb-4">
          <Button variant="outline" className="w-full" onClick={() => naviguer('/lecture-carte')}>
            <Plus aria-hidden="true" />
            {t('pages.selection_conducteur.add_driver')}
          </Button>
        </CardContent>
      </Card>
      <ConfirmDialog
        open={aSupprimer !== null}
        onOpenChange={() => setASupprimer(null)}
        variant="destructive"
        title={t('pages.selection_conducteur.delete_title')}
        message={t('pages.selection_conducteur.delete_item', { name: aSupprimer?.nomComplet })}
        detail={t('pages.selection_conducteur.delete_detail')}
        confirmLabel={t('pages.selection_conducteur.delete_confirm')}
        cancelLabel={t('pages.selection_conducteur.delete_cancel')}
        onConfirm={() => aSupprimer && void supprimer(aSupprimer.numeroCarte)}
      />
    </main>
  )
}

interface LigneConducteurProps {
  conducteur: ConducteurListe
  onChoisir: () => void
  onSupprimer: () => void
}

/**
 * Choosing and deleting are two buttons side by side in the row, because a button may not contain
 * another and a click on one must not reach the other. The delete button lies over the right edge,
 * where `pr-14` keeps the text away. It is hidden by opacity alone, so the keyboard can still
 * reach it, and focus makes it visible.
 */
function LigneConducteur({ conducteur: { nomComplet, numeroCarte }, onChoisir, onSupprimer }: LigneConducteurProps) {
  const { t } = useTranslation()
  return (
    <li className="group relative">
      <button
        type="button"
        onClick={onChoisir}
        className={cn(
          'flex w-full cursor-pointer items-center gap-4 rounded-lg border p-4 pr-14 text-left transition-colors',
          'hover:border-primary hover:bg-accent',
          anneauFocus,
        )}
      >
        <CircleUserRound className="size-10 shrink-0 text-muted-foreground" strokeWidth={1.25} aria-hidden="true" />
        <span className="min-w-0">
          <span className="block truncate font-semibold text-base" title={nomComplet}>
            {nomComplet}
          </span>
          <span className="block truncate text-muted-foreground text-xs tabular-nums">{numeroCarte}</span>
        </span>
      </button>
      <Button
        variant="ghost"
        size="icon"
        title={t('pages.selection_conducteur.delete_hint')}
        aria-label={`${t('pages.selection_conducteur.delete_hint')} : ${nomComplet}`}
        onClick={onSupprimer}
        className={cn(
          'absolute top-1/2 right-2 -translate-y-1/2 text-muted-foreground hover:bg-destructive/15 hover:text-destructive',
          'opacity-0 focus-visible:opacity-100 group-hover:opacity-100',
        )}
      >
        <Trash2 aria-hidden="true" />
      </Button>
    </li>
  )
}

/**
 * Neither source needs the other, so both are read at once; if one of them fails, the whole list
 * does. `Promise.all` keeps the order of the cards. A registry entry whose card was not detected
 * is not shown.
 */
async function listerConducteurs(): Promise<ConducteurListe[]> {
  const [cartes, registre] = await Promise.all([detecterConducteursDisponibles(), chargerConducteurs()])
  return Promise.all(
    cartes.map(async (numeroCarte) => {
      // The folder is read only for a card that the registry does not know.
      const fiche = trouverFicheConducteur(registre, numeroCarte) ?? (await chercherDansDossier(numeroCarte))
      // A record with JEAN and DUPONT gives "JEAN DUPONT"; without a record, card ABIME is shown
      // as "ABIME".
      return { numeroCarte, nomComplet: fiche ? `${fiche.Prenom} ${fiche.Nom}` : numeroCarte }
    }),
  )
}

/** One damaged folder must not hide the other drivers. */
async function chercherDansDossier(numeroCarte: NumeroCarte): Promise<FicheConducteur | null> {
  try {
    // The `await` is needed: a promise returned without it would fail outside this `try`, and one
    // bad folder would then empty the list.
    return await chargerConducteurParNumeroCarte(numeroCarte)
  } catch (erreur) {
    console.error('Erreur lors du chargement des conducteurs:', erreur)
    // Null makes the caller show the card number, so the driver can still be chosen or deleted.
    return null
  }
}
