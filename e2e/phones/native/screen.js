/** In ms, as long as an iPhone takes for it. */
const MODAL_FADES = 350

// The tree of what is drawn. Every box is as large as its own style says, else as its parent.
module.exports = ({ faces, fail, isIos, line, now, startTimer, window, insets }) => {
  const nodes = new Map()
  const sizes = new Map()
  const pages = new Map()
  const shownModals = new Map()
  const pictures = new Map()
  const keptPictures = new Set()
  let standing = { screens: [], modals: [] }
  /** Modals that an iPhone has taken away, and pages whose process the system has ended. */
  const gone = new Set()
  let dispatchEvent
  const emit = (node, type, event) => dispatchEvent(node.handle, type, { target: node.tag, ...event })

  /** A node shows JavaScript no members of its own. */
  function makeNode(fields) {
    const node = {}
    for (const name of Object.keys(fields))
      Object.defineProperty(node, name, { value: fields[name], writable: true })
    return node
  }
  const copyNode = ({ tag, name, props, handle, children }, changes) =>
    makeNode({ tag, name, props, handle, children: [...children], box: null, ...changes })
  const merge = (props, changes) =>
    Object.fromEntries(Object.entries({ ...props, ...changes }).filter(([, value]) => value != null))

  function checkNode({ name, props, children }) {
    // Each of the app's faces is registered in its normal weight alone: for a bold one Android takes its own font.
    const isBold = props.fontWeight === 'bold' || Number(props.fontWeight) >= 700
    if (!isIos && props.fontFamily && isBold)
      fail(`Android has no weight ${props.fontWeight} of ${props.fontFamily}`)
    if (!isIos && props.fontFamily && !faces.has(props.fontFamily))
      fail(`Android has no face ${props.fontFamily}`)
    const text = children.find((child) => /^RCT(Raw|Virtual)Text$/.test(child.name))
    if (text && !/Text$/.test(name)) fail(`Text outside of <Text>: ${text.props.text}`)
  }

  function layOut(node, parent) {
    const { width, height, onLayout } = node.props
    node.box = {
      x: 0,
      y: 0,
      width: width > 0 ? width : parent.width,
      height: height > 0 ? height : parent.height,
    }
    nodes.set(node.tag, node)
    const size = `${node.box.width}×${node.box.height}`
    if (sizes.get(node.tag) !== size) {
      sizes.set(node.tag, size)
      if (onLayout) startTimer(() => emit(node, 'topLayout', { layout: node.box }))
      if (node.name === 'RNCSafeAreaProvider')
        startTimer(() => emit(node, 'topInsetsChange', { insets, frame: node.box }))
    }
    if (node.name.endsWith('ModalHostView') && shownModals.get(node.tag) !== node.props.visible) {
      shownModals.set(node.tag, node.props.visible)
      startTimer(() => emit(node, node.props.visible ? 'topShow' : 'topDismiss', {}), MODAL_FADES)
    }
    const picture = node.name.includes('ExpoImage') ? node.props.source?.[0]?.uri : undefined
    if (picture && pictures.get(node.tag) !== picture) {
      pictures.set(node.tag, picture)
      void loadPicture(node, picture)
    }
    checkNode(node)
    if (gone.has(node.tag)) return
    for (const child of node.children) layOut(child, node.box)
  }

  /** What has come once is kept. */
  async function loadPicture({ tag }, picture) {
    const isLoaded =
      keptPictures.has(picture) ||
      (await line.carry().then(
        () => true,
        () => false,
      ))
    if (isLoaded) keptPictures.add(picture)
    startTimer(() => {
      const node = nodes.get(tag)
      if (node)
        emit(
          node,
          isLoaded ? 'toponLoad' : 'toponError',
          isLoaded ? { cacheType: 'none', source: {} } : { error: line.reason },
        )
    })
  }

  /** Only within a screen that is presented as a modal, or within another one, may a modal stand beside it. */
  function findModals({ name, tag, props, children }, place) {
    // The first screen of a stack stands there as it is.
    if (/modal$/i.test(props.stackPresentation) && place > 0) return { screens: [tag], modals: [] }
    if (name.endsWith('ModalHostView')) return { screens: [], modals: props.visible ? [tag] : [] }
    const found = children.map(findModals)
    return {
      screens: found.flatMap(({ screens }) => screens),
      modals: found.flatMap(({ modals }) => modals),
    }
  }

  /** What an iPhone does with them: React Native hears of nothing. */
  function presentModals(root) {
    const next = findModals(root)
    const hasNew = (kind) => next[kind].some((tag) => !standing[kind].includes(tag))
    for (const tag of standing.modals) {
      if (!next.modals.includes(tag)) gone.delete(tag)
      else if (hasNew('screens')) gone.add(tag)
    }
    if (hasNew('modals') && next.screens.length + next.modals.length > 1)
      fail('iOS refuses to open a modal beside another one or a modal screen')
    standing = next
  }

  const measure = (node, callback) => callback(0, 0, node.box?.width ?? 0, node.box?.height ?? 0, 0, 0)
  const measureInWindow = (node, callback) =>
    measure(node, (x, y, width, height) => callback(x, y, width, height))

  globalThis.nativeFabricUIManager = {
    createNode: (tag, name, _, props, handle) =>
      makeNode({ tag, name, props: merge(props), handle, children: [], box: null }),
    cloneNode: (node) => copyNode(node),
    cloneNodeWithNewChildren: (node, children = []) => copyNode(node, { children: [...children] }),
    cloneNodeWithNewProps: (node, props) => copyNode(node, { props: merge(node.props, props) }),
    cloneNodeWithNewChildrenAndProps: (node, children, props) =>
      copyNode(node, {
        props: merge(node.props, props ?? children),
        children: props ? [...children] : [],
      }),
    appendChild(node, child) {
      node.children.push(child)
      return node
    },
    createChildSet: () => [],
    appendChildToSet: (children, child) => void children.push(child),
    completeRoot(_, children) {
      nodes.clear()
      if (isIos) presentModals({ name: '', props: {}, children })
      for (const node of children) layOut(node, window)
    },
    registerEventHandler(handler) {
      dispatchEvent = handler
    },
    measure,
    measureInWindow,
    measureLayout: (node, _, __, callback) => measure(node, (...box) => callback(...box.slice(0, 4))),
    dispatchCommand() {},
    setNativeProps() {},
    setIsJSResponder() {},
    sendAccessibilityEvent() {},
    findShadowNodeByTag_DEPRECATED: (tag) => nodes.get(tag),
    unstable_getCurrentEventPriority: () => 16,
    unstable_DefaultEventPriority: 16,
    unstable_DiscreteEventPriority: 1,
    unstable_ContinuousEventPriority: 4,
    unstable_IdleEventPriority: 268435456,
  }

  const findVideoView = ({ __expo_shared_object_id__: id }) =>
    [...nodes.values()].find(({ props }) => props.player === id)

  const readText = ({ name, props, children }) =>
    name === 'RCTRawText' ? props.text : children.map(readText).join('')

  /** What has this label or test id, or else this text. */
  function find(label) {
    const all = [...nodes.values()]
    return (
      all.findLast(({ props }) => [props.accessibilityLabel, props.testID].includes(label)) ??
      all.findLast((node) => node.name === 'RCTText' && readText(node) === label)
    )
  }

  /** The labels that a screen reader comes to: none that are hidden, none beside a view that is called modal. */
  function readLabels({ props, children }) {
    if (isIos ? props.accessibilityElementsHidden : props.importantForAccessibility === 'no-hide-descendants')
      return []
    const modal = children.findLast((child) => child.props.accessibilityViewIsModal)
    return [props.accessibilityLabel, ...(modal ? [modal] : children).flatMap(readLabels)]
  }

  function readDimensions() {
    if (isIos) return { window: { ...window }, screen: { ...window } }
    const pixels = { ...window, densityDpi: window.scale * 160 }
    pixels.width *= window.scale
    pixels.height *= window.scale
    return { windowPhysicalPixels: pixels, screenPhysicalPixels: pixels }
  }

  return {
    measure,
    measureInWindow,
    readDimensions,
    turn(isLandscape) {
      const sides = [window.width, window.height].sort((a, b) => a - b)
      ;[window.width, window.height] = isLandscape ? sides.reverse() : sides
    },
    hasView: (name) => [...nodes.values()].some((node) => node.name.includes(name) && !gone.has(node.tag)),
    /** The system needs the room of all web pages. */
    endPages() {
      const type = isIos ? 'topContentProcessDidTerminate' : 'topRenderProcessGone'
      for (const node of nodes.values()) {
        if (!node.name.includes('WebView') || gone.has(node.tag)) continue
        gone.add(node.tag)
        emit(node, type, { url: 'about:blank', didCrash: false })
      }
    },
    isHeard: (label) => readLabels(nodes.values().next().value).includes(label),
    texts: () => [...nodes.values()].filter(({ name }) => name === 'RCTText').map(readText),
    find,
    /** Puts a finger there for so many ms; false when nothing is. */
    press(label, ms) {
      const node = find(label)
      if (!node) return false
      const touch = { identifier: 0, target: node.tag, timestamp: now() }
      for (const name of ['pageX', 'pageY', 'locationX', 'locationY']) touch[name] = 1
      const event = { ...touch, changedTouches: [touch] }
      emit(node, 'topTouchStart', { ...event, touches: [touch], targetTouches: [touch] })
      startTimer(() => emit(node, 'topTouchEnd', { ...event, touches: [], targetTouches: [] }), ms)
      return true
    },
    /** Writes into the field with this label; false when there is none. */
    type(label, text) {
      const field = [...nodes.values()].findLast(
        ({ name, props }) => /TextInput/.test(name) && props.accessibilityLabel === label,
      )
      if (!field) return false
      emit(field, 'topChange', { text, eventCount: 1 })
      return true
    },
    findVideoView,
    /** The video view of this player has something to show. */
    showFirstPicture(player) {
      const view = findVideoView(player)
      if (view) emit(view, 'toponFirstFrameRender', {})
    },
    /** Android tells the views of all players, and not of the one in it alone. */
    turnSmallWindow(isOpen) {
      for (const node of nodes.values())
        if (node.props.player) emit(node, `toponPictureInPicture${isOpen ? 'Start' : 'Stop'}`, {})
    },
    /** The poster over this player's clip has gone. */
    isPictureShown(player) {
      const page = [...nodes.values()].find(({ children }) =>
        children.some(({ props }) => props.player === player),
      )
      return page?.children.find(({ props }) => props.testID === 'video-poster')?.props.opacity === 0
    },
    /** Brings the next page of a pager under the eye, or the one before. */
    swipe(way = 1) {
      const pager = [...nodes.values()].findLast(({ props }) => props.pagingEnabled)
      if (!pager) return false
      const page = (pages.get(pager.tag) ?? Math.round(pager.props.contentOffset.y / pager.box.height)) + way
      pages.set(pager.tag, page)
      const event = { contentOffset: { x: 0, y: page * pager.box.height } }
      for (const name of ['topScrollBeginDrag', 'topScroll', 'topScrollEndDrag']) emit(pager, name, event)
      return true
    },
  }
}
