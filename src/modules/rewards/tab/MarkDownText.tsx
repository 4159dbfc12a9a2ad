import { openOutside } from '@/components/openOutside'
import { Text, type TextProps } from '@/components/Text'

type MarkDownTextProps = Omit<TextProps, 'children'> & { children: string; linkStyles?: TextProps }

/** **Bold**, *emphasis* and [links](https://…): cut at these, a text falls into groups of seven. */
const marks = /\*\*(.+?)\*\*|\b__(.+?)__\b|\*(\S|\S.*?\S)\*|\b_(\S|\S.*?\S)_\b|\[([^[\]]+)\]\(([^()\s]+)\)/
const kinds = ['plain', 'bold', 'bold', 'emphasis', 'emphasis', 'label', 'address'] as const

/** A short text with marked parts and links to pages of the web; what else is linked stays plain. */
export function MarkDownText({ children, linkStyles, ...style }: MarkDownTextProps) {
  const pieces = children.split(marks)
  return (
    <Text {...style}>
      {pieces.map((piece, index) => {
        const kind = kinds[index % kinds.length]
        if (!piece || kind === 'address') return null
        if (kind === 'plain') return piece
        const address = kind === 'label' && pieces[index + 1]
        const isLink = address && /^https?:\/\//i.test(address)
        return (
          <MarkDownText
            // biome-ignore lint/suspicious/noArrayIndexKey: a text's pieces have no other name
            key={index}
            {...style}
            {...(kind === 'bold' && { weight: 'bold' })}
            {...(kind === 'emphasis' && { fontStyle: 'italic' })}
            {...(isLink && { ...linkStyles, role: 'link', onPress: () => openOutside(address) })}
            linkStyles={linkStyles}
          >
            {piece}
          </MarkDownText>
        )
      })}
    </Text>
  )
}
