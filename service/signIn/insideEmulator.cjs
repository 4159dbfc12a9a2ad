// Node runs this file in the sign-in emulator's process, before the emulator's own code.

// Exit when the service exits, even if the service was killed.
process.on('disconnect', () => process.exit())

// The emulator lists and deletes accounts for any caller, even for a page of another site that finds its port. So drop
// every request without the service's key.
const { IncomingMessage, Server } = require('node:http')
const { emit } = Server.prototype
Server.prototype.emit = function (event, request, ...rest) {
  const isAllowed =
    !(request instanceof IncomingMessage) || request.headers['emulator-key'] === process.env.EMULATOR_KEY
  if (isAllowed) return emit.call(this, event, request, ...rest)
  request.socket.destroy()
  return true
}
