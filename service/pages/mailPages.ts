import type { FastifyInstance, FastifyReply, FastifyRequest } from 'fastify'
import type { LanguageCode } from '@/contract/languages'
import { translate } from '@/texts/lookup'
import type { Service } from '../service'
import type { LinkOutcome } from '../viewers/emailVerification'
import { escapeHtml, readLanguage, sendPage } from './page'
import { mailPageTexts } from './texts'

const textsIn = (language: LanguageCode) => mailPageTexts[language === 'es-419' ? 'es' : language]

const continueLink = (language: LanguageCode) =>
  `<a href="/">${escapeHtml(translate(language, 'email-verification:continue'))}</a>`

const languageOf = ({ headers }: FastifyRequest) => readLanguage(headers['accept-language'])

function sendBrokenLink(reply: FastifyReply, language: LanguageCode) {
  const { brokenLink, askForAnother } = textsIn(language)
  return sendPage(reply, {
    language,
    title: brokenLink,
    text: askForAnother,
    content: continueLink(language),
  })
}

const passwordForm = (language: LanguageCode, error = '') => `<form method="post">
<label>${escapeHtml(translate(language, 'authentication:password'))}
<input name="password" type="password" autocomplete="new-password" minlength="6" required autofocus></label>
${error && `<p role="alert">${escapeHtml(error)}</p>`}
<button>${escapeHtml(translate(language, 'authentication:reset_password'))}</button>
</form>`

interface FormRequest {
  Querystring: { code?: string }
  Body: { password?: string }
}

/** Serves the pages that open when a viewer clicks a link in an e-mail. */
export const serveMailPages = (
  server: FastifyInstance,
  { passwordResets, viewers }: Pick<Service, 'passwordResets' | 'viewers'>,
) =>
  server.register(async (scope) => {
    scope.get<{ Querystring: { outcome?: LinkOutcome } }>('/address-verified', (request, reply) => {
      const language = languageOf(request)
      const content = continueLink(language)
      switch (request.query.outcome) {
        case 'verified': {
          const title = translate(language, 'email-verification:verified_title')
          const text = translate(language, 'email-verification:verified_description')
          return sendPage(reply, { language, title, text, content })
        }
        case 'verified before':
          return sendPage(reply, { language, title: textsIn(language).verifiedBefore, content })
        default:
          return sendBrokenLink(reply, language)
      }
    })

    scope.addContentTypeParser('application/x-www-form-urlencoded', { parseAs: 'string' }, (_, body, done) =>
      done(null, Object.fromEntries(new URLSearchParams(String(body)))),
    )
    scope.get<FormRequest>('/reset-password', (request, reply) => {
      const language = languageOf(request)
      if (!passwordResets.isValidCode(request.query.code)) return sendBrokenLink(reply, language)
      const title = translate(language, 'authentication:reset_password')
      return sendPage(reply, { language, title, content: passwordForm(language) })
    })
    scope.post<FormRequest>('/reset-password', async (request, reply) => {
      const language = languageOf(request)
      const { password = '' } = request.body ?? {}
      const title = translate(language, 'authentication:reset_password')
      if (password.length < 6) {
        const content = passwordForm(language, translate(language, 'profile:auth/weak-password'))
        return sendPage(reply, { language, title, content })
      }
      const isChanged = await passwordResets.setPassword(request.query.code, password)
      if (!isChanged) return sendBrokenLink(reply, language)
      // Forget the cached ID tokens, so that devices with the old password are signed out.
      viewers.clear()
      return sendPage(reply, {
        language,
        title: textsIn(language).passwordChanged,
        content: continueLink(language),
      })
    })
  })
