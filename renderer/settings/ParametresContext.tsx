import {
  createContext,
  type ReactNode,
  useCallback,
  useContext,
  useEffect,
  useLayoutEffect,
  useMemo,
  useRef,
  useState,
} from 'react'
import { fuseauValide } from '../../shared/fuseaux'
import type { NumeroCarte } from '../../shared/numeroCarte'
import { setUsageStatisticsConsent } from '../server/usage/consentement'
import { useConducteur } from '../store/ConducteurContext'
import {
  type CategorieMarchandises,
  type CouleursActivites,
  chargerParametres,
  chargerParametresGlobaux,
  creerParametresParDefaut,
  type IconeVehicule,
  modifierParametres,
  oublierParametres,
  type ParametresEnregistres,
  type RegimeTransport,
  type ServiceVoyageurs,
  type Theme,
} from '../store/parametres'
import i18n, { type Langue, langueInterface } from '../texts'
import { lireReglages, type Reglages } from './reglages'
import { appliquerThemeAuDocument } from './theme'

/** Each operation stores its setting at once; those that fail leave what the file holds. */
interface Operations {
  /** Never fails: the theme stays applied until the program ends. */
  appliquerTheme(theme: Theme): Promise<void>
  mettreAJourLangue(langue: Langue): Promise<void>
  mettreAJourCouleurs(couleurs: CouleursActivites): Promise<void>
  mettreAJourStatistiques(accepte: boolean): Promise<void>
  mettreAJourExemptionRSE(exempt: boolean): Promise<void>
  mettreAJourFuseauHoraire(fuseau: string): Promise<void>
  mettreAJourRegimeTransport(regime: RegimeTransport): Promise<void>
  mettreAJourCategorieMarchandises(categorie: CategorieMarchandises): Promise<void>
  mettreAJourServiceVoyageurs(service: ServiceVoyageurs): Promise<void>
  mettreAJourInterpretationPause6h(interpretation: 'amplitude9h' | 'avant6h'): Promise<void>
  mettreAJourHeuresNuit(debut: number, fin: number): Promise<void>
  mettreAJourIconeVehicule(icone: IconeVehicule): Promise<void>
  mettreAJourExports(changements: Partial<ParametresEnregistres>): Promise<void>
  /** Reads the files again, whoever has written them. */
  rechargerParametres(): Promise<void>
}

interface Parametres extends Reglages, Operations {
  /** The whole current record; null before the first load. */
  parametres: ParametresEnregistres | null
  isLoading: boolean
}

const ParametresContext = createContext<Parametres | null>(null)

export function useParametres(): Parametres {
  const parametres = useContext(ParametresContext)
  if (!parametres) throw new Error('useParametres must be used within a ParametresProvider')
  return parametres
}

/** The language of the last use, until the driver is known. */
const langueInitiale = i18n.language

interface Charges {
  carte: NumeroCarte | null
  parametres: ParametresEnregistres | null
  globaux: ParametresEnregistres
}

