import 'leaflet/dist/leaflet.css'
import './carte.css'
import L from 'leaflet'
import { useEffect, useRef, useState } from 'react'
import { useTranslation } from 'react-i18next'
import { FONDS, LICENCE_FONDS } from '../../shared/adresses'
import { useParametres } from '../settings/ParametresContext'
import type { SessionTravail } from '../store/sessionsTravail'
import { ecrireEntier } from '../texts/ecrireEntier'
import { ecrireDateHeure } from './sessions'

/** A link without a target: the program hands it to the system's browser. */
const ATTRIBUTION = `Esri, HERE, Garmin, &copy; <a href="${LICENCE_FONDS}">OpenStreetMap</a> contributors`

/** France, before there is anything to show. */
const VUE_INITIALE = { centre: [46.6, 2.4], zoom: 5 } as const
const VERT = '#22c55e'
const ORANGE = '#f59e0b'
const ROUGE = '#ef4444'

interface Widget {
  carte: L.Map
  reperes: L.LayerGroup
}

/** Where a work period began and ended, and what lay between, on a map. */
export function CarteSession({ session }: { session: SessionTravail | undefined }) {
  const { t, i18n } = useTranslation()
  const { theme } = useParametres()
  const boite = useRef<HTMLDivElement>(null)
  const [widget, setWidget] = useState<Widget>()

  useEffect(() => {
    const { carte, reperes } = creerWidget(boite.current!)
    setWidget({ carte, reperes })
    // The widget follows the window, but not the sidebar that folds.
    const observateur = new ResizeObserver(() => carte.invalidateSize())
    observateur.observe(boite.current!)
    return () => {
      observateur.disconnect()
      carte.remove()
    }
  }, [])

  useEffect(() => {
    if (!widget) return
    const zoom = L.control.zoom({ zoomInTitle: t('a11y.zoomIn'), zoomOutTitle: t('a11y.zoomOut') }).addTo(widget.carte)
    return () => void zoom.remove()
  }, [widget, t])

  useEffect(() => {
    if (!widget) return
    const fond = L.tileLayer(theme === 'Dark' ? FONDS.sombre : FONDS.clair, { maxZoom: 16, attribution: ATTRIBUTION })
    fond.addTo(widget.carte).bringToBack()
    return () => void fond.remove()
  }, [widget, theme])

  useEffect(() => {
    if (!widget) return
    widget.reperes.clearLayers()
    if (!session) return
    const reperes = listerReperes(session, i18n.language, t)
    for (const repere of reperes) repere.addTo(widget.reperes)
    montrer(
      widget.carte,
      reperes.map((repere) => repere.getLatLng()),
    )
  }, [widget, session, i18n.language, t])

  // Isolated: the widget's buttons would lie above the dialogs of the program.
  return <div ref={boite} role="application" aria-label={t('pages.carte.title')} className="isolate size-full" />
}

function creerWidget(boite: HTMLElement): Widget {
  const mouvement = !matchMedia('(prefers-reduced-motion: reduce)').matches
  const carte = L.map(boite, {
    zoomControl: false,
    attributionControl: false,
    zoomAnimation: mouvement,
    fadeAnimation: mouvement,
    markerZoomAnimation: mouvement,
    inertia: mouvement,
  })
  carte.setView([...VUE_INITIALE.centre], VUE_INITIALE.zoom)
  L.control.attribution({ prefix: false }).addTo(carte)
  return { carte, reperes: L.layerGroup().addTo(carte) }
}

function montrer(carte: L.Map, points: L.LatLng[]) {
  const [premier] = points
  if (!premier) return
  const animate = carte.options.zoomAnimation
  carte.invalidateSize()
  if (points.length === 1) carte.setView(premier, 12, { animate })
  else carte.fitBounds(L.latLngBounds(points), { padding: [50, 50], maxZoom: 13, animate })
}

function listerReperes(session: SessionTravail, langue: string, t: (cle: string) => string): L.Marker[] {
  const { debut, fin, positions } = session
  const reperes = positions.map((position) =>
    creerRepere(
      position,
      pastille(couleurPrecision(position.precision), 12),
      `${ecrireDateHeure(position, langue)} · ${ecrireEntier(position.odometre, langue)} km`,
    ),
  )
  const lieux = [
    { lieu: debut, couleur: VERT, cle: 'pages.carte.session_start' },
    { lieu: fin === debut ? null : fin, couleur: ROUGE, cle: 'pages.carte.session_end' },
  ]
  for (const { lieu, couleur, cle } of lieux) {
    if (lieu?.latitude === undefined || lieu.longitude === undefined) continue
    const { latitude, longitude } = lieu
    const texte = `${t(cle)} — ${ecrireDateHeure(lieu, langue)}`
    reperes.push(creerRepere({ latitude, longitude }, pastille(couleur, 20, 3), texte))
  }
  return reperes
}

function creerRepere({ latitude, longitude }: Degres, icon: L.DivIcon, texte: string): L.Marker {
  // The widget reads a text as HTML, and these come from files.
  const bulle = document.createElement('span')
  bulle.textContent = texte
  const repere = L.marker([latitude, longitude], { icon }).bindTooltip(bulle)
  return repere.on('add', () => repere.getElement()?.setAttribute('aria-label', texte))
}

interface Degres {
  latitude: number
  longitude: number
}

/** A round marker with a white edge, all in pixels. */
export function pastille(couleur: string, taille: number, bordure = 2): L.DivIcon {
  const disque = document.createElement('div')
  Object.assign(disque.style, {
    width: `${taille}px`,
    height: `${taille}px`,
    borderRadius: '50%',
    background: couleur,
    border: `${bordure}px solid rgb(255 255 255 / 0.9)`,
    boxShadow: '0 1px 3px rgb(0 0 0 / 0.5)',
  })
  return L.divIcon({
    html: disque,
    className: '',
    iconSize: [taille, taille],
    iconAnchor: [taille / 2, taille / 2],
    tooltipAnchor: [taille / 2, 0],
  })
}

/** Good, fair or poor, as the vehicle judged its position. */
export function couleurPrecision(precision: number | undefined): string {
  if (precision === undefined || precision > 40) return ROUGE
  return precision > 15 ? ORANGE : VERT
}
