import { openOutside } from '@/components/openOutside'
import { Text, type TextProps } from '@/components/Text'

type MarkDownTextProps = Omit<TextProps, 'children'> & { children: string; linkStyles?: TextProps }

/** Matches **bold**, *italic* and [links](https://…). */
const syntax = /\*\*(.+?)\*\*|\b__(.+?)__\b|\*(\S|\S.*?\S)\*|\b_(\S|\S.*?\S)_\b|\[([^[\]]+)\]\(([^()\s]+)\)/
/** Types of the pieces that `split(syntax)` returns. They repeat: plain text, then the six groups of a match. */
const pieceTypes = ['plain', 'bold', 'bold', 'italic', 'italic', 'label', 'address'] as const

/** A text with basic Markdown. Only links to web pages can be pressed. */
export function MarkDownText({ children, linkStyles, ...style }: MarkDownTextProps) {
  const pieces = children.split(syntax)
  return (
    <Text {...style}>
      {pieces.map((piece, index) => {
        const type = pieceTypes[index % pieceTypes.length]
        if (!piece || type === 'address') return null
        if (type === 'plain') return piece
        const address = type === 'label' && pieces[index + 1]
        const isLink = address && /^https?:\/\//i.test(address)
        return (
          <MarkDownText
            // biome-ignore lint/suspicious/noArrayIndexKey: the pieces of a text have no other key
            key={index}
            {...style}
            {...(type === 'bold' && { weight: 'bold' })}
            {...(type === 'italic' && { fontStyle: 'italic' })}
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
