// Loaded into a child process: it ends in good order when its parent is gone, however that ended.
process.on('disconnect', () => process.kill(process.pid, 'SIGINT'))
