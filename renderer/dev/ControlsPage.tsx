/*
 * Lays the shared controls, dialogs and period picker out on one page, so that they can be looked
 * at and tried by hand. The exported component puts six cards in a grid under a header with theme
 * and language choices, and each card is a local function drawn through the same wrapper. Theme,
 * language, dialogs and period come from React contexts, so the page has to be mounted inside
 * their providers. Small things, such as whether a window is open or which month is chosen, are
 * local state and are lost on reload.
 */
import { Download, Gauge, Palette, Search, Settings } from 'lucide-react'
import { type ReactNode, useState } from 'react'
import { useTranslation } from 'react-i18next'
import { Badge } from '../controls/Badge'
import { Button } from '../controls/Button'
import { Card, CardContent, CardDescription, CardHeader, CardTitle } from '../controls/Card'
import { ExternalLink } from '../controls/ExternalLink'
import { Input } from '../controls/Input'
import { Label } from '../controls/Label'
import { LoadingScreen } from '../controls/LoadingScreen'
import { Progress } from '../controls/Progress'
import { Select, SelectItem } from '../controls/Select'
import { Switch } from '../controls/Switch'
import { Tabs, TabsContent, TabsList, TabsTrigger } from '../controls/Tabs'
import { TachographActivityIcon } from '../controls/TachographActivityIcon'
import { Textarea } from '../controls/Textarea'
import { Tooltip, TooltipContent, TooltipProvider, TooltipTrigger } from '../controls/Tooltip'
import { useAccessibleListbox } from '../controls/useAccessibleListbox'
import { VEHICLE_ICON_OPTIONS, VehicleIcon } from '../controls/VehicleIcon'
import { ConfirmDialog } from '../dialogs/ConfirmDialog'
import { Dialog } from '../dialogs/Dialog'
import { useDialog } from '../dialogs/DialogProvider'
import type { NotificationOptions } from '../dialogs/Notification'
import { DateRangePicker } from '../period/DateRangePicker'
import { useNavigation } from '../period/NavigationContext'
import { ModeVue } from '../period/periode'
import { APP_VERSION } from '../server/version'
import { useParametres } from '../settings/ParametresContext'
import { langues, nomsLangues } from '../texts'

/**
 * `as const` keeps each name a literal type, so a misspelt variant fails to compile where it is
 * given to `Button`. An entry added here appears twice on the page, once enabled and once
 * disabled.
 */
const VARIANTS = ['default', 'gradient', 'brand', 'secondary', 'outline', 'ghost', 'destructive', 'link'] as const
/**
 * Each name serves both as the icon's `activite` and as the React key, so they must stay distinct.
 * The fifth, 'inconnu', shows what the icon draws for a name beside the four activities.
 */
const ACTIVITES = ['Conduite', 'Travail', 'Disponibilité', 'Repos', 'inconnu']

/** Every control in every state: `npx vite`, then /dev/controls.html. Never part of the program. */
export function ControlsPage() {
  return (
    <main className="mx-auto max-w-[1200px] space-y-4 p-6">
      <header className="flex items-baseline gap-3">
        <h1 className="font-title text-2xl">Velmora</h1>
        <span className="text-muted-foreground">{APP_VERSION}</span>
        <Themes />
      </header>
      <div className="grid grid-cols-2 gap-4">
        <Boutons />
        <Champs />
        <Signes />
        <Fenetres />
        <Periode />
        <Divers />
      </div>
    </main>
  )
}

/**
 * Changes the settings held by the context instead of a local copy, so the whole page follows a
 * click at once and the highlighted button is derived from `theme`. The select hands back a plain
 * string; the cast holds because its options are built from `langues` alone.
 */
function Themes() {
  const { theme, langue, appliquerTheme, mettreAJourLangue } = useParametres()
  return (
    <div className="ml-auto flex gap-2">
      {(['Dark', 'Light', 'Amber'] as const).map((choix) => (
        <Button
          key={choix}
          size="sm"
          variant={choix === theme ? 'default' : 'outline'}
          onClick={() => appliquerTheme(choix)}
        >
          {choix}
        </Button>
      ))}
      <Select
        className="h-9 w-44"
        value={langue}
        onChange={({ target }) => mettreAJourLangue(target.value as typeof langue)}
      >
        {langues.map((code) => (
          <SelectItem key={code} value={code}>
            {nomsLangues[code]}
          </SelectItem>
        ))}
      </Select>
    </div>
  )
}

