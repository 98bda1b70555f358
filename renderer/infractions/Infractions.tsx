import { CalendarDays } from 'lucide-react'
import { useEffect, useMemo, useRef, useState } from 'react'
import { useTranslation } from 'react-i18next'
import type { Gravite } from '../analysis/catalogue'
import { Defilement } from '../controls/Defilement'
import { EnTetePage } from '../controls/EnTetePage'
import { SansConducteur } from '../controls/SansConducteur'
import { BoutonRapportInfractions } from '../exports/BoutonRapportInfractions'
import { cleDateCivile } from '../period/periode'
import { useParametres } from '../settings/ParametresContext'
import { useConducteur } from '../store/ConducteurContext'
import { SignalementProvider } from '../support/report/Signaler'
import { ecrireDate } from '../texts/dates'
import { majuscule } from '../texts/nommerMois'
import { Avis } from './Avis'
import { Calendrier } from './Calendrier'
import { CompensationsRepos } from './CompensationsRepos'
import { compterParGravite, decrireEvenements, grouperParJour, listerParGravite } from './evenements'
import { Legende } from './Legende'
import { ListeGravite } from './ListeGravite'
import { PanneauJour } from './PanneauJour'
import { useAnalyse } from './useAnalyse'

/** Which rule was broken on which day, and why; and the rest that is still owed. */
export function Infractions() {
  const { t } = useTranslation()
  if (!useConducteur().conducteurActuel) return <SansConducteur titre={t('pages.infractions.no_driver')} />
  return (
    <SignalementProvider>
      <InfractionsConducteur />
    </SignalementProvider>
  )
}

function InfractionsConducteur() {
  const { t, i18n } = useTranslation()
  const { conducteurActuel, numeroCarteActuel: carte } = useConducteur()
  const { parametres, isLoading, exemptRSE, regimeTransport, serviceVoyageurs, fuseauHoraire } = useParametres()
  const { analyse, joursLus, obstacle, rafraichir } = useAnalyse()
  const [mois, setMois] = useState(() => debutDuMois(new Date(), 0))
  const [jour, setJour] = useState<Date | null>(null)
  const [gravite, setGravite] = useState<Gravite | null>(null)

  const evenements = useMemo(
    () => decrireEvenements(analyse?.evenements ?? [], exemptRSE, i18n.language),
    [analyse, exemptRSE, i18n.language],
  )
  const infractionsParJour = useMemo(() => grouperParJour(evenements), [evenements])
  const nombres = useMemo(() => compterParGravite(evenements), [evenements])
  const choisis = useMemo(() => (gravite ? listerParGravite(evenements, gravite) : []), [evenements, gravite])

  const moisLu = useMemo(() => {
    const debut = cleDateCivile(mois).slice(0, 'YYYY-MM'.length)
    return [...joursLus].some((jour) => jour.startsWith(debut))
  }, [joursLus, mois])

  const legende = useRef<HTMLDivElement>(null)
  const calendrier = useRef<HTMLDivElement>(null)
  const panneau = useRef<HTMLElement>(null)
  // In a narrow window the explanation stands far below the day that asks for it.
  useEffect(() => {
    if (jour) panneau.current?.scrollIntoView({ block: 'nearest', behavior: 'smooth' })
  }, [jour])

  function changerMois(sens: 1 | -1) {
    setMois(debutDuMois(mois, sens))
    setJour(null)
  }

  // The button that was pressed is about to vanish: the focus returns to the one that brought the driver there.
  function fermerJour() {
    calendrier.current?.querySelector<HTMLElement>('[aria-pressed=true]')?.focus()
    setJour(null)
  }

  function fermerListe() {
    legende.current?.querySelector<HTMLElement>('[aria-pressed=true]')?.focus()
    setGravite(null)
  }

  return (
    <div className="@container h-full">
      <div className="@4xl:flex @4xl:h-full">
        <div className="min-w-0 flex-1 space-y-4 p-4 @4xl:overflow-y-auto">
          <EnTetePage
            icone={CalendarDays}
            titre={t('pages.infractions.title')}
            sousTitre={t('pages.infractions.subtitle')}
          >
            <BoutonRapportInfractions
              conducteur={conducteurActuel}
              analyse={isLoading ? null : analyse}
              mois={mois}
              moisLu={moisLu}
            />
            {!gravite && (
              <Defilement
                texte={majuscule(ecrireDate(mois, i18n.language, { month: 'long', year: 'numeric' }))}
                precedent={t('a11y.previousMonth')}
                suivant={t('a11y.nextMonth')}
                onPrecedent={() => changerMois(-1)}
                onSuivant={() => changerMois(1)}
              />
            )}
          </EnTetePage>
          <Avis />
          <Legende
            ref={legende}
            nombres={nombres}
            obstacle={obstacle}
            gravite={gravite}
            onChoisir={(choisie) => {
              setGravite(choisie === gravite ? null : choisie)
              setJour(null)
            }}
          />
          {gravite ? (
            <ListeGravite
              gravite={gravite}
              evenements={choisis}
              obstacle={choisis.length > 0 ? null : obstacle}
              onRafraichir={rafraichir}
              onRetour={fermerListe}
            />
          ) : (
            <Calendrier
              ref={calendrier}
              mois={mois}
              jour={jour}
              infractionsParJour={infractionsParJour}
              joursLus={joursLus}
              onChoisir={setJour}
            />
          )}
          {parametres && !isLoading && obstacle !== 'error' && (
            <CompensationsRepos
              key={[carte, regimeTransport, serviceVoyageurs, fuseauHoraire].join()}
              params={analyse?.profil ?? parametres}
              bilanExterne={analyse?.compensations ?? null}
              onRefresh={rafraichir}
            />
          )}
        </div>
        <PanneauJour
          ref={panneau}
          jour={jour}
          infractionsParJour={infractionsParJour}
          joursLus={joursLus}
          analyse={analyse}
          obstacle={obstacle}
          onRafraichir={rafraichir}
          onFermer={fermerJour}
        />
      </div>
    </div>
  )
}

const debutDuMois = (date: Date, decalage: number) => new Date(date.getFullYear(), date.getMonth() + decalage)
