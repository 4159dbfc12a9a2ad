import { cloneElement, createElement, Fragment, type ReactElement } from 'react'
import type { TextKey } from './keys'
import { fillIn, findText, type TextValues } from './lookup'
import { useTranslation } from './useTranslation'

interface TransProps {
  i18nKey: TextKey
  values?: TextValues
  /** By number: the part of the text between <0> and </0> becomes the content of the element 0. */
  components: { readonly [slot: number]: ReactElement }
}

/**
 * Blanks at the ends of a tagged part stand before and after it, one each, and none before a full stop: an underlined
 * blank looks like a slip.
 */
const freeBlanks = (text: string) =>
  text
    .replace(/(<\d+>) +/g, ' $1')
    .replace(/ +(<\/\d+>)/g, '$1 ')
    .replace(/ {2,}/g, ' ')
    .replace(/ (?=[.,]( |$))/g, '')
    .trim()

/** A text with parts in a style of their own. Put it into the `Text` that styles the rest. */
export function Trans({ i18nKey, values = {}, components }: TransProps) {
  const { language } = useTranslation()
  // Cut before the values come in: a value is plain text, whatever it holds.
  const pieces = freeBlanks(findText(language, i18nKey, values.count)).split(/<(\d+)>(.*?)<\/\1>/s)
  const parts = pieces.map((piece, index) => {
    // Plain text, the number of a tag, and the tagged text take turns.
    if (index % 3 === 1) return null
    const content = fillIn(piece, values)
    const element = index % 3 === 2 ? components[Number(pieces[index - 1])] : undefined
    return element ? cloneElement(element, undefined, content) : content
  })
  return createElement(Fragment, undefined, ...parts)
}