/**
 * The common frame of the cards: a title with the palette icon, an optional line under it, then
 * the samples at an even distance. Without a description no element is drawn for it, so no empty
 * line is left in the header.
 */
function Partie({ titre, description, children }: { titre: string; description?: string; children: ReactNode }) {
  return (
    <Card>
      <CardHeader>
        <CardTitle>
          <Palette /> {titre}
        </CardTitle>
        {description && <CardDescription>{description}</CardDescription>}
      </CardHeader>
      <CardContent className="space-y-4">{children}</CardContent>
    </Card>
  )
}

/**
 * Draws the eight variants twice, which makes sixteen buttons: the first row with `disabled`
 * false, the second with it true. React does not tell boolean keys apart from missing ones, hence
 * `String(disabled)`. The sizes, the icon-only button and the `asChild` link follow apart, since
 * they do not depend on the variant list. The icon-only button has no text and needs its
 * `aria-label` to have a name.
 */
function Boutons() {
  return (
    <Partie titre="Button, Badge">
      {[false, true].map((disabled) => (
        <div key={String(disabled)} className="flex flex-wrap gap-2">
          {VARIANTS.map((variant) => (
            <Button key={variant} variant={variant} disabled={disabled}>
              {variant}
            </Button>
          ))}
        </div>
      ))}
      <div className="flex flex-wrap items-center gap-2">
        <Button size="sm">
          <Download /> sm
        </Button>
        <Button size="lg" variant="gradient">
          <Gauge /> lg
        </Button>
        <Button size="icon" variant="outline" aria-label="icon">
          <Settings />
        </Button>
        <Button asChild variant="link">
          <ExternalLink href="https://velmora.example">asChild</ExternalLink>
        </Button>
      </div>
      <div className="flex gap-2">
        {(['default', 'secondary', 'outline', 'success'] as const).map((variant) => (
          <Badge key={variant} variant={variant}>
            {variant}
          </Badge>
        ))}
      </div>
    </Partie>
  )
}

/**
 * Shows each field as ordinary, disabled or refused. The refused look comes from `aria-invalid`
 * alone, with no validation behind it: the 30 is just a sample value. Labels are tied to inputs
 * through `htmlFor` and `id`, so those ids must stay unique on the page.
 */
function Champs() {
  // Drives the first switch only. The second is left to keep its own state, and the last two are
  // disabled, one on and one off, so they stay as drawn.
  const [actif, setActif] = useState(true)
  return (
    <Partie titre="Input, Select, Textarea, Switch" description="Ordinaire, désactivé, refusé.">
      <div className="grid grid-cols-3 gap-3">
        <div className="space-y-2">
          <Label htmlFor="nom">Nom</Label>
          <Input id="nom" placeholder="nom-du-fichier.xlsx" />
        </div>
        <div className="space-y-2">
          <Label htmlFor="inactif">Désactivé</Label>
          <Input id="inactif" defaultValue="21" disabled />
        </div>
        <div className="space-y-2">
          <Label htmlFor="refuse">Refusé</Label>
          <Input id="refuse" type="number" defaultValue={30} aria-invalid />
        </div>
        {[false, true].map((disabled) => (
          <Select key={String(disabled)} disabled={disabled} aria-label="Fuseau">
            <SelectItem value="paris">Europe/Paris</SelectItem>
            <SelectItem value="lisbonne">Europe/Lisbon</SelectItem>
          </Select>
        ))}
        <Input type="color" defaultValue="#4CAF50" aria-label="Couleur" className="p-1" />
      </div>
      <Textarea placeholder="Note du jour" aria-label="Note" />
      <div className="flex items-center gap-6">
        <Switch checked={actif} onCheckedChange={setActif} aria-label="Actif" />
        <Switch aria-label="Éteint" />
        <Switch checked disabled aria-label="Allumé, désactivé" />
        <Switch disabled aria-label="Éteint, désactivé" />
      </div>
    </Partie>
  )
}

/**
 * Repeats the same icons at 10, 16 and 28 pixels, one row for each size, to show whether they stay
 * readable when small. The vehicle names are written in the 16 pixel row only; in the others the
 * condition gives false, which React draws as nothing. `label` is a translation key and has to
 * pass through `t`.
 */
