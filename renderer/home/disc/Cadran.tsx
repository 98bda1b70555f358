/*
 * Draws traces of activity as arcs on a 24-hour dial, over a printed face built once when the
 * module loads. Arcs and face share one centre and one scale, a full turn for a day, but place
 * their minutes differently: the arcs by dashing and rotating whole circles, the face through
 * `point`. Colours follow the user's settings, widths come from `TYPES`.
 */
import { useTranslation } from 'react-i18next'
import { deuxChiffres, heuresMinutes } from '../../../shared/deuxChiffres'
import { MINUTES_JOUR } from '../../../shared/fuseaux'
import { useParametres } from '../../settings/ParametresContext'
import { ecrireDate, minuitDuJour } from '../../texts/dates'
import { couleurTrace, TYPES } from './apparence'
import type { TraceDisque } from './traces'

interface CadranProps {
  titre: string
  texteCentre: string
  traces: readonly TraceDisque[]
  /** What the dial shows, for those who do not see it. */
  libelle: string
  /** Whether tooltips name the day. */
  avecDates?: boolean
}

/** Twenty-four hours in a round, midnight at the top, like the paper disc of a tachograph. */
export function Cadran({ titre, texteCentre, traces, libelle, avecDates }: CadranProps) {
  const { t, i18n } = useTranslation()
  const { couleurs, theme } = useParametres()

  // Text of an arc's tooltip: the activity, the day if asked for, and its hours. A trace from 480
  // lasting 60 runs from 08:00 to 09:00. Without `avecDates` the date is false and is filtered
  // out, leaving no stray separator.
  function decrire({ jour, debut, duree, type }: TraceDisque): string {
    const date = avecDates && ecrireDate(minuitDuJour(jour), i18n.language, { dateStyle: 'long' })
    const heures = `${heuresMinutes(debut)} – ${heuresMinutes(debut + duree)}`
    return [t(TYPES[type].libelle), date, heures].filter(Boolean).join(' · ')
  }

  // `pathLength` makes one unit of the circle one minute, so a dash of `duree` and a gap for the
  // rest draw a single arc. SVG circles start at three o'clock; the -90 brings midnight to the
  // top, and dividing by 4 turns minutes into degrees. A start at 480 gives 30 degrees, which is
  // 08:00 on this dial. Later traces are painted over earlier ones.
  return (
    <svg viewBox="0 0 300 300" role="img" aria-label={libelle} className="mx-auto w-full max-w-[330px] select-none">
      {FOND}
      {traces.map((trace, i) => (
        <circle
          key={i}
          cx={CENTRE}
          cy={CENTRE}
          r={94}
          fill="none"
          stroke={couleurTrace(trace.type, couleurs, theme)}
          strokeWidth={TYPES[trace.type].epaisseur}
          pathLength={MINUTES_JOUR}
          strokeDasharray={`${trace.duree} ${MINUTES_JOUR - trace.duree}`}
          transform={`rotate(${trace.debut / 4 - 90} ${CENTRE} ${CENTRE})`}
        >
          <title>{decrire(trace)}</title>
        </circle>
      ))}
      <circle cx={CENTRE} cy={CENTRE} r={66} className="fill-background stroke-border" />
      <text x={CENTRE} y={146} textAnchor="middle" fontSize={12} fontWeight={600} className="fill-foreground">
        {titre}
      </text>
      <text x={CENTRE} y={165} textAnchor="middle" fontSize={10} className="fill-muted-foreground">
        {texteCentre}
      </text>
    </svg>
  )
}

/**
 * The middle of the 300 by 300 view box. `FOND` is built while the module loads, so this constant,
 * `arrondir` and `QUARTS` must stay above it.
 */
const CENTRE = 150

/** Where a minute of the day lies on a circle around the centre. */
function point(minute: number, rayon: number) {
  // Sine for x and minus cosine for y make minute 0 the top and run clockwise, as y grows
  // downwards in SVG. Minute 360 at radius 119 gives x 269, y 150.
  const angle = (minute / MINUTES_JOUR) * 2 * Math.PI
  return { x: arrondir(CENTRE + rayon * Math.sin(angle)), y: arrondir(CENTRE - rayon * Math.cos(angle)) }
}

const arrondir = (nombre: number) => Math.round(nombre * 1000) / 1000

/**
 * One mark for each quarter of an hour: index 5 is minute 75, a short mark; index 8 is minute 120,
 * a full hour with a figure.
 */
const QUARTS = Array.from({ length: 96 }, (_, i) => ({ minute: i * 15, heure: i % 4 === 0 }))

/** The printed face, drawn once for all dials. */
const FOND = (
  <>
    <circle cx={CENTRE} cy={CENTRE} r={145} className="fill-muted stroke-border" />
    {[79, 94, 109, 119].map((rayon) => (
      <circle
        key={rayon}
        cx={CENTRE}
        cy={CENTRE}
        r={rayon}
        fill="none"
        strokeOpacity={0.25}
        className="stroke-muted-foreground"
      />
    ))}
    {QUARTS.map(({ minute, heure }) => {
      // Hour marks run from radius 119 to 142, the others from 136. The hour figures sit at 128,
      // on top of their marks, so they come after them and have an outline in the face's colour.
      const { x: x1, y: y1 } = point(minute, heure ? 119 : 136)
      const { x: x2, y: y2 } = point(minute, 142)
      const opacite = heure ? 0.9 : 0.65
      return <line key={minute} {...{ x1, y1, x2, y2 }} strokeOpacity={opacite} className="stroke-muted-foreground" />
    })}
    {QUARTS.filter(({ heure }) => heure).map(({ minute }) => (
      <text
        key={minute}
        {...point(minute, 128)}
        textAnchor="middle"
        dominantBaseline="central"
        fontSize={10}
        fontWeight={600}
        strokeWidth={3}
        paintOrder="stroke"
        className="fill-foreground stroke-muted"
      >
        {deuxChiffres(minute / 60)}
      </text>
    ))}
  </>
)
