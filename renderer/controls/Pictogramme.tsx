import type { ComponentProps } from 'react'

export interface PictogrammeProps extends ComponentProps<'svg'> {
  /** Pixels. */
  size?: number
}

/** Line art on a grid of 24 by 24, in the colour of the text beside it, which says the same. */
export const Pictogramme = ({ size = 20, ...props }: PictogrammeProps) => (
  <svg
    viewBox="0 0 24 24"
    width={size}
    height={size}
    fill="none"
    stroke="currentColor"
    strokeLinecap="round"
    strokeLinejoin="round"
    aria-hidden="true"
    {...props}
  />
)
