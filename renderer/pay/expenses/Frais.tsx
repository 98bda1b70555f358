import { Download, Euro, Plus, Settings2 } from 'lucide-react'
import { useEffect, useMemo, useRef, useState } from 'react'
import { useTranslation } from 'react-i18next'
import { useSearchParams } from 'react-router'
import type { NumeroCarte } from '../../../shared/numeroCarte'
import { BoutonRafraichir } from '../../controls/BoutonRafraichir'
import { Button } from '../../controls/Button'
import { Defilement } from '../../controls/Defilement'
import { EnTetePage } from '../../controls/EnTetePage'
import { LoadingScreen } from '../../controls/LoadingScreen'
import { SansConducteur } from '../../controls/SansConducteur'
import { telechargerTexte } from '../../controls/telechargerTexte'
import { useDialog } from '../../dialogs/DialogProvider'
import { cleDateCivile } from '../../period/periode'
import { useConducteur } from '../../store/ConducteurContext'
import type { HistoriqueFrais, LigneFrais } from '../../store/expenses/modele'
import { type BlocFrais, revisionsFraisActives, type ValeurFrais } from '../../store/expenses/registre'
import { valeurPropre } from '../../store/fusionParCle'
import { estJourCivil } from '../../store/jourCivil'
import { ecrireDate, minuitDuJour } from '../../texts/dates'
import { majuscule } from '../../texts/nommerMois'
import { Alerte } from '../Alerte'
import { EditeurBareme } from './EditeurBareme'
import { EditeurLigne } from './EditeurLigne'
import { ecrireEchec, exporterFraisCsv, lignesFraisPeriode } from './fraisPresentation'
import { fraisSimples } from './fraisSimples'
import { libelleDetecte } from './libelleFrais'
import { TableauFrais } from './TableauFrais'
import { TotauxFrais } from './TotauxFrais'
import { type DonneesFrais, OPERATIONS_FRAIS, type OperationsFrais, useFrais } from './useFrais'

/** A driver's expenses month by month; `?date=` names the day with which to begin. */
export function Frais() {
  const { t } = useTranslation()
  const { numeroCarteActuel: carte } = useConducteur()
  const date = useSearchParams()[0].get('date') ?? ''
  if (!carte) return <SansConducteur titre={t('desktop.expenses.selectDriver')} />
  return <FraisPanel key={`${carte} ${date}`} carte={carte} jourInitial={date} />
}

interface FraisPanelProps {
  carte: NumeroCarte
  jourInitial?: string
  operations?: OperationsFrais
}

/** What stands open below the list. */
interface Edition {
  /** The button that opened it, to which the focus returns. */
  bouton: string
  id: string
  /** What the edit replaces. */
  parents: string[]
  /** Null for a new line, absent for the rates. */
  ligne?: LigneFrais | null
}

const AUCUNE = [] as const

