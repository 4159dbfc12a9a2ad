const FRAME_MS = 16
const [UNDETERMINED, BEGAN, ACTIVE, END] = [0, 2, 4, 5]

/** Replaces `react-native-gesture-handler`. Sends the events of a finger that taps a view or drags across it. */
module.exports = ({ startTimer }, screen, emit) => {
  const handlers = new Map()

  return {
    module: {
      install: () => true,
      createGestureHandler: (name, tag) => void handlers.set(tag, { name }),
      attachGestureHandler: (tag, view) => void Object.assign(handlers.get(tag), { view }),
      dropGestureHandler: (tag) => void handlers.delete(tag),
    },
    slide(label, from, to) {
      const view = screen.find(label)
      const name = from === to ? 'TapGestureHandler' : 'PanGestureHandler'
      const [handlerTag] = [...handlers].find(([, one]) => one.view === view?.tag && one.name === name) ?? []
      if (!handlerTag) return false
      const steps = [
        [UNDETERMINED, BEGAN, from],
        [BEGAN, ACTIVE, from],
        [ACTIVE, ACTIVE, to],
        [ACTIVE, END, to],
      ]
      for (const [index, [oldState, state, position]] of steps.entries())
        startTimer(() => {
          const event = { handlerTag, state, x: position * view.box.width, y: 1, numberOfPointers: 1 }
          if (state === oldState) emit('onGestureHandlerEvent', event)
          else emit('onGestureHandlerStateChange', { ...event, oldState })
        }, index * FRAME_MS)
      return true
    },
  }
}
