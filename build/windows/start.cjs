const { join } = require('node:path')
const { pathToFileURL } = require('node:url')

// The program starts its helpers with its own executable, and talks to them. Whoever else names a file gets the program.
const helper = process.send && process.argv[2]
void import(pathToFileURL(helper || join(__dirname, 'out', 'main', 'start.js')).href)
