/**
 * A page's text with a script that runs once the whole text is there. It stands before everything else: after an
 * unclosed comment or quote it would be part of that.
 */
export function htmlWithScript(html: string, script: string) {
  // Before this one it would change how the page is drawn.
  const [doctype = ''] = html.match(/^\s*<!doctype[^>]*>/i) ?? []
  const start = `<script>document.addEventListener('DOMContentLoaded', function () {${script}})</script>`
  return doctype + start + html.slice(doctype.length)
}