export function FraisPanel({ carte, jourInitial = '', operations = OPERATIONS_FRAIS }: FraisPanelProps) {
  const { t, i18n } = useTranslation()
  const { showNotification } = useDialog()
  const [premierJour] = useState(() => (estJourCivil(jourInitial) ? jourInitial : cleDateCivile(new Date())))
  const [mois, setMois] = useState(premierJour.slice(0, 7))
  const [debut, fin] = joursDuMois(mois)

  const { registre: lecture, propositions, relire, recommencer } = useFrais(carte, operations)
  // After a failed reading the page keeps what it had.
  const [donnees, setDonnees] = useState<DonneesFrais | null>(null)
  useEffect(() => {
    if (lecture.etat === 'pret') setDonnees(lecture.valeur)
  }, [lecture])

  const [edition, setEdition] = useState<Edition | null>(null)
  const [occupe, setOccupe] = useState(false)
  const [erreur, setErreur] = useState('')

  /** The button that gets the focus as soon as it can take it. */
  const [aFocaliser, setAFocaliser] = useState('')
  const panneau = useRef<HTMLDivElement>(null)
  useEffect(() => {
    if (!aFocaliser || occupe) return
    const trouver = (nom: string) => panneau.current?.querySelector<HTMLElement>(`[data-bouton="${nom}"]`)
    const bouton = trouver(aFocaliser) ?? trouver('ajouter')
    bouton?.focus()
    setAFocaliser('')
  }, [aFocaliser, occupe])

  const vue = useMemo(
    () =>
      donnees &&
      fraisSimples(donnees.registre, propositions.etat === 'pret' ? propositions.valeur : AUCUNE, donnees.tarifs),
    [donnees, propositions],
  )
  const lignes = useMemo(() => (vue ? lignesFraisPeriode(vue, debut, fin) : []), [vue, debut, fin])

  const lireParents = (bloc: BlocFrais, id: string) =>
    revisionsFraisActives(valeurPropre<HistoriqueFrais<unknown>>(donnees?.registre[bloc] ?? {}, id))

  function ouvrirLigne(bouton: string, id: string, ligne: LigneFrais | null) {
    setErreur('')
    setEdition({ bouton, id, parents: lireParents('lignes', id), ligne })
  }
  function ouvrirBareme() {
    setErreur('')
    setEdition({ bouton: 'tarifs', id: 'tarifs', parents: lireParents('baremes', 'tarifs') })
  }
  function fermer() {
    setAFocaliser(edition?.bouton ?? '')
    setEdition(null)
    setErreur('')
  }

  /** Answers whether the revision was saved. */
  async function commit<Bloc extends BlocFrais>(
    bloc: Bloc,
    id: string,
    parents: readonly string[],
    valeur: ValeurFrais<Bloc> | null,
  ): Promise<boolean> {
    setOccupe(true)
    setErreur('')
    try {
      const registre = await operations.enregistrerRevision(carte, bloc, id, parents, valeur)
      setDonnees((avant) => avant && { ...avant, registre })
      return true
    } catch (echec) {
      setErreur(t('desktop.expenses.saveError', { error: ecrireEchec(echec) }))
      return false
    } finally {
      setOccupe(false)
    }
  }

  async function enregistrer<Bloc extends BlocFrais>(bloc: Bloc, valeur: ValeurFrais<Bloc>, jour = debut) {
    if (!edition) return
    if (!(await commit(bloc, edition.id, edition.parents, valeur))) return setAFocaliser('enregistrer')
    // In January "31/12" is a day of the new year: the driver sees where his line went.
    setMois(jour.slice(0, 7))
    fermer()
  }

  async function supprimer(id: string) {
    const rang = lignes.findIndex((ligne) => ligne.id === id)
    const voisine = lignes[rang + 1] ?? lignes[rang - 1]
    const supprimee = await commit('lignes', id, lireParents('lignes', id), null)
    setAFocaliser(`supprimer ${supprimee ? voisine?.id : id}`)
  }

  function exporterCsv() {
    if (!vue) return
    const texte = exporterFraisCsv(vue, debut, fin, {
      entetes: [
        t('desktop.expenses.date'),
        t('common.navigation.items.expenses'),
        t('desktop.expenses.zone'),
        t('desktop.expenses.quantity'),
        t('desktop.expenses.csvRate'),
        t('desktop.expenses.csvTotal'),
        t('desktop.expenses.csvComment'),
      ],
      nomCategorie: (categorie) => t(`desktop.expenses.categories.${categorie}`),
      nomZone: (zone) => t(`desktop.expenses.${zone}`),
      commentaire: (ligne, id) => libelleDetecte(id, ligne, t),
      langue: i18n.language,
    })
    const nom = `${t('common.navigation.items.expenses')}-${mois}.csv`
    telechargerTexte(nom, texte, 'text/csv;charset=utf-8')
    showNotification({ type: 'success', title: t('pages.home.export.success_title'), message: nom })
  }

  const bloque = occupe || edition !== null
  const echecLecture = lecture.etat === 'echec' ? ecrireEchec(lecture.erreur) : ''
  const echecDetection = propositions.etat === 'echec'
  return (
    <div ref={panneau} className="mx-auto max-w-5xl space-y-4 p-4">
      <EnTetePage icone={Euro} titre={t('common.navigation.items.expenses')} sousTitre={t('desktop.expenses.summary')}>
        <nav aria-label={t('desktop.expenses.month')}>
          <Defilement
            texte={majuscule(ecrireDate(minuitDuJour(debut), i18n.language, { month: 'long', year: 'numeric' }))}
            precedent={t('a11y.previousMonth')}
            suivant={t('a11y.nextMonth')}
            onPrecedent={() => setMois(decalerMois(mois, -1))}
            onSuivant={() => setMois(decalerMois(mois, 1))}
            disabled={bloque}
          />
        </nav>
      </EnTetePage>
      <p className="text-muted-foreground">{t('desktop.expenses.help')}</p>
      {!edition && <Alerte texte={erreur || echecLecture} />}
      {echecDetection && (
        <Alerte texte={t('desktop.expenses.detectionError', { error: ecrireEchec(propositions.erreur) })} />
      )}

      {echecDetection || (echecLecture && !vue) ? (
        <Button onClick={recommencer}>{t(echecDetection ? 'desktop.expenses.detectAgain' : 'desktop.retry')}</Button>
      ) : !vue || propositions.etat === 'en_cours' ? (
        <LoadingScreen fullScreen={false} className="py-16" />
      ) : (
        <>
          <TotauxFrais vue={vue} debut={debut} fin={fin} />
          <div className="flex flex-wrap gap-2">
            <Button
              data-bouton="ajouter"
              disabled={bloque}
              onClick={() => ouvrirLigne('ajouter', crypto.randomUUID(), null)}
            >
              <Plus aria-hidden="true" />
              {t('desktop.expenses.add')}
            </Button>
            <Button data-bouton="tarifs" variant="outline" disabled={bloque} onClick={ouvrirBareme}>
              <Settings2 aria-hidden="true" />
              {t('desktop.expenses.settings')}
            </Button>
            <BoutonRafraichir onClick={relire} disabled={bloque} className="h-10" />
            <Button variant="outline" disabled={occupe} onClick={exporterCsv} className="ml-auto">
              <Download aria-hidden="true" />
              {t('desktop.expenses.export')}
            </Button>
          </div>
          <TableauFrais
            lignes={lignes}
            disabled={bloque}
            onModifier={({ id, valeur }) => ouvrirLigne(`modifier ${id}`, id, valeur)}
            onSupprimer={({ id }) => void supprimer(id)}
          />
        </>
      )}

      {edition && vue && edition.ligne !== undefined && (
        <EditeurLigne
          {...edition}
          ligne={edition.ligne}
          jour={mois === premierJour.slice(0, 7) ? premierJour : debut}
          vue={vue}
          onEnregistrer={(ligne) => void enregistrer('lignes', ligne, ligne.date)}
          {...{ occupe, erreur, onErreur: setErreur, onAnnuler: fermer }}
        />
      )}
      {edition && vue && edition.ligne === undefined && (
        <EditeurBareme
          vue={vue}
          onEnregistrer={(bareme) => void enregistrer('baremes', bareme)}
          {...{ occupe, erreur, onErreur: setErreur, onAnnuler: fermer }}
        />
      )}
    </div>
  )
}

const decouperMois = (mois: string) => mois.split('-').map(Number) as [annee: number, mois: number]

function decalerMois(mois: string, sens: 1 | -1): string {
  const [annee, rang] = decouperMois(mois)
  return new Date(Date.UTC(annee, rang - 1 + sens)).toISOString().slice(0, 7)
}

function joursDuMois(mois: string): [premier: string, dernier: string] {
  const [annee, rang] = decouperMois(mois)
  return [`${mois}-01`, `${mois}-${new Date(Date.UTC(annee, rang, 0)).getUTCDate()}`]
}
