import type { ComponentProps } from 'react'
import { anneauFocus, cn } from './classes'

interface SliderProps extends Omit<ComponentProps<'input'>, 'value' | 'onChange' | 'type'> {
  /** The position is the first number. */
  value?: readonly number[]
  onValueChange?: (value: number[]) => void
  min?: number
}

export function Slider({ value = [0], onValueChange, min = 0, className, ...props }: SliderProps) {
  return (
    <input
      type="range"
      min={min}
      value={value[0] ?? min}
      onChange={(event) => onValueChange?.([event.target.valueAsNumber])}
      className={cn(
        'h-1.5 cursor-pointer appearance-none rounded-full bg-secondary',
        '[&::-webkit-slider-thumb]:size-4 [&::-webkit-slider-thumb]:appearance-none',
        '[&::-webkit-slider-thumb]:rounded-full [&::-webkit-slider-thumb]:bg-primary',
        anneauFocus,
        className,
      )}
      {...props}
    />
  )
}
