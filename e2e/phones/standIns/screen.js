const createViewTree = require('./viewTree.js')

const isStackScreen = ({ name }) => /^RNS\w*Screen$/.test(name)

/** Finds views as a viewer or a screen reader would, and sends touches to them. */
module.exports = (phone) => {
  const { isIos, now, startTimer, window } = phone
  const tree = createViewTree(phone)
  const { nodes, emit } = tree
  const all = () => [...nodes.values()]

  const readText = ({ name, props, children }) =>
    name === 'RCTRawText' ? props.text : children.map(readText).join('')

  const isHiddenFromReader = ({ props }) =>
    isIos ? props.accessibilityElementsHidden : props.importantForAccessibility === 'no-hide-descendants'
  /** A view with `accessibilityViewIsModal` hides its siblings from screen readers. */
  const findAccessibleModal = (children) => children.findLast(({ props }) => props.accessibilityViewIsModal)

  function readLabels(node) {
    if (isHiddenFromReader(node)) return []
    const modal = findAccessibleModal(node.children)
    return [node.props.accessibilityLabel, ...(modal ? [modal] : node.children).flatMap(readLabels)]
  }

  /**
   * Lists the views of the screen in front. Views that the app hides from screen readers are usually covered by others,
   * so they are left out unless `withHidden` is set.
   */
  function listInFront({ withHidden = false } = {}) {
    const found = []
    function visit(node) {
      const { name, props, children } = node
      if ((isHiddenFromReader(node) && !withHidden) || props.display === 'none') return
      found.push(node)
      const screens = children.filter(isStackScreen)
      const modal = withHidden ? undefined : findAccessibleModal(children)
      if (screens.length > 0) {
        const inFront = /Stack/.test(name)
          ? screens.slice(-1)
          : screens.filter((screen) => screen.props.activityState !== 0)
        for (const child of children) if (!isStackScreen(child) || inFront.includes(child)) visit(child)
      } else for (const child of modal ? [modal] : children) visit(child)
    }
    const openModal = all().findLast(
      (node) => node.name.endsWith('ModalHostView') && node.props.visible && !tree.isRemoved(node),
    )
    const root = openModal ?? nodes.values().next().value
    if (root) visit(root)
    return found
  }

  /** Finds a view by its label or test id, or else by its text. Also finds views behind other screens. */
  const find = (label) =>
    all().findLast(({ props }) => [props.accessibilityLabel, props.testID].includes(label)) ??
    all().findLast((node) => node.name === 'RCTText' && readText(node) === label)

  function touch(node, ms) {
    const finger = { identifier: 0, target: node.tag, timestamp: now() }
    for (const name of ['pageX', 'pageY', 'locationX', 'locationY']) finger[name] = 1
    const event = { ...finger, changedTouches: [finger] }
    emit(node, 'topTouchStart', { ...event, touches: [finger], targetTouches: [finger] })
    startTimer(() => emit(node, 'topTouchEnd', { ...event, touches: [], targetTouches: [] }), ms)
  }

  const findVideoView = ({ __expo_shared_object_id__: id }) => all().find(({ props }) => props.player === id)

  return {
    ...tree,
    find,
    findVideoView,
    listInFront,
    rotate(isLandscape) {
      const sides = [window.width, window.height].sort((a, b) => a - b)
      ;[window.width, window.height] = isLandscape ? sides.reverse() : sides
    },
    readDimensions() {
      if (isIos) return { window: { ...window }, screen: { ...window } }
      const pixels = { ...window, densityDpi: window.scale * 160 }
      pixels.width *= window.scale
      pixels.height *= window.scale
      return { windowPhysicalPixels: pixels, screenPhysicalPixels: pixels }
    },
    hasView: (name) => all().some((node) => node.name.includes(name) && !tree.isRemoved(node)),
    isAccessible: (label) => readLabels(nodes.values().next().value).includes(label),
    getTexts: () =>
      all()
        .filter(({ name }) => name === 'RCTText')
        .map(readText),
    getElements: () =>
      listInFront().map((node) => ({
        tag: node.tag,
        label: node.props.accessibilityLabel,
        testId: node.props.testID,
        text: node.name === 'RCTText' ? readText(node) : undefined,
        isChecked: node.props.accessibilityState?.checked,
      })),
    /** Returns false if there is no such view. The same is true for `press`, `type` and `swipe`. */
    touch(tag, ms) {
      const node = nodes.get(tag)
      if (node) touch(node, ms)
      return node !== undefined
    },
    press(label, ms) {
      const node = find(label)
      if (node) touch(node, ms)
      return node !== undefined
    },
    type(label, text) {
      const field = all().findLast(
        ({ name, props }) =>
          /TextInput/.test(name) && [props.accessibilityLabel, props.placeholder].includes(label),
      )
      if (field) emit(field, 'topChange', { text, eventCount: 1 })
      return field !== undefined
    },
    swipe(direction = 1) {
      const pager = listInFront().findLast(({ props }) => props.pagingEnabled)
      return pager !== undefined && tree.turnPage(pager, direction)
    },
    renderFirstFrame(player) {
      const view = findVideoView(player)
      if (view) emit(view, 'toponFirstFrameRender', {})
    },
    /** Android notifies the views of all players, not only of the one in picture-in-picture. */
    setPictureInPicture(isOpen) {
      for (const node of nodes.values())
        if (node.props.player) emit(node, `toponPictureInPicture${isOpen ? 'Start' : 'Stop'}`, {})
    },
    /** True after the poster that covers the player's clip has faded out. */
    isClipVisible(player) {
      const page = all().find(({ children }) => children.some(({ props }) => props.player === player))
      return page?.children.find(({ props }) => props.testID === 'video-poster')?.props.opacity === 0
    },
  }
}
