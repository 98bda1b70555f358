/*
 * Builds the support page from three independent parts: the button that opens the donation page,
 * the costs and the list of donors. Costs are fixed figures written in the code, while the
 * donations are fetched once when the page mounts. Only the donors' part waits for them, so the
 * rest of the page shows at once. Amounts and dates follow the language of the interface.
 */
import { Banknote, Coffee } from 'lucide-react'
import { type ReactNode, useEffect, useState } from 'react'
import { Trans, useTranslation } from 'react-i18next'
import { LIENS } from '../../shared/adresses'
import { errorMessage } from '../../shared/errorMessage'
import { Button } from '../controls/Button'
import { Card } from '../controls/Card'
import { cn } from '../controls/classes'
import { EnTetePage } from '../controls/EnTetePage'
import { LoadingScreen } from '../controls/LoadingScreen'
import { useDialog } from '../dialogs/DialogProvider'
import { localeAffichage } from '../texts'
import { ecrireDate } from '../texts/dates'
import { type Donation, getDonations } from './donationsService'

/** What the program costs its maker, how to help him, and who did. */
export function Soutien() {
  const { t } = useTranslation()
  return (
    <div className="@container space-y-4 p-4">
      <EnTetePage icone={Coffee} titre={t('pages.soutien.title')} />
      <div className="grid items-start gap-4 @3xl:grid-cols-[2fr_1fr]">
        <div className="grid gap-4">
          <Card className="p-5 leading-relaxed">
            <TexteRiche cle="personal_msg" />
          </Card>
          <div className="grid items-start gap-4 @5xl:grid-cols-2">
            <Don />
            <Couts />
          </div>
        </div>
        <Donateurs />
      </div>
    </div>
  )
}

/**
 * The translations may hold `bold` and `br` tags; `Trans` puts these elements in their place.
 */
const TexteRiche = ({ cle }: { cle: string }) => (
  <Trans i18nKey={`pages.soutien.${cle}`} components={{ bold: <strong className="text-primary" />, br: <br /> }} />
)

/** An amount by month or by year, as the reader writes it; "~" before one that is only about right. */
function Montant({ euros, par, environ = false }: { euros: number; par: 'monthly' | 'yearly'; environ?: boolean }) {
  const { t, i18n } = useTranslation()
  // Monthly amounts keep two decimals, so 13.2 becomes "€13.20" in English. For yearly ones only
  // the minimum is lowered: 25 gives "€25", but an amount with cents would still show them.
  const amount = new Intl.NumberFormat(localeAffichage(i18n.language), {
    style: 'currency',
    currency: 'EUR',
    minimumFractionDigits: par === 'monthly' ? 2 : 0,
  }).format(euros)
  return (
    <span className="shrink-0 font-semibold">
      {t(`desktop.donations.${par}`, { amount: (environ ? '~' : '') + amount })}
    </span>
  )
}

/**
 * No sum is computed here, so a changed price must be carried through by hand. 13.2 + 1.2 = 14.4 a
 * month; 14.4 × 12 = 172.8, shown as 173; with the 25 for the domain this makes 198 a year; the
 * planned 250 and 99 bring it to 547.
 */
function Couts() {
  const { t } = useTranslation()
  const texte = (cle: string) => t(`pages.soutien.${cle}`)
  return (
    <Card className="space-y-5 p-5">
      <div>
        <h2 className="font-semibold text-base">💸 {texte('costs_title')}</h2>
        <p className="mt-1 text-muted-foreground">{texte('costs_desc')}</p>
      </div>
      <Poste titre={texte('monthly_costs')}>
        <Ligne texte={`• ${texte('vps_main')}`} montant={<Montant euros={13.2} par="monthly" />} />
        <Ligne texte={`• ${texte('vps_site')}`} montant={<Montant euros={1.2} par="monthly" />} />
        <Ligne gras trait texte={texte('total_monthly')} montant={<Montant euros={14.4} par="monthly" />} />
      </Poste>
      <Poste titre={texte('annual_costs')}>
        <Ligne texte={`• ${texte('domain_name')}`} montant={<Montant euros={25} par="yearly" />} />
        <Ligne
          trait
          texte={`• ${texte('vps_servers')}`}
          note={texte('vps_calc')}
          montant={<Montant euros={173} par="yearly" />}
        />
      </Poste>
      <Poste titre={texte('future_goal')} note={`⏸️ ${texte('not_implemented')}`}>
        <Ligne
          texte={`• ${texte('windows_sign')}`}
          note={texte('windows_sign_desc')}
          montant={<Montant environ euros={250} par="yearly" />}
        />
        <Ligne trait texte={`• ${texte('apple_dev')}`} montant={<Montant euros={99} par="yearly" />} />
      </Poste>
      <div className="rounded-lg border border-primary/40 bg-primary/10 p-3">
        <Ligne
          gras
          texte={texte('current_costs_title')}
          note={texte('current_costs_hint')}
          montant={<Montant environ euros={198} par="yearly" />}
        />
      </div>
      <Ligne texte={`💎 ${texte('future_costs_title')}`} montant={<Montant environ euros={547} par="yearly" />} />
    </Card>
  )
}

/**
 * One group of costs under its heading; the note appears only when there is one.
 */
function Poste({ titre, note, children }: { titre: string; note?: string; children: ReactNode }) {
  return (
    <section className="space-y-2">
      <h3 className="font-semibold text-muted-foreground text-xs tracking-wide">{titre}</h3>
      {note && <p className="text-muted-foreground text-xs">{note}</p>}
      {children}
    </section>
  )
}

