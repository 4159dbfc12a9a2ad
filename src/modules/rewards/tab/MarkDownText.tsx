import { openOutside } from '@/components/openOutside'
import { Text, type TextProps } from '@/components/Text'

type MarkDownTextProps = Omit<TextProps, 'children'> & { children: string; linkStyles?: TextProps }

/** **Bold** and [links](https://…): cut at these, a text falls into groups of four. */
const marks = /\*\*(.+?)\*\*|\[([^[\]]+)\]\(([^()\s]+)\)/

/** A short text with bold parts and links to pages of the web; what else is linked stays plain. */
export function MarkDownText({ children, linkStyles, ...style }: MarkDownTextProps) {
  const pieces = children.split(marks)
  return (
    <Text {...style}>
      {pieces.map((piece, index) => {
        const kind = (['plain', 'bold', 'label', 'address'] as const)[index % 4]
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
