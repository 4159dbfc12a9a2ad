// Loaded into the sign-in emulator. It ends when its parent is gone, however that ended.
process.on('disconnect', () => process.exit())

// It lists and deletes accounts for whoever asks, pages of other sites too: nobody but its parent gets through.
const { IncomingMessage, Server } = require('node:http')
const { emit } = Server.prototype
Server.prototype.emit = function (event, request, ...others) {
  const isStranger =
    request instanceof IncomingMessage && request.headers['emulator-key'] !== process.env.EMULATOR_KEY
  if (!isStranger) return emit.call(this, event, request, ...others)
  request.socket.destroy()
  return true
}
