/**
 * Adds a script to a page, which runs once the page is parsed. It is inserted at the start, because an unclosed comment
 * or quote in the page would swallow it.
 */
export function htmlWithScript(html: string, script: string) {
  // A script before the doctype would switch the page to quirks mode.
  const [doctype = ''] = html.match(/^\s*<!doctype[^>]*>/i) ?? []
  const start = `<script>document.addEventListener('DOMContentLoaded', function () {${script}})</script>`
  return doctype + start + html.slice(doctype.length)
}
