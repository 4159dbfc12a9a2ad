// Loads the real PGlite with Node's own `require`, because Jest can't run its dynamic imports.
const { createRequire } = process.getBuiltinModule('node:module')

module.exports = createRequire(__filename)('@electric-sql/pglite')
