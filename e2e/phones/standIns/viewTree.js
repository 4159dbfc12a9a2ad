const MODAL_ANIMATION_MS = 350

/** Replaces React Native's native renderer: stores the tree of native views, and emits their events. */
module.exports = (phone) => {
  const { connection, fonts, fail, insets, isIos, startTimer, window } = phone
  const nodes = new Map()
  const sizes = new Map()
  /** The current page of each pager. */
  const pages = new Map()
  const modalVisibility = new Map()
  const pictures = new Map()
  const cachedPictures = new Set()
  let presented = { screens: [], modals: [] }
  /** Modals that iOS has dismissed without notifying the app, and web views whose process the system has killed. */
  const removed = new Set()
  let dispatchEvent
  const emit = (node, type, event) => dispatchEvent(node.handle, type, { target: node.tag, ...event })

  /** Makes the properties non-enumerable, as in React Native's own nodes, so that packages don't copy them. */
  function makeNode(fields) {
    const node = {}
    for (const name of Object.keys(fields))
      Object.defineProperty(node, name, { value: fields[name], writable: true })
    return node
  }
  const copyNode = ({ tag, name, props, handle, children }, changes) =>
    makeNode({ tag, name, props, handle, children: [...children], box: null, ...changes })
  const mergeProps = (props, changes) =>
    Object.fromEntries(Object.entries({ ...props, ...changes }).filter(([, value]) => value != null))

  function checkNode({ name, props, children }) {
    // On Android, each weight is a font family of its own. With a bold `fontWeight`, Android uses the system's font instead.
    const isBold = props.fontWeight === 'bold' || Number(props.fontWeight) >= 700
    if (!isIos && props.fontFamily && isBold)
      fail(`Android has no weight ${props.fontWeight} of the font ${props.fontFamily}`)
    if (!isIos && props.fontFamily && !fonts.has(props.fontFamily))
      fail(`The Android app lacks the font ${props.fontFamily}`)
    const text = children.find((child) => /^RCT(Raw|Virtual)Text$/.test(child.name))
    if (text && !/Text$/.test(name)) fail(`Text outside of <Text>: ${text.props.text}`)
  }

  /** Gives each view the size in its own style or, if it has none, the size of its parent. */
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
    if (node.name.endsWith('ModalHostView') && modalVisibility.get(node.tag) !== node.props.visible) {
      modalVisibility.set(node.tag, node.props.visible)
      startTimer(() => emit(node, node.props.visible ? 'topShow' : 'topDismiss', {}), MODAL_ANIMATION_MS)
    }
    const picture = node.name.includes('ExpoImage') ? node.props.source?.[0]?.uri : undefined
    if (picture && pictures.get(node.tag) !== picture) {
      pictures.set(node.tag, picture)
      void loadPicture(node, picture)
    }
    checkNode(node)
    if (removed.has(node.tag)) return
    for (const child of node.children) layOut(child, node.box)
  }

  async function loadPicture({ tag }, picture) {
    const isLoaded =
      cachedPictures.has(picture) ||
      (await connection.transfer().then(
        () => true,
        () => false,
      ))
    if (isLoaded) cachedPictures.add(picture)
    startTimer(() => {
      const node = nodes.get(tag)
      if (!node) return
      if (isLoaded) emit(node, 'toponLoad', { cacheType: 'none', source: {} })
      else emit(node, 'toponError', { error: connection.OFFLINE_ERROR })
    })
  }

  /** Finds open modals and modal screens. Ignores modals inside a modal screen, because iOS allows them. */
  function findModals({ name, tag, props, children }, index) {
    // The first screen of a stack is never presented as a modal.
    if (/modal$/i.test(props.stackPresentation) && index > 0) return { screens: [tag], modals: [] }
    if (name.endsWith('ModalHostView')) return { screens: [], modals: props.visible ? [tag] : [] }
    const found = children.map(findModals)
    return {
      screens: found.flatMap(({ screens }) => screens),
      modals: found.flatMap(({ modals }) => modals),
    }
  }

  /** iOS refuses a second modal, and closes an open modal when a modal screen opens. React Native isn't notified. */
  function presentModals(root) {
    const next = findModals(root)
    const hasNew = (type) => next[type].some((tag) => !presented[type].includes(tag))
    for (const tag of presented.modals) {
      if (!next.modals.includes(tag)) removed.delete(tag)
      else if (hasNew('screens')) removed.add(tag)
    }
    if (hasNew('modals') && next.screens.length + next.modals.length > 1)
      fail('iOS refuses to open a modal beside another one or a modal screen')
    presented = next
  }

  const measure = (node, callback) => callback(0, 0, node.box?.width ?? 0, node.box?.height ?? 0, 0, 0)
  const measureInWindow = (node, callback) =>
    measure(node, (x, y, width, height) => callback(x, y, width, height))

  globalThis.nativeFabricUIManager = {
    createNode: (tag, name, _, props, handle) =>
      makeNode({ tag, name, props: mergeProps(props), handle, children: [], box: null }),
    cloneNode: (node) => copyNode(node),
    cloneNodeWithNewChildren: (node, children = []) => copyNode(node, { children: [...children] }),
    cloneNodeWithNewProps: (node, props) => copyNode(node, { props: mergeProps(node.props, props) }),
    cloneNodeWithNewChildrenAndProps: (node, children, props) =>
      copyNode(node, {
        props: mergeProps(node.props, props ?? children),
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
    dispatchCommand(node, command, [, y] = []) {
      const pager = nodes.get(node.tag)
      if (command !== 'scrollTo' || !pager?.props.pagingEnabled) return
      pages.set(pager.tag, Math.round(y / pager.box.height))
      startTimer(() => nodes.has(pager.tag) && emitScroll(nodes.get(pager.tag), ['topScroll'], y))
    },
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

  function emitScroll(pager, events, y) {
    for (const event of events)
      emit(pager, event, { contentOffset: { x: 0, y }, layoutMeasurement: pager.box })
  }

  return {
    nodes,
    emit,
    measure,
    measureInWindow,
    isRemoved: ({ tag }) => removed.has(tag),
    /** Ends the processes of all web views, as the system does when it needs their memory. */
    killWebViews() {
      const type = isIos ? 'topContentProcessDidTerminate' : 'topRenderProcessGone'
      for (const node of nodes.values()) {
        if (!node.name.includes('WebView') || removed.has(node.tag)) continue
        removed.add(node.tag)
        emit(node, type, { url: 'about:blank', didCrash: false })
      }
    },
    /** Sends a message from the page of each web view to the app. */
    postFromWebViews(data) {
      for (const node of nodes.values()) if (node.name.includes('WebView')) emit(node, 'topMessage', { data })
    },
    /** Scrolls a pager by one page. Returns false if there is no further page. */
    turnPage(pager, direction) {
      const { height } = pager.box
      const page = (pages.get(pager.tag) ?? Math.round(pager.props.contentOffset.y / height)) + direction
      const contentHeight = pager.children[0]?.props.height ?? Number.POSITIVE_INFINITY
      if (page < 0 || page >= Math.round(contentHeight / height)) return false
      pages.set(pager.tag, page)
      emitScroll(pager, ['topScrollBeginDrag', 'topScroll', 'topScrollEndDrag'], page * height)
      return true
    },
  }
}