function Signes() {
  const { t } = useTranslation()
  return (
    <Partie titre="TachographActivityIcon, VehicleIcon">
      {[10, 16, 28].map((taille) => (
        <div key={taille} className="flex flex-wrap items-center gap-4">
          {ACTIVITES.map((activite) => (
            <TachographActivityIcon key={activite} activite={activite} width={taille} height={taille} />
          ))}
          {VEHICLE_ICON_OPTIONS.map(({ value, label }) => (
            <span key={value} className="flex items-center gap-1 text-xs">
              <VehicleIcon icone={value} size={taille} /> {taille === 16 && t(label)}
            </span>
          ))}
        </div>
      ))}
    </Partie>
  )
}

/**
 * One sample for each notification type. The type is also the key and the text of the button that
 * shows it, so a second entry of the same type would need another key. The first message holds a
 * blank line to show how line breaks are drawn, and the question is the one that brings its own
 * buttons.
 */
const TOASTS: NotificationOptions[] = [
  { type: 'success', title: 'Export réussi', message: 'Le fichier PDF a été sauvegardé avec succès.\n\nVelmora.pdf' },
  { type: 'warning', title: 'Carte bientôt périmée', message: 'Elle expire dans 28 jours.' },
  { type: 'error', title: 'Erreur', message: 'Impossible d’enregistrer.' },
  { type: 'info', title: 'Information', message: 'Lecture terminée.' },
  {
    type: 'question',
    title: 'Fichier enregistré',
    message: 'Souhaitez-vous ouvrir le fichier ?',
    buttons: ['Ouvrir', 'Non'],
  },
]

/**
 * Opens each kind of window. The confirmation is a sibling of the dialog, not its child, because a
 * closed `Dialog` draws none of its children and the outer button must be able to open the
 * confirmation alone.
 */
function Fenetres() {
  const { showSaveDialog, showNotification } = useDialog()
  const [ouverte, setOuverte] = useState(false)
  // Kept apart from `ouverte` so that both windows can be open, one above the other. From the
  // dialog, 'Supprimer' sets this to true; confirming then sets `ouverte` to false and this one
  // too, so both close. Cancelling closes the confirmation and leaves the dialog as it was.
  const [confirmation, setConfirmation] = useState(false)
  async function sauvegarder() {
    const filters = [
      { name: 'Fichiers PDF', extensions: ['pdf'] },
      { name: 'Tous les fichiers', extensions: ['*'] },
    ]
    // The suggested path has backslashes and no extension, while the filters offer pdf or any
    // file, so the window can be tried with a name that is still incomplete.
    const reponse = await showSaveDialog({ defaultPath: 'C:\\Users\\bilan', filters })
    // The reply is shown as raw JSON, whatever it holds, so that what a caller receives can be
    // read on the page.
    showNotification({ type: 'info', title: 'showSaveDialog', message: JSON.stringify(reponse) })
  }
  return (
    <Partie titre="Dialog, ConfirmDialog, SaveFileDialog, Notification">
      <div className="flex flex-wrap gap-2">
        <Button onClick={() => setOuverte(true)}>Dialog</Button>
        <Button variant="outline" onClick={() => setConfirmation(true)}>
          ConfirmDialog
        </Button>
        <Button variant="outline" onClick={sauvegarder}>
          SaveFileDialog
        </Button>
      </div>
      <div className="flex flex-wrap gap-2">
        {TOASTS.map((toast) => (
          <Button key={toast.type} size="sm" variant="secondary" onClick={() => showNotification(toast)}>
            {toast.type}
          </Button>
        ))}
      </div>
      <Dialog open={ouverte} onOpenChange={setOuverte} title="Note du 22 mai">
        <div className="space-y-4">
          <Textarea aria-label="Note" className="min-h-38" />
          <Button variant="destructive" onClick={() => setConfirmation(true)}>
            Supprimer
          </Button>
        </div>
      </Dialog>
      <ConfirmDialog
        open={confirmation}
        onOpenChange={setConfirmation}
        variant="destructive"
        title="Supprimer le conducteur"
        message="Supprimer Jean Dupont ?"
        detail="Cette action supprimera définitivement le profil et tous les dossiers d'exports associés."
        confirmLabel="Supprimer"
        onConfirm={() => setOuverte(false)}
      />
    </Partie>
  )
}

