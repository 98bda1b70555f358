/*
 * Shows the rules of the support beside the form that opens a conversation, with a way to reach it
 * by telephone below. The form keeps no state: the values come in through saisie, each keystroke
 * goes out through onSaisie, and the parent has to give the merged result back for the field to
 * change. A reason and a description are required, and only then does onEnvoyer receive the whole
 * entry. The smaller components below just lay out a labelled field, the telephone contact and the
 * folding rules.
 */
import { Headset, HeartHandshake, type LucideIcon, MessageCircle, TimerOff, Usb } from 'lucide-react'
import { type ReactNode, useId } from 'react'
import { Trans, useTranslation } from 'react-i18next'
import { LIENS } from '../../../shared/adresses'
import { Accordion, AccordionContent, AccordionItem, AccordionTrigger } from '../../controls/Accordion'
import { Button } from '../../controls/Button'
import { Card, CardContent, CardDescription, CardHeader, CardTitle } from '../../controls/Card'
import { anneauFocus, cn } from '../../controls/classes'
import { EnTetePage } from '../../controls/EnTetePage'
import { ExternalLink } from '../../controls/ExternalLink'
import { Input } from '../../controls/Input'
import { Label } from '../../controls/Label'
import { Lien } from '../../controls/Lien'
import { Select, SelectItem } from '../../controls/Select'
import { Textarea } from '../../controls/Textarea'
import { urlSiteVelmora } from '../../texts'
import { SUPPORT_REASONS, type SupportFormData } from './demande'

/** Drawn from the contact's address when the program is built. */
declare const QR_CONTACT_SUPPORT: string

/**
 * Limits on what can be typed, counted as JavaScript counts length: most emoji take two places.
 * They do not shorten a value that comes in through saisie.
 */
const LONGUEUR_NOM = 50
const LONGUEUR_DESCRIPTION = 2000

interface FormulaireContactProps {
  saisie: SupportFormData
  /**
   * Shown only as the placeholder of the name field. A driver who leaves that field empty sends an
   * empty displayName, not this name.
   */
  nomConducteur: string
  /**
   * Receives just the field that changed, for example { reason: '...' }; the parent must merge it
   * into the rest, or the other fields would be lost.
   */
  onSaisie: (champs: Partial<SupportFormData>) => void
  /**
   * Called only with a complete entry. The texts are passed on as typed, with any spaces around
   * them.
   */
  onEnvoyer: (saisie: SupportFormData) => void
}

/** What the driver reads and says before he reaches a person. */
export function FormulaireContact({ saisie, nomConducteur, onSaisie, onEnvoyer }: FormulaireContactProps) {
  const { t } = useTranslation()
  // A prefix unique to this form, from which each field derives the identifier that ties its label
  // to its control.
  const id = useId()
  const { reason, displayName, problemDescription } = saisie
  // A description made of spaces alone does not count, though the counter under the field shows
  // its length. The name is optional and plays no part here.
  const complet = reason !== '' && problemDescription.trim() !== ''
  return (
    <div className="@container p-4">
      <div className="mx-auto max-w-6xl space-y-4">
        <EnTetePage icone={Headset} titre={t('pages.support.title_contact')} />
        <div className="grid items-start gap-4 @3xl:grid-cols-[2fr_3fr]">
          <Regles />
          <div className="grid gap-4">
            <Card>
              <CardHeader>
                <CardTitle>{t('pages.support.before_contact')}</CardTitle>
                <CardDescription>{t('pages.support.form_desc')}</CardDescription>
              </CardHeader>
              <CardContent>
                <form
                  className="space-y-4"
                  onSubmit={(event) => {
                    // Otherwise the browser would submit the form by itself and load the page
                    // anew.
                    event.preventDefault()
                    // The same condition disables the button; testing it again keeps an incomplete
                    // entry from leaving by any other way of submitting.
                    if (complet) onEnvoyer(saisie)
                  }}
                >
                  <Champ id={`${id}-raison`} nom={t('pages.support.reason_label')} obligatoire>
                    <Select
                      id={`${id}-raison`}
                      value={reason}
                      onChange={({ target }) => onSaisie({ reason: target.value })}
                    >
                      <SelectItem value="">{t('pages.support.select_reason')}</SelectItem>
                      {SUPPORT_REASONS.map((raison) => (
                        <SelectItem key={raison} value={raison}>
                          {t(`pages.support.reasons.${raison}`)}
                        </SelectItem>
                      ))}
                    </Select>
                  </Champ>
                  <Champ id={`${id}-nom`} nom={t('pages.support.display_name_label')}>
                    <Input
                      id={`${id}-nom`}
                      value={displayName}
                      maxLength={LONGUEUR_NOM}
                      placeholder={nomConducteur || t('pages.support.display_name_placeholder')}
                      onChange={({ target }) => onSaisie({ displayName: target.value })}
                    />
                    <p className="text-muted-foreground text-xs">{t('pages.support.display_name_hint')}</p>
                  </Champ>
                  <Champ id={`${id}-description`} nom={t('pages.support.problem_desc_label')} obligatoire>
                    <Textarea
                      id={`${id}-description`}
                      value={problemDescription}
                      maxLength={LONGUEUR_DESCRIPTION}
                      placeholder={t('pages.support.problem_desc_placeholder')}
                      className="min-h-36"
                      onChange={({ target }) => onSaisie({ problemDescription: target.value })}
                    />
                    <p className="text-right text-muted-foreground text-xs">
                      {t('pages.support.problem_desc_char_count', { count: problemDescription.length })}
                    </p>
                  </Champ>
                  <Button type="submit" variant="brand" className="w-full" disabled={!complet}>
                    {t('pages.support.start_conversation')}
                  </Button>
                </form>
              </CardContent>
            </Card>
            <ContactTelephone />
          </div>
        </div>
      </div>
    </div>
  )
}

