import { Gavel, Moon } from 'lucide-react'
import { type ReactNode, useId, useState } from 'react'
import { useTranslation } from 'react-i18next'
import { appliquerReglesFrancaisesPourPays } from '../../../shared/pays'
import { Input } from '../../controls/Input'
import { Label } from '../../controls/Label'
import { Interrupteur } from '../../controls/LigneReglage'
import { SectionCarte } from '../../controls/SectionCarte'
import { Select, SelectItem } from '../../controls/Select'
import { useConducteur } from '../../store/ConducteurContext'
import type { CategorieMarchandises, ServiceVoyageurs } from '../../store/parametres'
import { useParametres } from '../ParametresContext'
import { Alerte } from './Alerte'
import { useEnregistrement } from './useEnregistrement'

export function OngletReglementation() {
  return (
    <>
      <Calculs />
      <HeuresNuit />
    </>
  )
}

/** Which rules apply to the driver; the country that issued his card decides which of them there are. */
function Calculs() {
  const { t } = useTranslation()
  const { conducteurActuel } = useConducteur()
  const parametres = useParametres()
  const { echec, enregistrer } = useEnregistrement()
  const estFrancais = appliquerReglesFrancaisesPourPays(conducteurActuel?.PaysEmission)
  const estVoyageurs = parametres.regimeTransport === 'voyageurs'
  return (
    <SectionCarte
      icone={Gavel}
      titre={t('pages.settings.calculations.title')}
      description={t('pages.settings.calculations.desc')}
    >
      <Interrupteur
        titre={t('pages.settings.regime_transport')}
        description={t('pages.settings.regime_transport_desc')}
        checked={estVoyageurs}
        onCheckedChange={(voyageurs) =>
          void enregistrer(
            parametres.mettreAJourRegimeTransport(voyageurs ? 'voyageurs' : 'marchandises'),
            'Erreur régime de transport:',
          )
        }
      />
      {!estFrancais && <Note>{t('infractionReport.foreignCardScope')}</Note>}
      {estFrancais && !estVoyageurs && <Categorie />}
      {estVoyageurs && <Service estFrancais={estFrancais} />}
      <Interrupteur
        titre={t('pages.settings.rse_exemption')}
        description={t('pages.settings.rse_exemption_desc')}
        checked={parametres.exemptRSE}
        onCheckedChange={(exempt) => void enregistrer(parametres.mettreAJourExemptionRSE(exempt), 'Erreur RSE:')}
      />
      {estFrancais && (
        <Interrupteur
          titre={t('pages.settings.pause6h_strict')}
          description={t('pages.settings.pause6h_strict_desc')}
          checked={parametres.interpretationPause6h === 'avant6h'}
          onCheckedChange={(stricte) =>
            void enregistrer(
              parametres.mettreAJourInterpretationPause6h(stricte ? 'avant6h' : 'amplitude9h'),
              'Erreur interprétation pause 6h:',
            )
          }
        />
      )}
      {echec && <Alerte />}
    </SectionCarte>
  )
}

const CATEGORIES: CategorieMarchandises[] = [
  'non_defini',
  'grand_routier',
  'autre_roulant',
  'messagerie_fonds',
  'hors_champ',
]

function Categorie() {
  const { t } = useTranslation()
  const { categorieMarchandises, mettreAJourCategorieMarchandises } = useParametres()
  const { enCours, echec, enregistrer } = useEnregistrement()
  return (
    <Profil
      titre={t('weeklyWork.category')}
      valeur={categorieMarchandises}
      choix={CATEGORIES.map((valeur) => ({ valeur, texte: t(`weeklyWork.categories.${valeur}`) }))}
      disabled={enCours}
      echec={echec}
      onChoisir={(categorie) => void enregistrer(mettreAJourCategorieMarchandises(categorie))}
    >
      <Note>{t('weeklyWork.scope')}</Note>
      <Note>{t('weeklyWork.calculation')}</Note>
    </Profil>
  )
}

const SERVICES: ServiceVoyageurs[] = ['non_defini', 'regulier', 'occasionnel', 'demande']

