import { CircleAlert, CircleCheck } from 'lucide-react'
import { type ReactNode, useEffect, useId, useRef, useState } from 'react'
import { useTranslation } from 'react-i18next'
import { errorMessage } from '../../../shared/errorMessage'
import { Button } from '../../controls/Button'
import { Card } from '../../controls/Card'
import { cn } from '../../controls/classes'
import { useModalAccessibility } from '../../dialogs/modalLayer'
import { checkMigrationStatus, type MigrationResult, markMigrationComplete, migrateFromWindowsApp } from './migration'

type Etat =
  | { etape: 'verification' }
  | { etape: 'rien' }
  | { etape: 'question' }
  | { etape: 'copie' }
  | { etape: 'resultat'; resultat: MigrationResult }

const DELAI_SUITE_MS = 2000

/** Offers the data of the earlier Windows application, before anything else. */
export function MigrationDialog({ onComplete }: { onComplete: () => void }) {
  const { t } = useTranslation()
  const [etat, setEtat] = useState<Etat>({ etape: 'verification' })

  useEffect(() => {
    checkMigrationStatus()
      .then(({ needsMigration }) => setEtat({ etape: needsMigration ? 'question' : 'rien' }))
      .catch((erreur) => {
        console.error('Erreur lors de la vérification de la migration:', erreur)
        setEtat({ etape: 'rien' })
      })
  }, [])

  async function passer() {
    await markMigrationComplete()
    onComplete()
  }

  async function migrer() {
    setEtat({ etape: 'copie' })
    const resultat = await migrateFromWindowsApp().catch((erreur) => ({
      success: false,
      filesCopied: 0,
      errors: [`Erreur lors de la migration: ${errorMessage(erreur)}`],
      migratedItems: [],
    }))
    setEtat({ etape: 'resultat', resultat })
    if (!resultat.success || resultat.filesCopied === 0) return
    // What is missing is offered again at the next start.
    if (resultat.errors.length === 0) await markMigrationComplete()
    setTimeout(onComplete, DELAI_SUITE_MS)
  }

  switch (etat.etape) {
    case 'rien':
      return null
    case 'verification':
      return (
        <Fenetre titre={t('desktop.migration.check')}>
          <p className="text-muted-foreground">{t('desktop.migration.search')}</p>
        </Fenetre>
      )
    case 'question':
    case 'copie': {
      const enCours = etat.etape === 'copie'
      return (
        <Fenetre titre={t('desktop.migration.title')}>
          <p>{t('desktop.migration.question')}</p>
          <p className="text-muted-foreground">{t('desktop.migration.details')}</p>
          <div className="flex flex-wrap justify-end gap-2">
            <Button variant="outline" disabled={enCours} onClick={passer}>
              {t('desktop.migration.skip')}
            </Button>
            <Button disabled={enCours} onClick={migrer}>
              {t(`desktop.migration.${enCours ? 'progress' : 'copy'}`)}
            </Button>
          </div>
        </Fenetre>
      )
    }
    case 'resultat':
      return (
        <Fenetre titre={t('desktop.migration.title')}>
          <Resultat {...etat.resultat} />
          {etat.resultat.filesCopied > 0 ? (
            <p className="text-center text-muted-foreground">{t('desktop.migration.redirect')}</p>
          ) : (
            <Button variant="outline" className="self-end" onClick={passer}>
              {t('desktop.migration.skip')}
            </Button>
          )}
        </Fenetre>
      )
    default:
      return etat satisfies never
  }
}

function Fenetre({ titre, children }: { titre: string; children: ReactNode }) {
  const idTitre = useId()
  const couche = useRef<HTMLDivElement>(null)
  const carte = useRef<HTMLElement>(null)
  // Escape decides nothing here: the driver chooses.
  useModalAccessibility({ open: true, layerRef: couche, contentRef: carte, onClose: () => {} })
  return (
    <div
      ref={couche}
      className="fixed inset-0 z-50 flex items-center justify-center bg-black/60 p-4 backdrop-blur-sm light:bg-black/40"
    >
      <Card
        ref={carte}
        role="dialog"
        aria-modal="true"
        aria-labelledby={idTitre}
        tabIndex={-1}
        className="flex max-h-full w-full max-w-lg flex-col gap-4 bg-popover p-6 shadow-2xl outline-none"
      >
        <h2 id={idTitre} className="font-title text-xl">
          {titre}
        </h2>
        {children}
      </Card>
    </div>
  )
}

const ELEMENTS_MONTRES = 10

function Resultat({ success, filesCopied, errors, migratedItems }: MigrationResult) {
  const { t } = useTranslation()
  const nombre = t('desktop.migration.count', { count: filesCopied })
  if (!success || (errors.length > 0 && filesCopied > 0)) {
    return (
      <Panneau echec titre={t('desktop.migration.errors')}>
        <ul className="list-disc space-y-1 pl-5">
          {errors.map((erreur, i) => (
            <li key={i}>{erreur}</li>
          ))}
        </ul>
        {filesCopied > 0 && <p>{nombre}</p>}
      </Panneau>
    )
  }
  const autres = migratedItems.length - ELEMENTS_MONTRES
  return (
    <Panneau titre={t('desktop.migration.success')}>
      <p>{nombre}</p>
      {migratedItems.length > 0 && (
        <>
          <p className="font-medium">{t('desktop.migration.files')}</p>
          <ul className="space-y-0.5 text-muted-foreground text-xs">
            {migratedItems.slice(0, ELEMENTS_MONTRES).map((element) => (
              <li key={element}>{element}</li>
            ))}
            {autres > 0 && <li>{t('desktop.migration.more', { count: autres })}</li>}
          </ul>
        </>
      )}
    </Panneau>
  )
}

function Panneau({ echec = false, titre, children }: { echec?: boolean; titre: string; children: ReactNode }) {
  const Icone = echec ? CircleAlert : CircleCheck
  return (
    <section
      role={echec ? 'alert' : 'status'}
      className={cn(
        'min-h-0 space-y-2 overflow-y-auto rounded-lg border p-4 [overflow-wrap:anywhere]',
        echec ? 'border-error/40 bg-error/10' : 'border-success/40 bg-success/10',
      )}
    >
      <h3 className={cn('flex items-center gap-2 font-semibold', echec ? 'text-error' : 'text-success')}>
        <Icone className="size-5" aria-hidden="true" />
        {titre}
      </h3>
      {children}
    </section>
  )
}
