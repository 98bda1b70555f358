/** `npm start`: installs what is missing, builds what is out of date, opens the program. */
import { construireSiBesoin } from './construction.mjs'
import { arreter, installer } from './installation.mjs'
import { ouvrirProgramme } from './ouverture.mjs'

if (!process.env.DISPLAY) arreter('Velmora needs a graphical desktop: no display was found (DISPLAY is not set).')
installer()
construireSiBesoin()
ouvrirProgramme()
