import { FileBadge } from 'lucide-react'
import { useTranslation } from 'react-i18next'
import { Button } from '../controls/Button'
import { Card, CardContent, CardDescription, CardHeader, CardTitle } from '../controls/Card'
import type { EtatPage } from './etatPage'
import type { OperationsCarte } from './useOperationsCarte'

interface ArchiveSigneeProps {
  etat: EtatPage
  operations: OperationsCarte
}

/** Has the card sign its data into a file for the driver. */
export function ArchiveSignee({ etat, operations }: ArchiveSigneeProps) {
  const { t } = useTranslation()
  const avecCarte = etat.estConnecte && etat.cartePresente
  return (
    <Card>
      <CardHeader>
        <CardTitle>
          <FileBadge aria-hidden="true" />
          {t('pages.lecture_carte.config.generate_c1b_title')}
        </CardTitle>
        <CardDescription>{t('pages.lecture_carte.config.generate_c1b_scope')}</CardDescription>
      </CardHeader>
      <CardContent className="flex flex-wrap items-center gap-x-4 gap-y-2">
        <Button variant="brand" disabled={!avecCarte || etat.operation !== null} onClick={operations.telechargerCarte}>
          {t('pages.lecture_carte.config.generate_c1b_btn', { ext: operations.extensionAttendue })}
        </Button>
        {!avecCarte && (
          <p className="min-w-48 flex-1 text-muted-foreground text-xs">
            {t('pages.lecture_carte.config.generate_c1b_need_card')}
          </p>
        )}
      </CardContent>
    </Card>
  )
}
