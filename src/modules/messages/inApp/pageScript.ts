/**
 * This script runs in the HTML page of an in-app message. It reports taps on links with the classes "close-btn" and
 * "action-btn" to the app.
 */
export const pageScript = `
  function onTap(links, callback) {
    links.forEach(function (link) {
      link.addEventListener('click', function (event) {
        event.preventDefault()
        callback(link)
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

/**
 * Reads what the script above has sent. Returns the URL of the tapped "action-btn" link, or undefined if the string
 * reports something else.
 */
export function readAction(text: string): string | undefined {
  try {
    const { type, url } = JSON.parse(text)
    return type === 'action-btn-clicked' && /^[a-z][\w+.-]*:/i.test(url) ? url : undefined
  } catch {
    return undefined
  }
}
