/** In ms, between two signs of a finger. */
const PACE = 16
const [UNKNOWN, BEGAN, ACTIVE, END] = [0, 2, 4, 5]

/** What gesture handlers tell of a finger that touches their view. */
module.exports = ({ startTimer }, screen, emit) => {
  const handlers = new Map()

  return {
    answers: {
      install: () => true,
      createGestureHandler: (name, tag) => void handlers.set(tag, { name }),
      attachGestureHandler: (tag, view) => void Object.assign(handlers.get(tag), { view }),
      dropGestureHandler: (tag) => void handlers.delete(tag),
    },
    /** From one part of a view's width to another, or a tap; false when there is no such view. */
    slide(label, from, to) {
      const view = screen.find(label)
      const name = from === to ? 'TapGestureHandler' : 'PanGestureHandler'
      const [handlerTag] = [...handlers].find(([, one]) => one.view === view?.tag && one.name === name) ?? []
      if (!handlerTag) return false
      const steps = [
        [UNKNOWN, BEGAN, from],
        [BEGAN, ACTIVE, from],
        [ACTIVE, ACTIVE, to],
        [ACTIVE, END, to],
      ]
      for (const [index, [oldState, state, part]] of steps.entries())
        startTimer(() => {
          const event = { handlerTag, state, x: part * view.box.width, y: 1, numberOfPointers: 1 }
          if (state === oldState) emit('onGestureHandlerEvent', event)
          else emit('onGestureHandlerStateChange', { ...event, oldState })
        }, index * PACE)
      return true
    },
  }
}
