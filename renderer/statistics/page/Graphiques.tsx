import { type ReactElement, type ReactNode, useId, useMemo } from 'react'
import { useTranslation } from 'react-i18next'
import {
  Bar,
  BarChart,
  CartesianGrid,
  Cell,
  Line,
  LineChart,
  Pie,
  PieChart,
  ResponsiveContainer,
  Tooltip,
  XAxis,
  YAxis,
} from 'recharts'
import { Card } from '../../controls/Card'
import { useParametres } from '../../settings/ParametresContext'
import { localeAffichage } from '../../texts'
import { ecrireDate } from '../../texts/dates'
import { dixieme } from '../nombres'
import type { StatistiquesAvancees } from '../statistiquesAvancees'

interface Point {
  nom: string
  valeur: number
  couleur?: string
}

/** The last year and the last week in kilometres, and how the driver's time is shared out. */
export function Graphiques({ statistiques }: { statistiques: StatistiquesAvancees }) {
  const { t, i18n } = useTranslation()
  const { couleurs } = useParametres()
  const langue = i18n.language
  const { distancesMensuelles, dernieresJournees, minutesConduite, minutesTravail, minutesDisponibilite } = statistiques
  const distance = t('pages.home.stats.distance')

  // The charts draw themselves anew for every new list.
  const mois = useMemo(
    () =>
      distancesMensuelles.map(({ ordreChronologique, distance }) => ({
        nom: ecrireDate(ordreChronologique, langue, { month: 'short', year: '2-digit' }),
        valeur: distance,
      })),
    [distancesMensuelles, langue],
  )
  const jours = useMemo(
    () =>
      dernieresJournees.map(({ date, distance }) => ({
        nom: ecrireDate(date, langue, { day: '2-digit', month: 'short' }),
        valeur: dixieme(distance),
      })),
    [dernieresJournees, langue],
  )
  const parts = useMemo(
    () =>
      [
        { nom: t('pages.home.stats.driving'), valeur: minutesConduite, couleur: couleurs.conduite },
        { nom: t('pages.home.stats.work'), valeur: minutesTravail, couleur: couleurs.autreTravail },
        { nom: t('pages.home.stats.availability'), valeur: minutesDisponibilite, couleur: couleurs.disponibilite },
      ].filter(({ valeur }) => valeur > 0),
    [minutesConduite, minutesTravail, minutesDisponibilite, couleurs, t],
  )

  const infobulle = (unite: string) => (
    <Tooltip
      formatter={(valeur) => `${Number(valeur).toLocaleString(localeAffichage(langue))} ${unite}`}
      cursor={{ fill: 'var(--muted)', stroke: 'var(--border)' }}
      contentStyle={{ background: 'var(--popover)', borderColor: 'var(--border)', borderRadius: 8 }}
      itemStyle={{ color: 'var(--foreground)' }}
      isAnimationActive={false}
    />
  )
  const axes = { tickLine: false, axisLine: false, tick: { fill: 'var(--muted-foreground)', fontSize: 11 } }
  return (
    <div className="grid gap-4 @3xl:grid-cols-3">
      <Graphique
        titre={t('pages.stats.monthly_distances')}
        vide={t('pages.stats.no_monthly_data')}
        points={mois}
        unite="km"
      >
        <BarChart data={mois} accessibilityLayer={false} margin={MARGES}>
          <CartesianGrid strokeDasharray="3 3" opacity={0.1} stroke="var(--foreground)" vertical={false} />
          <XAxis {...axes} dataKey="nom" angle={-20} textAnchor="end" height={60} tickMargin={10} />
          <YAxis {...axes} width={48} />
          {infobulle('km')}
          <Bar dataKey="valeur" name={distance} fill="var(--primary)" radius={[4, 4, 0, 0]} />
        </BarChart>
      </Graphique>
      <Graphique
        titre={t('pages.stats.activity_distribution')}
        vide={t('pages.stats.no_activity_data')}
        points={parts}
        unite="min"
        legende={
          <ul aria-hidden="true" className="flex flex-wrap justify-center gap-x-4 gap-y-1 text-xs tabular-nums">
            {parts.map(({ nom, valeur, couleur }) => (
              <li key={nom} className="flex items-center gap-1.5">
                <span className="size-2.5 rounded-full" style={{ background: couleur }} />
                {nom}: {Math.round(valeur / 60)}h
              </li>
            ))}
          </ul>
        }
      >
        <PieChart accessibilityLayer={false}>
          {infobulle('min')}
          <Pie data={parts} dataKey="valeur" nameKey="nom" outerRadius={80} stroke="var(--card)" rootTabIndex={-1}>
            {parts.map(({ nom, couleur }) => (
              <Cell key={nom} fill={couleur} />
            ))}
          </Pie>
        </PieChart>
      </Graphique>
      <Graphique
        titre={t('pages.stats.last_7_days_distances')}
        vide={t('pages.stats.no_recent_data')}
        points={jours}
        unite="km"
      >
        <LineChart data={jours} accessibilityLayer={false} margin={MARGES}>
          <CartesianGrid strokeDasharray="3 3" opacity={0.1} stroke="var(--foreground)" />
          <XAxis {...axes} dataKey="nom" tickMargin={10} padding={{ left: 16, right: 16 }} />
          <YAxis {...axes} width={48} />
          {infobulle('km')}
          <Line
            type="monotone"
            dataKey="valeur"
            name={distance}
            stroke="var(--primary)"
            strokeWidth={3}
            dot={{ r: 4, fill: 'var(--primary)' }}
            activeDot={{ r: 6 }}
          />
        </LineChart>
      </Graphique>
    </div>
  )
}

const MARGES = { top: 8, right: 8, bottom: 0, left: 0 }

interface GraphiqueProps {
  titre: string
  /** What stands in its place without any value. */
  vide: string
  points: readonly Point[]
  unite: string
  legende?: ReactNode
  children: ReactElement
}

/** A chart, with its values in a table for those who cannot see it. */
function Graphique({ titre, vide, points, unite, legende, children }: GraphiqueProps) {
  const { i18n } = useTranslation()
  const id = useId()
  return (
    // The hidden table stands in the card: against the document it would make the window scroll.
    <Card aria-labelledby={id} className="relative flex min-w-0 flex-col gap-4 p-5">
      <h2 id={id} className="font-semibold">
        {titre}
      </h2>
      {points.length === 0 ? (
        <p className="flex h-65 items-center justify-center text-center text-muted-foreground">{vide}</p>
      ) : (
        <>
          <div aria-hidden="true" className="mt-auto">
            <ResponsiveContainer width="100%" height={legende ? 230 : 260}>
              {children}
            </ResponsiveContainer>
          </div>
          {legende}
          <table className="sr-only">
            <tbody>
              {points.map(({ nom, valeur }) => (
                <tr key={nom}>
                  <th scope="row">{nom}</th>
                  <td>
                    {valeur.toLocaleString(localeAffichage(i18n.language))} {unite}
                  </td>
                </tr>
              ))}
            </tbody>
          </table>
        </>
      )}
    </Card>
  )
}
