import { ast, defineRule, registerDiagnostic } from '@biomejs/runtime/plugin'

/** The house from roof to cellar, a storey a line: a folder imports only from storeys below its own. */
const HOUSE = {
  renderer: `
    app
    home activities infractions map help
    exports repair
    card timeline pay statistics sync support updates
    settings analysis duties
    period server
    store dialogs
    controls texts`,
  main: `
    system updates repair assistance
    window reader
    archive server
    files
    bridge
    desktop texts`,
}

/** What the house does not name, such as `renderer/dev/`, where controls are tried out, may import from all. */
export const folderOrder = defineRule({
  query: ast('JS_MODULE_SOURCE', 'JS_IMPORT_CALL_EXPRESSION'),
  run(node, { filePath }) {
    const [, half, folder, deeper] = /.*\/(renderer|main)\/(\w+)\/(.*)/.exec(filePath) ?? []
    const [, ups, target] = /['"]((?:\.\.\/)+)(\w+)\//.exec(node.text) ?? []
    if (!half || !target) return
    // The path leaves the folder, but not its half of the program.
    if (ups.length / '../'.length !== deeper.split('/').length) return

    const storeys = HOUSE[half].split('\n').map((storey) => storey.trim().split(' '))
    const storeyOf = (name) => storeys.findIndex((storey) => storey.includes(name))
    if (storeyOf(folder) < 0 || storeyOf(target) > storeyOf(folder)) return
    registerDiagnostic(node, 'error', `${folder}/ stands below ${target}/, or beside it, and cannot import from it.`)
  },
})
