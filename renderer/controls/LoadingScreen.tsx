import { useTranslation } from 'react-i18next'
import { cn } from './classes'

interface LoadingScreenProps {
  fullScreen?: boolean
  /** Only used inline. */
  className?: string
}

export function LoadingScreen({ fullScreen = true, className = '' }: LoadingScreenProps) {
  const { t } = useTranslation()
  return (
    <div
      className={cn(
        'flex items-center justify-center',
        fullScreen ? 'min-h-screen bg-background text-foreground' : className,
      )}
    >
      {/* Drawn in light colours on black, which vanishes on a dark ground; turned round for a white one. */}
      <img
        src="./loading.gif"
        alt={t('common.loading')}
        className="size-24 object-contain mix-blend-screen light:mix-blend-multiply light:hue-rotate-180 light:invert"
      />
    </div>
  )
}