interface LigneProps {
  texte: string
  note?: string
  /**
   * A node and not a number, so that the caller chooses the period and whether the amount is
   * approximate.
   */
  montant: ReactNode
  gras?: boolean
  /** Under a rule. */
  trait?: boolean
}

/**
 * In a bold line the note keeps its normal weight, and the amount is semibold in any case because
 * `Montant` sets that itself.
 */
function Ligne({ texte, note, montant, gras = false, trait = false }: LigneProps) {
  return (
    <div className={cn('flex justify-between gap-4', gras && 'font-semibold', trait && 'border-t pt-2')}>
      <div className="min-w-0">
        <p>{texte}</p>
        {note && <p className="font-normal text-muted-foreground text-xs">{note}</p>}
      </div>
      {montant}
    </div>
  )
}

function Don() {
  const { t } = useTranslation()
  const { showNotification } = useDialog()

  // Called straight from the click, with nobody to take a rejected promise, so a failure ends here
  // as a notification.
  async function ouvrirUrl() {
    try {
      // Without the `await`, a rejection would pass by the `catch` below.
      await hostBridge.openExternalUrl(LIENS.don)
    } catch (erreur) {
      console.error("Erreur lors de l'ouverture du lien:", erreur)
      const title = t('pages.soutien.open_link_error', { error: errorMessage(erreur) })
      // The message is the address itself and does not close by itself, so the reader has time to
      // copy it into a browser.
      showNotification({ type: 'error', title, message: LIENS.don, autoClose: false })
    }
  }

  return (
    <Card className="@5xl:order-last space-y-4 p-5">
      <h2 className="font-semibold text-base">{t('pages.soutien.donation_platform_title')}</h2>
      <Button variant="gradient" size="lg" className="w-full" onClick={ouvrirUrl}>
        <Banknote aria-hidden="true" />
        {t('pages.soutien.support_paypal')}
      </Button>
      <p className="rounded-lg bg-muted p-4 leading-relaxed">
        <TexteRiche cle="thanks_msg" />
      </p>
      <p className="rounded-lg bg-muted p-4 leading-relaxed">
        <TexteRiche cle="goal_current" />
        <br />
        <TexteRiche cle="goal_future" />
        <br />
        {t('pages.soutien.goal_suffix')}
      </p>
    </Card>
  )
}

/**
 * Serves both to cut the list and to count the rest; the two must agree.
 */
const DONS_MONTRES = 20

/**
 * Three states: null while the donations are on their way, an empty list when there are none, and
 * otherwise the list.
 */
function Donateurs() {
  const { t } = useTranslation()
  const [dons, setDons] = useState<Donation[] | null>(null)
  useEffect(() => {
    // Each run of the effect has its own flag. An answer that arrives after the cleanup is dropped
    // instead of being set on a component that has gone.
    let perime = false
    void getDonations().then((recus) => {
      if (!perime) setDons(recus)
    })
    return () => {
      perime = true
    }
  }, [])

  if (!dons) return <LoadingScreen fullScreen={false} className="py-12" />
  if (dons.length === 0) {
    return (
      <Card className="p-5 text-center text-muted-foreground">
        {t('desktop.donations.empty')}
        <br />
        {t('desktop.donations.first')}
      </Card>
    )
  }
  // With 25 donations this is 5, and the closing line appears; with 20 or fewer it is zero or
  // negative, and the line is left out. The donations are shown in the order received, as nothing
  // here sorts them.
  const autres = dons.length - DONS_MONTRES
  return (
    <Card className="p-5">
      <h2 className="font-semibold text-base">💙 {t('pages.soutien.donations_received')}</h2>
      <ul className="mt-3 divide-y">
        {dons.slice(0, DONS_MONTRES).map((don) => (
          <LigneDon key={don.id} don={don} />
        ))}
      </ul>
      {autres > 0 && (
        <p className="mt-3 text-center text-muted-foreground">
          {t('pages.soutien.other_donations', { count: autres })}
        </p>
      )}
    </Card>
  )
}

/**
 * Keys are compared exactly, capitals included. A platform that is not listed gives undefined, and
 * its own name is shown instead.
 */
const PLATEFORMES: Partial<Record<string, string>> = { paypal: '💳 PayPal', buymeacoffee: '☕ BuyMeACoffee' }

function LigneDon({ don: { donatorName, platform, message, donationDate } }: { don: Donation }) {
  const { t, i18n } = useTranslation()
  // Only the first word of the name is shown: "  Marie  Anne Durand " gives "Marie". A missing
  // name gives undefined and a blank one an empty string; the `||` below turns both into the
  // anonymous text, which `??` would not do for the blank one.
  const [prenom] = donatorName?.trim().split(/\s+/) ?? []
  // An unreadable text does not throw here but gives a date whose time is NaN; the check below
  // then leaves out the date and keeps the rest of the donation.
  const date = new Date(donationDate)
  return (
    <li className="py-3">
      <p className="flex flex-wrap items-baseline justify-between gap-x-3">
        <span className="font-medium">{prenom || t('pages.soutien.anonymous')}</span>
        <span className="text-muted-foreground text-xs">
          {t('pages.soutien.via')} {PLATEFORMES[platform] ?? platform}
        </span>
      </p>
      {message && <p className="mt-1 italic [overflow-wrap:anywhere]">"{message}"</p>}
      {!Number.isNaN(date.getTime()) && (
        <p className="mt-1 text-muted-foreground text-xs">
          {ecrireDate(date, i18n.language, { day: 'numeric', month: 'long', year: 'numeric' })}
        </p>
      )}
    </li>
  )
}
