/**
 * Adds a script that runs when the page has been parsed. The script is inserted at the start of the page, because an
 * unclosed comment or quote in the page would otherwise swallow it.
 */
export function htmlWithScript(html: string, script: string) {
  // A script before the doctype would switch the page to quirks mode.
  const [doctype = ''] = html.match(/^\s*<!doctype[^>]*>/i) ?? []
  const start = `<script>document.addEventListener('DOMContentLoaded', function () {${script}})</script>`
  return doctype + start + html.slice(doctype.length)
}
