import { type ReactNode, useEffect, useRef } from 'react'
import { useTranslation } from 'react-i18next'
import { Button } from '../../controls/Button'
import { Card, CardContent, CardHeader, CardTitle } from '../../controls/Card'
import { Alerte } from '../Alerte'

export interface EditeurProps {
  /** A save is running. */
  occupe: boolean
  erreur: string
  onErreur: (erreur: string) => void
  onAnnuler: () => void
}

interface FormulaireFraisProps extends Omit<EditeurProps, 'onErreur'> {
  nom: string
  titre: string
  enregistrer: string
  onEnregistrer: () => void
  children: ReactNode
}

/** What both editors of the expenses page have in common; it comes into view when it opens. */
export function FormulaireFrais(props: FormulaireFraisProps) {
  const { nom, titre, enregistrer, occupe, erreur, onEnregistrer, onAnnuler, children } = props
  const { t } = useTranslation()
  const formulaire = useRef<HTMLFormElement>(null)
  useEffect(() => {
    formulaire.current?.scrollIntoView?.({ block: 'nearest' })
    formulaire.current?.querySelector('input')?.focus({ preventScroll: true })
  }, [])
  return (
    <Card>
      <form
        ref={formulaire}
        data-editor
        aria-label={nom}
        className="scroll-my-4"
        onSubmit={(evenement) => {
          evenement.preventDefault()
          onEnregistrer()
        }}
      >
        <CardHeader>
          <CardTitle>{titre}</CardTitle>
        </CardHeader>
        <CardContent>
          <fieldset disabled={occupe} className="min-w-0 space-y-4">
            {children}
            <Alerte texte={erreur} />
            <div className="flex justify-end gap-2">
              <Button variant="outline" onClick={onAnnuler}>
                {t('common.cancel')}
              </Button>
              <Button type="submit" data-bouton="enregistrer">
                {enregistrer}
              </Button>
            </div>
          </fieldset>
        </CardContent>
      </form>
    </Card>
  )
}
