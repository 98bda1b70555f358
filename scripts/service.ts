/** Plays the maker's service for a program started by hand: node scripts/run.mjs scripts/service.ts [PORT] */
import { demarrerService } from '../test/service/ServiceVelmora'

const [, , port = '5298'] = process.argv
const service = await demarrerService(Number(port))
console.log('Start Velmora with', ...Object.entries(service.env).map(([nom, valeur]) => `${nom}=${valeur}`))
service.surRequete = ({ demande, corps }) => console.log(demande, corps)
