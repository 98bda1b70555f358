import type { fr } from './fr'

interface Question {
  readonly q: string
  readonly a: string
}

/**
 * A catalogue with every key of the French one: a missing key does not compile.
 *
 * `Formes` are the plural forms that the language has beside French `_one` and `_other`.
 */
export type Traduction<Formes extends string = never, Source = typeof fr> = {
  readonly [Cle in keyof Source]: Source[Cle] extends string
    ? string
    : Source[Cle] extends readonly unknown[]
      ? readonly Question[]
      : Traduction<Formes, Source[Cle]>
} & { readonly [Cle in keyof Source as Cle extends `${infer Base}_other` ? `${Base}_${Formes}` : never]: string }
