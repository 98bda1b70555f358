/** Wants to be the only process on a folder, says whether it is, and stays: node scripts/run.mjs test/instance.ts FOLDER */
import { takeInstanceLock } from '../main/desktop/linux/singleInstance'

const verrou = await takeInstanceLock(process.argv[2]!, () => {})
console.log(verrou ? 'only' : 'second')
setInterval(() => {}, 1000)
