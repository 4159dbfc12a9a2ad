import type { FastifyReply } from 'fastify'
import { colors } from '@/components/colors'
import { logoPath } from '@/components/logoPath'
import {
  DEFAULT_LANGUAGE,
  getSpecialMatchingLanguage,
  isLanguageCode,
  type LanguageCode,
} from '@/contract/languages'

const { background, text, accent, textAlt, dangerText, input } = colors.dark

const style = `
  @font-face { font-family: Jakarta; src: url(/fonts/PlusJakartaSans-Regular.woff2) }
  @font-face { font-family: Jakarta; font-weight: 700; src: url(/fonts/PlusJakartaSans-Bold.woff2) }
  * { box-sizing: border-box }
  body { margin: 0; min-height: 100vh; display: grid; place-items: center; background: ${background}; color: ${text};
    font: 16px/1.5 Jakarta, system-ui, sans-serif; color-scheme: dark }
  main { width: 100%; max-width: 400px; padding: 24px; display: grid; gap: 16px; text-align: center }
  svg { justify-self: center }
  h1 { margin: 0; font-size: 26px; line-height: 1.3 }
  p { margin: 0; color: ${textAlt.secondary} }
  form { display: grid; gap: 16px; text-align: left }
  input { width: 100%; margin-top: 4px; padding: 11px 12px; border: 1px solid ${input.border}; border-radius: 6px;
    background: none; color: inherit; font: inherit }
  [role=alert] { color: ${dangerText} }
  a, button { display: block; width: 100%; min-height: 46px; padding: 11px; border: 0; border-radius: 6px; cursor: pointer;
    background: ${accent.primary}; color: ${text}; font: inherit; font-weight: 700; text-align: center; text-decoration: none }
  :focus-visible { outline: 2px solid ${accent.pink}; outline-offset: 2px }
`

const escapes: Record<string, string> = { '&': '&amp;', '<': '&lt;', '>': '&gt;', '"': '&quot;' }
export const escapeHtml = (value: string) =>
  value.replace(/[&<>"]/g, (character) => escapes[character] ?? character)

/** Returns the first of the browser's languages that the app supports. */
export function readLanguage(accepted = ''): LanguageCode {
  for (const tag of accepted.split(',').map((part) => part.split(';')[0]?.trim() ?? '')) {
    const letters = tag.slice(0, 2)
    const language = [tag, getSpecialMatchingLanguage(tag), letters === 'pt' ? 'pt-BR' : letters].find(
      isLanguageCode,
    )
    if (language) return language
  }
  return DEFAULT_LANGUAGE
}

interface Page {
  language?: LanguageCode
  title: string
  text?: string
  /** HTML, shown below the text. */
  content?: string
}

/** Sends a small HTML page that looks like the app. */
export const sendPage = (reply: FastifyReply, page: Page) =>
  reply
    .header('cache-control', 'no-store')
    .type('text/html; charset=utf-8')
    .send(`<!DOCTYPE html>
<html lang="${page.language ?? DEFAULT_LANGUAGE}">
<meta charset="utf-8">
<meta name="viewport" content="width=device-width, initial-scale=1">
<meta name="theme-color" content="${background}">
<title>${escapeHtml(page.title)}</title>
<style>${style}</style>
<main>
<svg width="42" height="42" viewBox="0 0 512 512" aria-hidden="true"><path d="${logoPath}" fill="${accent.pink}" fill-rule="evenodd"/></svg>
<h1>${escapeHtml(page.title)}</h1>
${page.text ? `<p>${escapeHtml(page.text)}</p>` : ''}
${page.content ?? ''}
</main>
</html>
`)