/** The settings of the current driver, else those of the installation; theme and language of the pages follow them. */
export function ParametresProvider({ children }: { children: ReactNode }) {
  const { numeroCarteActuel: carte } = useConducteur()
  const [charges, setCharges] = useState<Charges>()
  const [enCours, setEnCours] = useState(true)
  /** Shown before they are stored, and taken back when storing fails. */
  const [essais, setEssais] = useState<{ carte: NumeroCarte | null; valeurs: Partial<ParametresEnregistres> }[]>([])

  const carteActuelle = useRef(carte)
  carteActuelle.current = carte
  const dernierChargement = useRef(0)

  const charger = useCallback(async () => {
    const chargement = ++dernierChargement.current
    const carte = carteActuelle.current
    setEnCours(true)
    const noter = (erreur: unknown) => console.error('Erreur lors du chargement des paramètres:', erreur)
    // What belongs to the installation shows even when the driver's own file cannot be read.
    const globaux = await chargerParametresGlobaux().catch(noter)
    const parametres = await chargerParametres(carte).catch(noter)
    if (chargement !== dernierChargement.current) return
    setCharges((avant) => ({
      carte,
      globaux: globaux ?? avant?.globaux ?? {},
      parametres: parametres ?? (avant?.carte === carte ? avant.parametres : null),
    }))
    setEssais([])
    setEnCours(false)
  }, [])

  // biome-ignore lint/correctness/useExhaustiveDependencies: another driver, other settings
  useEffect(() => {
    void charger()
    return () => {
      dernierChargement.current++
    }
  }, [carte, charger])

  const operations = useMemo((): Operations => {
    /** Shows values at once; answers how to take them back. */
    function essayer(valeurs: Partial<ParametresEnregistres>) {
      const essai = { carte: carteActuelle.current, valeurs }
      setEssais((essais) => [...essais, essai])
      return () => setEssais((essais) => essais.filter((autre) => autre !== essai))
    }

    async function enregistrer(changements: Partial<ParametresEnregistres>) {
      const carte = carteActuelle.current
      const parametres = await modifierParametres(changements, carte)
      if (carte === carteActuelle.current) setCharges((avant) => avant && { ...avant, parametres })
    }

    async function modifier(changements: Partial<ParametresEnregistres>, erreurDe?: string) {
      const reprendre = essayer(changements)
      await signaler(enregistrer(changements), erreurDe).finally(reprendre)
    }

    return {
      async appliquerTheme(theme) {
        appliquerThemeAuDocument(theme)
        essayer({ theme })
        await signaler(enregistrer({ theme }), 'du thème').catch(() => {})
      },
      mettreAJourLangue: (langue) => signaler(enregistrer({ langue }), 'de la langue'),
      mettreAJourCouleurs: (couleurs) => modifier({ couleurs }, 'des couleurs'),
      async mettreAJourStatistiques(accepteStatistiques) {
        await signaler(setUsageStatisticsConsent(accepteStatistiques), 'des stats')
        setCharges((avant) => avant && { ...avant, globaux: { ...avant.globaux, accepteStatistiques } })
      },
      mettreAJourExemptionRSE: (exemptRSE) => modifier({ exemptRSE }, "de l'exemption RSE"),
      async mettreAJourFuseauHoraire(fuseauHoraire) {
        if (!fuseauValide(fuseauHoraire)) throw new Error(`Fuseau horaire inconnu : ${fuseauHoraire}`)
        await modifier({ fuseauHoraire }, 'du fuseau horaire')
      },
      mettreAJourRegimeTransport: (regimeTransport) => modifier({ regimeTransport }, 'du régime de transport'),
      mettreAJourCategorieMarchandises: (categorieMarchandises) => modifier({ categorieMarchandises }),
      mettreAJourServiceVoyageurs: (serviceVoyageurs) => modifier({ serviceVoyageurs }),
      mettreAJourInterpretationPause6h: (interpretationPause6h) =>
        modifier({ interpretationPause6h }, "de l'interprétation pause 6h"),
      mettreAJourHeuresNuit: (heureDebutNuit, heureFinNuit) =>
        modifier({ heureDebutNuit, heureFinNuit }, 'des heures de nuit'),
      async mettreAJourIconeVehicule(iconeVehicule) {
        const reprendre = essayer({ iconeVehicule })
        const enregistrement = modifierParametres({ iconeVehicule }).then((globaux) =>
          setCharges((avant) => avant && { ...avant, globaux }),
        )
        await signaler(enregistrement, "de l'icône de véhicule").finally(reprendre)
      },
      mettreAJourExports: (changements) => enregistrer(changements),
      rechargerParametres() {
        oublierParametres()
        return charger()
      },
    }
  }, [charger])

  const reglages = useMemo(() => {
    const valeurs = Object.assign({}, ...essais.filter((essai) => essai.carte === carte).map((essai) => essai.valeurs))
    const courants = charges?.parametres ?? creerParametresParDefaut()
    // A driver who never chose a language must not get that of his colleague.
    const langueParDefaut = charges?.carte ? navigator.language : langueInitiale
    return lireReglages({ ...courants, ...valeurs }, { ...charges?.globaux, ...valeurs }, langueParDefaut)
  }, [charges, essais, carte])

  // Until the first load, theme and language are those that the start-up chose.
  const { theme, langue } = reglages
  const themeConnu = Boolean(charges?.parametres)
  useLayoutEffect(() => {
    if (themeConnu) appliquerThemeAuDocument(theme)
  }, [themeConnu, theme])
  const langueConnue = charges !== undefined
  useLayoutEffect(() => {
    if (langueConnue) void i18n.changeLanguage(langueInterface(langue))
  }, [langueConnue, langue])

  const valeur = useMemo(
    () => ({
      ...reglages,
      ...operations,
      parametres: charges?.parametres ?? null,
      isLoading: enCours || charges?.carte !== carte,
    }),
    [reglages, operations, charges, enCours, carte],
  )
  return <ParametresContext value={valeur}>{children}</ParametresContext>
}

/** Logs a failure and passes it on. */
async function signaler(enregistrement: Promise<void>, quoi?: string): Promise<void> {
  try {
    await enregistrement
  } catch (erreur) {
    if (quoi) console.error(`Erreur lors de la sauvegarde ${quoi}:`, erreur)
    throw erreur
  }
}
