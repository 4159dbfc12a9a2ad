/** Runs in a message's page: its links of these two classes are for the app. */
export const pageScript = `
  function onTap(links, tell) {
    links.forEach(function (link) {
      link.addEventListener('click', function (event) {
        event.preventDefault()
        tell(link)
      })
    })
  }
  var closers = document.querySelectorAll('a.close-btn')
  onTap(closers, function () { post('close-btn-clicked') })
  if (closers.length === 0) post('no-close-btn')
  onTap(document.querySelectorAll('a.action-btn'), function (link) {
    post(JSON.stringify({ type: 'action-btn-clicked', url: link.getAttribute('href') || '' }))
    post('close-btn-clicked')
  })
  post('message-rendered')
`

/** The address behind a tapped button, if that is what the page tells. */
export function readAction(text: string): string | undefined {
  try {
    const { type, url } = JSON.parse(text)
    return type === 'action-btn-clicked' && /^[a-z][\w+.-]*:/i.test(url) ? url : undefined
  } catch {
    return undefined
  }
}
