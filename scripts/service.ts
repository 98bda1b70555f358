/**
 * Plays the maker's service for a program started by hand: node scripts/run.mjs scripts/service.ts [PORT]
 *
 * A typed line is an answer of the support; /close closes the conversation, /delete deletes it.
 */
import { createInterface } from 'node:readline'
import { demarrerService } from '../test/service/ServiceVelmora'

const [, , port = '5298'] = process.argv
const service = await demarrerService(Number(port))
console.log('Start Velmora with', ...Object.entries(service.env).map(([nom, valeur]) => `${nom}=${valeur}`))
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
