import { useEffect, useLayoutEffect, useRef } from 'react'
import { useTranslation } from 'react-i18next'
import type { EtatMateriel } from '../etatPage'
import { FONDU, INSERTION, PERIODE, REVELATION, SCENE_F_H, SCENE_F_W, SCENE_H, SCENE_W } from './geometrie'
import { adoucir, type Couleur, degrade } from './pinceau'
import { dessinerFichier, dessinerLecture, type Instant } from './scene'

interface LecteurAnimationProps {
  etat: EtatMateriel
  /** "fichier" shows the card's data on their way into a file. */
  scene?: Scene
  extension?: string
  className?: string
}

type Scene = 'lecture' | 'fichier'

/** The card reader, as wide as its container. */
export function LecteurAnimation({ etat, scene = 'lecture', extension = 'C1B', className }: LecteurAnimationProps) {
  const { t, i18n } = useTranslation()
  const canvas = useRef<HTMLCanvasElement>(null)
  const majuscules = (cle: string) => t(cle).toLocaleUpperCase(i18n.language)
  const libelles = {
    conducteur: majuscules('common.titlebar.driver'),
    lecteur: majuscules('pages.lecture_carte.config.reader'),
  }

  // The loop draws what the last render said; only another state makes it begin anew.
  const montre = useRef({ etat, scene, extension, libelles })
  montre.current = { etat, scene, extension, libelles }
  const debut = useRef(0)
  // biome-ignore lint/correctness/useExhaustiveDependencies: the state restarts the clock, which does not read it
  useLayoutEffect(() => {
    debut.current = performance.now()
  }, [etat])

  useEffect(() => {
    const ctx = canvas.current?.getContext('2d')
    if (!ctx) return
    const mouvement = !matchMedia('(prefers-reduced-motion: reduce)').matches
    const theme = suivreTheme()
    let prochaine = requestAnimationFrame(dessiner)
    return () => {
      cancelAnimationFrame(prochaine)
      theme.arreter()
    }

    function dessiner() {
      const { scene, ...reste } = montre.current
      const ecoule = performance.now() - debut.current
      const avancement = (duree: number) => (mouvement ? adoucir(Math.min(1, ecoule / duree)) : 1)
      peindre(ctx!, scene, {
        ...reste,
        accent: reste.etat === 'echoue' ? theme.couleurs.echec : theme.couleurs.accent,
        u: mouvement ? (ecoule % PERIODE) / PERIODE : 0.35,
        entree: avancement(INSERTION),
        revelation: avancement(REVELATION),
        mouvement,
      })
      prochaine = requestAnimationFrame(dessiner)
    }
  }, [])

  return (
    <canvas
      ref={canvas}
      role="img"
      aria-label={t(LIBELLES[etat][scene], { ext: extension })}
      className={`block w-full ${className ?? ''}`}
    />
  )
}

const ADAPTATIONS = {
  lecture: { largeur: SCENE_W, hauteur: SCENE_H, dessiner: dessinerLecture },
  fichier: { largeur: SCENE_F_W, hauteur: SCENE_F_H, dessiner: dessinerFichier },
}

function peindre(ctx: CanvasRenderingContext2D, scene: Scene, instant: Instant): void {
  const { canvas } = ctx
  const { largeur, hauteur, dessiner } = ADAPTATIONS[scene]
  const densite = window.devicePixelRatio || 1
  const affichee = (canvas.clientWidth * hauteur) / largeur
  const [pixelsLargeur, pixelsHauteur] = [canvas.clientWidth, affichee].map((taille) => Math.round(taille * densite))
  // Giving a canvas its size again empties it and costs time.
  if (canvas.width !== pixelsLargeur) canvas.width = pixelsLargeur ?? 0
  if (canvas.height !== pixelsHauteur) canvas.height = pixelsHauteur ?? 0
  if (canvas.style.height !== `${affichee}px`) canvas.style.height = `${affichee}px`
  ctx.resetTransform()
  ctx.clearRect(0, 0, canvas.width, canvas.height)
  ctx.scale(canvas.width / largeur, canvas.height / hauteur)
  dessiner(ctx, instant)

  ctx.globalCompositeOperation = 'destination-out'
  ctx.fillStyle = degrade(ctx.createLinearGradient(0, hauteur - FONDU, 0, hauteur), [
    [0, 'transparent'],
    [1, '#000'],
  ])
  ctx.fillRect(0, hauteur - FONDU, largeur, FONDU)
  ctx.globalCompositeOperation = 'source-over'
}

/** The theme's colours, also after it has changed. */
function suivreTheme() {
  const racine = document.documentElement
  const lire = () => ({
    accent: variableTheme('--primary', [90, 125, 200]),
    echec: variableTheme('--destructive', [239, 121, 97]),
  })
  const theme = { couleurs: lire(), arreter: () => observateur.disconnect() }
  const observateur = new MutationObserver(() => {
    theme.couleurs = lire()
  })
  observateur.observe(racine, { attributes: true, attributeFilter: ['class', 'style', 'data-theme'] })
  return theme
}

function variableTheme(nom: string, siAbsente: Couleur): Couleur {
  const valeur = getComputedStyle(document.documentElement).getPropertyValue(nom).trim()
  const [, rouge = '', vert = '', bleu = ''] = /^#(..)(..)(..)$/.exec(valeur) ?? []
  return bleu ? [parseInt(rouge, 16), parseInt(vert, 16), parseInt(bleu, 16)] : siAbsente
}

const memeLibelle = (cle: string) => ({ lecture: cle, fichier: cle })

const LIBELLES: Record<EtatMateriel, Record<Scene, string>> = {
  sansLecteur: memeLibelle('pages.lecture_carte.status.no_reader'),
  sansCarte: memeLibelle('pages.lecture_carte.status.no_card'),
  attente: memeLibelle('pages.lecture_carte.progression.card_detected'),
  connecte: memeLibelle('readerMessages.ready'),
  enCours: { lecture: 'readerMessages.reading', fichier: 'readerMessages.creating' },
  reussi: { lecture: 'pages.lecture_carte.progression.finished', fichier: 'readerMessages.fileReady' },
  echoue: { lecture: 'readerMessages.cardSilent', fichier: 'readerMessages.generationError' },
}
