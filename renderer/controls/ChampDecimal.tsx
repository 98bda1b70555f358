import { type ComponentProps, useState } from 'react'
import { useTranslation } from 'react-i18next'
import { Input } from './Input'

interface ChampDecimalProps extends Omit<ComponentProps<'input'>, 'value' | 'onChange' | 'type'> {
  /** Nothing and 0 show as an empty field. */
  valeur: number | null | undefined
  /** Gets finite numbers only: 0 for what is none. */
  onChange: (valeur: number) => void
}

/**
 * A decimal number with a comma or a point, as the driver types it. Chromium's own number field takes only the one that
 * the system's language uses, and makes 1250 of the other one.
 */
export function ChampDecimal({ valeur, onChange, ...props }: ChampDecimalProps) {
  const { i18n } = useTranslation()
  const ecrire = () =>
    valeur ? valeur.toLocaleString(i18n.language, { useGrouping: false, maximumFractionDigits: 10 }) : ''
  const [{ texte, lu }, setSaisie] = useState(() => ({ texte: ecrire(), lu: valeur || 0 }))
  // What is typed stays as it is, "0," included, until the value becomes another one by itself. The text says nothing of
  // that: it has fewer decimals than a rate that was divided in a spreadsheet.
  if (lu !== (valeur || 0)) setSaisie({ texte: ecrire(), lu: valeur || 0 })
  return (
    <Input
      inputMode="decimal"
      autoComplete="off"
      aria-invalid={texte.trim() !== '' && lireDecimal(texte) === null}
      {...props}
      value={texte}
      onChange={({ target }) => {
        const nombre = lireDecimal(target.value) ?? 0
        setSaisie({ texte: target.value, lu: nombre })
        onChange(nombre)
      }}
    />
  )
}

/** Null for what is no number. Blanks may group the digits, and an amount may tell its euros, hours their "h": "7h30". */
export function lireDecimal(texte: string): number | null {
  const nombre = texte.replace(/\s/g, '').replace(/[€h]$/i, '').replace(',', '.')
  const [, heures, minutes] = /^(\d+)h([0-5]\d)$/i.exec(nombre) ?? []
  if (minutes) return Number(heures) + Number(minutes) / 60
  return /^-?(\d+\.?\d*|\.\d+)$/.test(nombre) && Number.isFinite(Number(nombre)) ? Number(nombre) : null
}

/** Whether a field of a form holds no number; the driver then finds himself in it. What he typed would be saved as 0. */
export function montrerChampInvalide(formulaire: ParentNode): boolean {
  const champ = formulaire.querySelector<HTMLElement>('input[aria-invalid="true"]')
  champ?.focus()
  return champ !== null
}