interface ChampProps {
  /**
   * Must equal the id of the control among the children: the label refers to it, and a click on
   * the label then reaches the control.
   */
  id: string
  nom: string
  /**
   * Adds the asterisk and nothing more; what is really required is decided by the form's own test.
   * A field that becomes compulsory needs both changes.
   */
  obligatoire?: boolean
  children: ReactNode
}

/**
 * Places the label above whatever it is given, so that a hint or a counter can follow the control
 * within the same field.
 */
function Champ({ id, nom, obligatoire = false, children }: ChampProps) {
  return (
    <div className="space-y-2">
      <Label htmlFor={id}>
        {nom}
        {obligatoire && <span className="text-error"> *</span>}
      </Label>
      {children}
    </div>
  )
}

/** The support on the driver's phone. */
function ContactTelephone() {
  // Offers two ways to the same support: a link for this computer and a picture to scan with a
  // telephone. The link comes from the shared addresses and the picture from the build, so a new
  // contact needs both renewed.
  const { t } = useTranslation()
  return (
    <div className="flex flex-wrap items-center justify-center gap-4">
      <Button variant="outline" asChild>
        <ExternalLink href={LIENS.contactSupport}>
          <MessageCircle aria-hidden="true" />
          {t('pages.support.whatsapp')}
        </ExternalLink>
      </Button>
      <img
        src={QR_CONTACT_SUPPORT}
        alt={t('pages.support.whatsapp_qr')}
        width={164}
        height={164}
        className="rounded-lg"
      />
    </div>
  )
}

/**
 * The names helpLink and shopLink below must match the tags in the translations, because Trans
 * puts each component where its tag stands. The shop's address depends on the language, hence the
 * need for i18n here.
 */
function Regles() {
  const { t, i18n } = useTranslation()
  // One style for both links in the text, with the focus ring that keeps them visible to keyboard
  // users.
  const lien = cn('cursor-pointer rounded text-primary underline underline-offset-2', anneauFocus)
  return (
    <section className="space-y-3">
      <div>
        <h2 className="font-semibold text-base">{t('pages.support.rules.section_title')}</h2>
        <p className="mt-1 text-muted-foreground">{t('pages.support.rules.section_subtitle')}</p>
      </div>
      <Accordion>
        <Regle Icone={Usb} titre={t('pages.support.rules.reader_title')}>
          <Trans
            i18nKey="pages.support.rules.reader_desc"
            components={{
              helpLink: <Lien to="/aide" className={lien} />,
              shopLink: <ExternalLink href={urlSiteVelmora(i18n.language, '/boutique')} className={lien} />,
            }}
          />
        </Regle>
        <Regle Icone={HeartHandshake} titre={t('pages.support.rules.politeness_title')}>
          {t('pages.support.rules.politeness_desc')}
        </Regle>
        <Regle Icone={TimerOff} titre={t('pages.support.rules.auto_close_title')}>
          {t('pages.support.rules.auto_close_desc')}
        </Regle>
      </Accordion>
    </section>
  )
}

interface RegleProps {
  /**
   * Written with a capital because JSX takes a lower-case name for an HTML element, not for a
   * component.
   */
  Icone: LucideIcon
  titre: string
  /**
   * Placed inside a paragraph, so only text and inline elements such as links belong here; a block
   * element would make invalid HTML.
   */
  children: ReactNode
}

/**
 * The title also serves as the value that identifies the item in the accordion, so two rules must
 * not bear the same one. Being translated, that value changes with the language.
 */
function Regle({ Icone, titre, children }: RegleProps) {
  return (
    <AccordionItem value={titre}>
      <Card className="p-1">
        <AccordionTrigger>
          <Icone aria-hidden="true" className="size-4.5 shrink-0 text-primary" />
          {titre}
        </AccordionTrigger>
        <AccordionContent>
          <p className="px-3 pt-1 pb-3 text-muted-foreground leading-relaxed">{children}</p>
        </AccordionContent>
      </Card>
    </AccordionItem>
  )
}
