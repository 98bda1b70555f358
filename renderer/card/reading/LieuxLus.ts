import { errorMessage } from '../../../shared/errorMessage'
import { FileIds } from '../../../shared/fichiersCarte'
import { enregistrerPlacesGnss, enregistrerPlacesSites, type SiteCarte } from '../../store/places'
import {
  lireNombreEnregistrementsGnss,
  lireNombrePlacesGen2,
  parserPlacesGnss,
  parserPlacesSites,
  tailleAttendueGnss,
  tailleAttendueSites,
} from '../decoders/places'
import type { HistoriqueGen2 } from './lectureGen2'
import { decrireManque, type SessionLecture } from './SessionLecture'

/** Places and positions: nothing that goes wrong with them stops the read. */
export class LieuxLus {
  private readonly lieux: SiteCarte[] = []

  constructor(private readonly session: SessionLecture) {}

  async lireGen1(nombre: number): Promise<void> {
    if (nombre === 0) return
    const { session } = this
    try {
      const lecture = await session.lireSiPresent(
        { tag: FileIds.PLACES, nom: 'EF_Places' },
        tailleAttendueSites(nombre, 1),
      )
      if (lecture) this.lieux.push(...parserPlacesSites(lecture.data, 1))
    } catch (erreur) {
      session.log('Warning', 'pages.lecture_carte.logs.sites_error', { error: errorMessage(erreur) })
    }
  }

  /** Call it while the second-generation application is selected. */
  async lireGen2(gen2: HistoriqueGen2 | null): Promise<void> {
    const { session } = this
    session.progression(97, 'pages.lecture_carte.progression.reading_gnss')
    if (!gen2) {
      session.log('Info', 'pages.lecture_carte.logs.gnss_absent')
      return
    }
    try {
      await this.lireLieuxGen2(lireNombrePlacesGen2(gen2.identification))
      await this.lirePositions(lireNombreEnregistrementsGnss(gen2.identification))
    } catch (erreur) {
      session.log('Warning', 'pages.lecture_carte.logs.gnss_error', { error: errorMessage(erreur) })
    }
  }

  private async lireLieuxGen2(nombre: number): Promise<void> {
    if (nombre === 0) return
    const lecture = await this.session.lireSiPresent(
      { tag: FileIds.PLACES, nom: 'EF_Places_Gen2', generation: 2 },
      tailleAttendueSites(nombre, 2),
    )
    if (lecture) this.lieux.push(...parserPlacesSites(lecture.data, 2))
  }

  private async lirePositions(nombre: number): Promise<void> {
    const { session } = this
    if (nombre === 0) {
      session.log('Info', 'pages.lecture_carte.logs.gnss_empty')
      return
    }
    const lecture = await session.lireSiPresent(
      { tag: FileIds.GNSS_PLACES, nom: 'EF_GNSS_Places', generation: 2 },
      tailleAttendueGnss(nombre),
    )
    if (!lecture) return
    if (!lecture.complete) session.log('Warning', 'pages.lecture_carte.logs.gnss_partial', decrireManque(lecture))
    const positions = parserPlacesGnss(lecture.data)
    if (positions.length === 0) {
      session.log('Info', 'pages.lecture_carte.logs.gnss_empty')
      return
    }
    const total = await enregistrerPlacesGnss(positions, session.conducteur.NumeroCarteConduite)
    session.log('Success', 'pages.lecture_carte.logs.gnss_found', { count: positions.length, total })
  }

  async enregistrer(): Promise<void> {
    const { session, lieux } = this
    if (lieux.length === 0) return
    try {
      const total = await enregistrerPlacesSites(lieux, session.conducteur.NumeroCarteConduite)
      const located = lieux.filter(({ latitude }) => latitude !== undefined).length
      session.log('Success', 'pages.lecture_carte.logs.sites_found', { count: lieux.length, located, total })
    } catch (erreur) {
      session.log('Warning', 'pages.lecture_carte.logs.sites_error', { error: errorMessage(erreur) })
    }
  }
}
