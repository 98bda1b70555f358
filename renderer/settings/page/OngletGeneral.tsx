import { Clock, FileSpreadsheet, Languages, MonitorCog } from 'lucide-react'
import { useEffect, useId, useState } from 'react'
import { useTranslation } from 'react-i18next'
import type { TraySettings } from '../../../shared/bridge/contract'
import { fuseauParDefaut } from '../../../shared/fuseaux'
import { Button } from '../../controls/Button'
import { Interrupteur } from '../../controls/LigneReglage'
import { SectionCarte } from '../../controls/SectionCarte'
import { Select, SelectItem } from '../../controls/Select'
import { langueInterface, langues, nomsLangues } from '../../texts'
import { useParametres } from '../ParametresContext'
import { Alerte } from './Alerte'
import { fuseauxDisponibles } from './fuseauxDisponibles'
import { useEnregistrement } from './useEnregistrement'

export function OngletGeneral() {
  return (
    <>
      <RelevesExportes />
      <Langue />
      <Systeme />
      <Fuseau />
    </>
  )
}

function RelevesExportes() {
  const { t } = useTranslation()
  const { parametres, mettreAJourExports } = useParametres()
  const { enCours, echec, enregistrer } = useEnregistrement()
  const changerExports = (changement: Parameters<typeof mettreAJourExports>[0]) =>
    void enregistrer(mettreAJourExports(changement), 'Préférences d’export :')
  return (
    <SectionCarte
      icone={FileSpreadsheet}
      titre={t('exportPreferences.title')}
      description={t('exportPreferences.description')}
    >
      <Interrupteur
        titre={t('exportPreferences.decimal')}
        description={t('exportPreferences.decimalDescription')}
        checked={parametres?.exportHeuresDecimales === true}
        disabled={enCours}
        onCheckedChange={(exportHeuresDecimales) => changerExports({ exportHeuresDecimales })}
      />
      <Interrupteur
        titre={t('exportPreferences.fees')}
        description={t('exportPreferences.feesDescription')}
        checked={parametres?.exportInclureFrais === true}
        disabled={enCours}
        onCheckedChange={(exportInclureFrais) => changerExports({ exportInclureFrais })}
      />
      {echec && <Alerte />}
    </SectionCarte>
  )
}

function Langue() {
  const { t } = useTranslation()
  const { langue, mettreAJourLangue } = useParametres()
  const { enCours, echec, enregistrer } = useEnregistrement()
  return (
    <SectionCarte icone={Languages} titre={t('pages.settings.language')}>
      <div className="grid grid-cols-2 gap-2 @xl:grid-cols-3">
        {langues.map((code) => (
          <Button
            key={code}
            variant={code === langue ? 'default' : 'outline'}
            aria-pressed={code === langue}
            lang={langueInterface(code)}
            disabled={enCours}
            onClick={() => void enregistrer(mettreAJourLangue(code))}
          >
            {nomsLangues[code]}
          </Button>
        ))}
      </div>
      {echec && <Alerte texte="desktop.languageSaveError" />}
    </SectionCarte>
  )
}

function Systeme() {
  const { t } = useTranslation()
  const [reglages, setReglages] = useState<TraySettings>({ autostart: false, openOnCardInsert: true })
  const [enChargement, setEnChargement] = useState(true)
  const { echec, enregistrer } = useEnregistrement()

  useEffect(() => {
    hostBridge.tray
      .getSettings()
      .then(setReglages, () => {})
      .finally(() => setEnChargement(false))
  }, [])

  /** The switch shows the new value at once, and the stored one again when storing fails. */
  function changer(reglage: keyof TraySettings, valeur: boolean, enregistrement: Promise<true>) {
    const montrer = (valeur: boolean) => setReglages((actuels) => ({ ...actuels, [reglage]: valeur }))
    montrer(valeur)
    enregistrement.catch(() => montrer(!valeur))
    void enregistrer(enregistrement)
  }

  return (
    <SectionCarte
      icone={MonitorCog}
      titre={t('pages.settings.system.title')}
      description={t('pages.settings.system.desc')}
    >
      <div className="grid gap-x-10 gap-y-5 @2xl:grid-cols-2">
        <Interrupteur
          titre={t('pages.settings.system.autostart')}
          description={t('pages.settings.system.autostart_desc')}
          checked={reglages.autostart}
          disabled={enChargement}
          onCheckedChange={(autostart) => changer('autostart', autostart, hostBridge.tray.setAutostart(autostart))}
        />
        <Interrupteur
          titre={t('pages.settings.system.open_on_card')}
          description={t('pages.settings.system.open_on_card_desc')}
          checked={reglages.openOnCardInsert}
          disabled={enChargement}
          onCheckedChange={(ouvrir) => changer('openOnCardInsert', ouvrir, hostBridge.tray.setOpenOnCard(ouvrir))}
        />
      </div>
      {echec && <Alerte />}
    </SectionCarte>
  )
}

function Fuseau() {
  const { t } = useTranslation()
  const idNote = useId()
  const { fuseauHoraire, mettreAJourFuseauHoraire } = useParametres()
  const { echec, enregistrer } = useEnregistrement()
  const [connus] = useState(() => fuseauxDisponibles(fuseauParDefaut()))
  // A list without the driver's zone would show its first entry as if he had chosen it.
  const fuseaux = connus.includes(fuseauHoraire) ? connus : [fuseauHoraire, ...connus]
  return (
    <SectionCarte icone={Clock} titre={t('pages.settings.timezone')} description={t('pages.settings.timezone_desc')}>
      <div className="space-y-2">
        <Select
          aria-label={t('pages.settings.timezone')}
          aria-describedby={idNote}
          value={fuseauHoraire}
          onChange={({ target }) =>
            void enregistrer(mettreAJourFuseauHoraire(target.value), 'Erreur lors du changement de fuseau horaire:')
          }
        >
          {fuseaux.map((fuseau) => (
            <SelectItem key={fuseau} value={fuseau}>
              {fuseau}
            </SelectItem>
          ))}
        </Select>
        <p id={idNote} className="text-muted-foreground text-xs">
          {t('pages.settings.timezone_scope')}
        </p>
      </div>
      {echec && <Alerte />}
    </SectionCarte>
  )
}
