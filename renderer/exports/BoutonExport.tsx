import { FileSpreadsheet, FileText, LoaderCircle } from 'lucide-react'
import { Button } from '../controls/Button'
import { useExportEnCours } from './useExports'

interface BoutonExportProps {
  /** Its name among the buttons of all pages. */
  bouton: string
  format: 'excel' | 'pdf'
  texte: string
  disabled?: boolean
  onClick: () => void
}

/** Starts an export. While one runs, all of them wait, and its own button shows a turning wheel. */
export function BoutonExport({ bouton, format, texte, disabled = false, onClick }: BoutonExportProps) {
  const enCours = useExportEnCours()
  const actif = enCours === bouton
  const Icone = actif ? LoaderCircle : format === 'excel' ? FileSpreadsheet : FileText
  return (
    <Button variant="outline" size="sm" aria-busy={actif} disabled={disabled || enCours !== null} onClick={onClick}>
      <Icone aria-hidden="true" className={actif ? 'animate-spin' : undefined} />
      {texte}
    </Button>
  )
}
