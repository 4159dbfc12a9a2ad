import { cloneElement, createElement, Fragment, type ReactElement } from 'react'
import type { TextKey } from './keys'
import { fillIn, findText, type TextValues } from './lookup'
import { useTranslation } from './useTranslation'

interface TransProps {
  i18nKey: TextKey
  values?: TextValues
  /** The elements by the number of their tag: the text between <0> and </0> becomes the content of element 0. */
  components: { readonly [slot: number]: ReactElement }
}

/**
 * Moves spaces at the start and end of a tag out of the tag, because they would be underlined in links. Also removes
 * double spaces, and spaces before a comma or full stop.
 */
const normalizeSpaces = (text: string) =>
  text
    .replace(/(<\d+>) +/g, ' $1')
    .replace(/ +(<\/\d+>)/g, '$1 ')
    .replace(/ {2,}/g, ' ')
    .replace(/ (?=[.,]( |$))/g, '')
    .trim()

/** Renders a text in which some parts have another style. Put it into a `Text`, which styles the rest. */
export function Trans({ i18nKey, values = {}, components }: TransProps) {
  const { language } = useTranslation()
  // Split the text before the values are filled in, so that tags in values aren't parsed.
  const pieces = normalizeSpaces(findText(language, i18nKey, values.count)).split(/<(\d+)>(.*?)<\/\1>/s)
  const parts = pieces.map((piece, index) => {
    // `split` returns the plain text before a tag, the tag's number and the tag's content, and so on.
    if (index % 3 === 1) return null
    const content = fillIn(piece, values)
    const element = index % 3 === 2 ? components[Number(pieces[index - 1])] : undefined
    return element ? cloneElement(element, undefined, content) : content
  })
  return createElement(Fragment, undefined, ...parts)
}
