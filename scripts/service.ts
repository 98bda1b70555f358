/**
 * Plays the maker's service and web site for a program started by hand; the site serves what `npm run package` wrote:
 * node scripts/run.mjs scripts/service.ts [PORT [slow|cut|changed]]
 *
 * A typed line is an answer of the support; /close closes the conversation, /delete deletes it.
 */
import { createInterface } from 'node:readline'
import { demarrerService } from '../test/service/ServiceVelmora'
import { demarrerSite, type HumeurSite } from '../test/service/SiteVelmora'

/** What happens to the site's large files. */
const HUMEURS: Record<string, HumeurSite | undefined> = {
  slow: { octetsParSeconde: 1_000_000 },
  cut: { coupeApres: 5_000_000 },
  changed: { change: true },
}

const [, , port = '5298', humeur = ''] = process.argv
const service = await demarrerService(Number(port))
const site = await demarrerSite('out/site', Number(port) + 1)
site.humeur = HUMEURS[humeur] ?? {}
const env = { ...service.env, ...site.env }
console.log('Start Velmora with', ...Object.entries(env).map(([nom, valeur]) => `${nom}=${valeur}`))
service.surRequete = ({ demande, corps }) => {
  // The chat asks for news every three seconds.
  if (!demande.startsWith('GET /api/support/')) console.log(demande, corps)
}

const { support } = service
createInterface({ input: process.stdin }).on('line', (ligne) => {
  if (!ligne.trim()) return
  if (!support.conversation) console.log('Nobody has written to the support yet.')
  else if (ligne === '/close') support.changerStatut('closed')
  else if (ligne === '/delete') support.supprimer()
  else support.ecrire(ligne)
})
