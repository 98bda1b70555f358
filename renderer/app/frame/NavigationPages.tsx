import { useTranslation } from 'react-i18next'
import { useLocation } from 'react-router'
import { anneauFocus, cn } from '../../controls/classes'
import { type CheminPage, Lien } from '../../controls/Lien'
import { PAGES } from '../pages'
import { isActive } from './isActive'

const SECTIONS: readonly { titre: string; chemins: readonly CheminPage[] }[] = [
  { titre: 'common.navigation.sections.overview', chemins: ['/', '/activites', '/infractions'] },
  { titre: 'common.navigation.sections.tachograph', chemins: ['/lecture-carte', '/carte'] },
  { titre: 'common.navigation.sections.stats', chemins: ['/statistiques', '/frais', '/salaire'] },
]

export function NavigationPages({ repliee }: { repliee: boolean }) {
  const { t } = useTranslation()
  return (
    <nav
      aria-label={t('common.titlebar.menu')}
      className={cn(
        // As high as the window allows with an account at the foot: none is hidden, and none moves when it appears.
        '[--entree:clamp(1.75rem,(100vh-27.5rem)/11,2.25rem)]',
        'min-h-0 flex-1 overflow-y-auto px-3 pb-1 shorter:flex-[1_0_auto] shorter:overflow-visible',
        repliee && '[scrollbar-width:none]',
      )}
    >
      {SECTIONS.map(({ titre, chemins }, rang) => (
        <section key={titre} aria-label={t(titre)}>
          {repliee ? (
            rang > 0 && <hr className="mx-1 my-2" />
          ) : (
            <h2 className="flex h-[calc(var(--entree)-0.375rem)] items-end gap-2 pb-1 font-semibold text-[0.6875rem] text-muted-foreground tracking-wider">
              {rang > 0 && <span className="mb-2 h-px w-3 bg-border" />}
              {t(titre)}
              <span className="mb-2 h-px flex-1 bg-border" />
            </h2>
          )}
          <ul>
            {chemins.map((chemin) => (
              <li key={chemin}>
                <LienPage chemin={chemin} repliee={repliee} />
              </li>
            ))}
          </ul>
        </section>
      ))}
    </nav>
  )
}

function LienPage({ chemin, repliee }: { chemin: CheminPage; repliee: boolean }) {
  const { t } = useTranslation()
  const actif = isActive(chemin, useLocation().pathname)
  const { texte, Icone } = PAGES[chemin]
  const label = t(texte)
  return (
    <Lien
      to={chemin}
      title={repliee ? label : undefined}
      aria-label={label}
      aria-current={actif ? 'page' : undefined}
      className={cn(
        'relative flex h-(--entree) w-full cursor-pointer items-center gap-3 overflow-hidden rounded-lg border border-transparent px-3 text-muted-foreground',
        'transition-colors hover:bg-accent hover:text-foreground',
        actif &&
          'border-border bg-accent font-medium text-foreground before:absolute before:inset-y-0 before:left-0 before:w-0.75 before:bg-primary',
        repliee && 'justify-center px-0',
        anneauFocus,
        'focus-visible:ring-inset focus-visible:ring-offset-0',
      )}
    >
      <Icone size={18} className="shrink-0" />
      {!repliee && <span className="truncate">{label}</span>}
    </Lien>
  )
}
