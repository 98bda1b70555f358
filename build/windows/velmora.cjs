// What velmora.exe carries inside. Only a script in a file can load the program, whose files are modules.
const { createRequire } = require('node:module')
const { dirname, join } = require('node:path')

createRequire(process.execPath)(join(dirname(process.execPath), 'resources', 'app', 'start.cjs'))