function Service({ estFrancais }: { estFrancais: boolean }) {
  const { t } = useTranslation()
  const { serviceVoyageurs, mettreAJourServiceVoyageurs } = useParametres()
  const { echec, enregistrer } = useEnregistrement()
  return (
    <Profil
      titre={t('pages.settings.service_voyageurs')}
      valeur={serviceVoyageurs}
      choix={SERVICES.map((valeur) => ({ valeur, texte: t(`pages.settings.services_voyageurs.${valeur}`) }))}
      echec={echec}
      onChoisir={(service) => void enregistrer(mettreAJourServiceVoyageurs(service))}
    >
      <Note>{t('pages.settings.service_scope')}</Note>
      {estFrancais ? (
        <>
          <Note>{t('pages.settings.voyageurs_supported')}</Note>
          <Note>{t('pages.settings.voyageurs_unsupported')}</Note>
        </>
      ) : (
        <Note>{t('pages.settings.voyageurs_eu_limits')}</Note>
      )}
    </Profil>
  )
}

interface ProfilProps<T> {
  titre: string
  valeur: T
  choix: { valeur: T; texte: string }[]
  disabled?: boolean
  echec: boolean
  onChoisir: (valeur: T) => void
  children: ReactNode
}

/** The driver's trade, which some of the rules depend on. */
function Profil<T extends string>({ titre, valeur, choix, disabled, echec, onChoisir, children }: ProfilProps<T>) {
  const id = useId()
  return (
    <div className="space-y-3 rounded-lg border bg-muted/50 p-4">
      <Label htmlFor={id}>{titre}</Label>
      <Select id={id} value={valeur} disabled={disabled} onChange={({ target }) => onChoisir(target.value as T)}>
        {choix.map(({ valeur, texte }) => (
          <SelectItem key={valeur} value={valeur}>
            {texte}
          </SelectItem>
        ))}
      </Select>
      {echec && <Alerte texte="pages.settings.service_save_error" />}
      {children}
    </div>
  )
}

const Note = ({ children }: { children: string }) => <p className="text-muted-foreground text-xs">{children}</p>

function HeuresNuit() {
  const { t } = useTranslation()
  const { heureDebutNuit, heureFinNuit, mettreAJourHeuresNuit } = useParametres()
  const { echec, enregistrer } = useEnregistrement()
  const [enregistrees, setEnregistrees] = useState({ debut: heureDebutNuit, fin: heureFinNuit })
  const [heures, setHeures] = useState(enregistrees)
  if (enregistrees.debut !== heureDebutNuit || enregistrees.fin !== heureFinNuit) {
    const actuelles = { debut: heureDebutNuit, fin: heureFinNuit }
    setEnregistrees(actuelles)
    setHeures(actuelles)
  }
  const enregistrerHeures = () =>
    void enregistrer(mettreAJourHeuresNuit(heures.debut, heures.fin), 'Erreur heures nuit:')
  return (
    <SectionCarte
      icone={Moon}
      titre={t('pages.settings.night_hours.title')}
      description={t('pages.settings.night_hours.desc')}
    >
      <div className="grid grid-cols-2 gap-4">
        <ChampHeure
          titre={t('pages.settings.night_hours.debut')}
          heure={heures.debut}
          onChange={(debut) => setHeures({ ...heures, debut })}
          onBlur={enregistrerHeures}
        />
        <ChampHeure
          titre={t('pages.settings.night_hours.fin')}
          heure={heures.fin}
          onChange={(fin) => setHeures({ ...heures, fin })}
          onBlur={enregistrerHeures}
        />
      </div>
      {echec && <Alerte />}
    </SectionCarte>
  )
}

interface ChampHeureProps {
  titre: string
  heure: number
  onChange: (heure: number) => void
  onBlur: () => void
}

function ChampHeure({ titre, heure, onChange, onBlur }: ChampHeureProps) {
  const id = useId()
  /** As it was typed, while the driver is at it: "22:00" and "22h" are 22. */
  const [saisie, setSaisie] = useState<string | null>(null)
  return (
    <div className="space-y-2">
      <Label htmlFor={id}>{titre}</Label>
      <Input
        id={id}
        inputMode="numeric"
        value={saisie ?? heure}
        // An empty field counts as 0, so what one types has to take the place of the whole number.
        onFocus={({ target }) => target.select()}
        onChange={({ target }) => {
          setSaisie(target.value)
          onChange(lireHeure(target.value))
        }}
        onBlur={() => {
          setSaisie(null)
          onBlur()
        }}
      />
    </div>
  )
}

const lireHeure = (texte: string) => Math.min(23, Math.max(0, Number.parseInt(texte, 10) || 0))