/**
 * Holds no period of its own: the mode buttons, the range picker and the step buttons all act on
 * the navigation context. A change made through one is therefore seen by the others, and the text
 * between − and + is the context's own description of the current period.
 */
function Periode() {
  const { modeVue, periodeCourante, setModeVue, datePrecedente, dateSuivante, allerAujourdhui } = useNavigation()
  return (
    <Partie titre="Période">
      <div className="flex items-center gap-1 rounded-lg border p-1">
        {Object.values(ModeVue).map((mode) => (
          <Button
            key={mode}
            size="sm"
            variant={mode === modeVue ? 'default' : 'ghost'}
            onClick={() => setModeVue(mode)}
          >
            {mode}
          </Button>
        ))}
        <DateRangePicker />
      </div>
      <div className="flex items-center gap-2">
        <Button size="sm" variant="outline" onClick={datePrecedente}>
          −
        </Button>
        <span className="min-w-60 text-center">{periodeCourante}</span>
        <Button size="sm" variant="outline" onClick={dateSuivante}>
          +
        </Button>
        <Button size="sm" variant="outline" onClick={allerAujourdhui}>
          Aujourd'hui
        </Button>
        <Mois />
      </div>
    </Partie>
  )
}

/**
 * A small list of months that tries `useAccessibleListbox` with real elements. The hook supplies
 * the props for the trigger, the list and the options, while this component owns the open flag and
 * the choice. The list is in the page only while `open` is true.
 */
function Mois() {
  const [open, setOpen] = useState(false)
  // An index from 0, as in `Date`: 4 is May, so the button first reads "mai".
  const [choisi, setChoisi] = useState(4)
  // The hook gets the current index and a way to change the flag, so both must be the same state
  // that the markup below uses; with separate copies the list and its trigger could disagree.
  const liste = useAccessibleListbox({ open, selectedIndex: choisi, label: 'Mois', onOpenChange: setOpen })
  // Without a day, `Date` takes the first of the month, so no month can spill into the next: index
  // 1 gives 1 February 2024 and "février". The names are always French, whatever language is
  // chosen above.
  const mois = Array.from({ length: 12 }, (_, i) => new Date(2024, i).toLocaleDateString('fr', { month: 'long' }))
  return (
    <div className="relative">
      <Button size="sm" variant="secondary" {...liste.triggerProps}>
        {mois[choisi]}
      </Button>
      {open && (
        <div
          {...liste.listProps}
          className="absolute top-full z-10 mt-1 max-h-48 w-32 overflow-auto rounded-lg border bg-popover p-1"
        >
          {mois.map((nom, index) => (
            <button
              type="button"
              key={nom}
              {...liste.optionProps(index === choisi)}
              className="w-full rounded px-2 py-1 text-left outline-none focus:bg-accent aria-selected:text-primary"
              onClick={() => {
                // Choosing does not close the list by itself: the choice is stored first, then the
                // hook is asked to close.
                setChoisi(index)
                liste.close()
              }}
            >
              {nom}
            </button>
          ))}
        </div>
      )}
    </div>
  )
}

/**
 * Gathers the controls that need little setup. The progress bar has 30 out of a `max` of 60, so it
 * should stand at half and not at 30 %. `fullScreen={false}` with a fixed height keeps the loading
 * screen inside its card.
 */
function Divers() {
  return (
    <Partie titre="Tabs, Tooltip, Progress, LoadingScreen">
      <Tabs defaultValue="general">
        <TabsList>
          <TabsTrigger value="general">Général</TabsTrigger>
          <TabsTrigger value="regles">Réglementation</TabsTrigger>
          <TabsTrigger value="inactif" disabled>
            Apparence
          </TabsTrigger>
        </TabsList>
        <TabsContent value="general">
          <Progress value={30} max={60} aria-label="Lecture" />
        </TabsContent>
      </Tabs>
      <TooltipProvider delayDuration={150}>
        <Tooltip>
          <TooltipTrigger asChild>
            <Button variant="outline">
              <Search /> Tooltip
            </Button>
          </TooltipTrigger>
          <TooltipContent>Kilométrage enregistré sur la carte</TooltipContent>
        </Tooltip>
      </TooltipProvider>
      <LoadingScreen fullScreen={false} className="h-28" />
    </Partie>
  )
}
