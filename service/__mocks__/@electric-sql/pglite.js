// The real PGlite, loaded by Node itself: it imports parts of itself in a way that Jest's own loader refuses.
const { createRequire } = process.getBuiltinModule('node:module')

module.exports = createRequire(__filename)('@electric-sql/pglite')
