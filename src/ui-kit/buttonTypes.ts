/**
 * Defines the colours, sizes and shapes of the kit's buttons as plain data. `ButtonFrame` reads
 * the background, border and state colours through `colorsOf`, and `ButtonV2` reads the label and
 * spinner colours the same way. The frame applies the size first and `shapeOf` after it, so a type
 * can override the measures of a size. Token names stay unresolved here and become real values
 * when the components resolve their styles.
 */
interface ButtonColors {
  background: string
  border?: string
  /**
   * Without this or `hover`, the button keeps its normal background in that state.
   */
  pressed?: string
  hover?: string
  label: string
  spinner: string
  /** Without these colours, a disabled button looks like an enabled one. */
  disabled?: { background: string; label: string }
}

/**
 * Spread first in the entries that use it, so that later keys can replace single colours.
 */
const clear = { background: '$transparent', pressed: '$neutral500', hover: '$neutral600' }

/** Uses the same colour for label and spinner. */
const ink = (color: string) => ({ label: color, spinner: color })
/**
 * `outline('$pink400')` gives a transparent button whose border, label and spinner are all
 * `$pink400`. The presence of `border` is what makes the frame draw a border 1 wide.
 */
const outline = (color: string) => ({ ...clear, border: color, ...ink(color) })
const ghost = (color: string) => ({ ...clear, ...ink(color) })

const silent = { label: '$neutral300', spinner: '$neutral100' }
/**
 * The last two digits are the opacity: 26 is about 15 % and 1A about 10 %, so the surface behind
 * the button stays visible.
 */
const onLight = { pressed: '#1B1B1C26', hover: '#1B1B1C1A' }

/** Colours are token names, theme keys or plain colour values. */
export const buttonTypes = {
  $primary: {
    ...ink('$neutral100'),
    background: '$primary',
    pressed: '$primary200',
    hover: '$primary200',
    disabled: { background: '$buttonPrimaryDisabled', label: '$neutral500' },
  },
  '$primary-outline': { ...outline('$primary200'), border: '$primary' },
  '$primary-ghost': ghost('$primary200'),
  $secondary: {
    background: '$pink400',
    pressed: '$pink200',
    hover: '$pink200',
    label: '$neutral100',
    spinner: '$neutral900',
    disabled: { background: '$pink500', label: '$neutral500' },
  },
  '$secondary-outline': outline('$pink400'),
  '$secondary-ghost': ghost('$pink400'),
  $contrast: { background: '$neutral100', ...ink('$neutral900') },
  '$contrast-outline': outline('$neutral100'),
  '$contrast-ghost': { ...ghost('$neutral100'), pressed: '$buttonGhostPressed' },
  '$contrast-ghost-text': {
    background: '$transparent',
    pressed: '$transparent',
    hover: '$transparent',
    label: '$neutral100',
    spinner: '$neutral900',
  },
  $silent: { background: '$neutral700', ...silent },
  '$silent-outline': { ...clear, border: '$neutral500', ...silent },
  '$silent-ghost': { background: '$transparent', pressed: '#FFFFFF26', hover: '#FFFFFF1A', ...silent },
  $inverse: {
    background: '$inverse',
    pressed: '$inverseSubtler',
    hover: '$inverseSubtle',
    ...ink('$textInverse'),
  },
  '$inverse-outline': { ...outline('$textInverse'), ...onLight },
  '$inverse-ghost': {
    background: '$transparent',
    ...onLight,
    label: '$textBody',
    spinner: '$textInverse',
  },
  $critical: { background: '$error300', ...ink('$neutral100') },
  '$critical-outline': outline('$error300'),
  '$critical-ghost': ghost('$error300'),
  $purple: { background: '#9758E9', ...ink('$neutral100') },
  $pinkRebrand: {
    ...ink('$neutral100'),
    background: '#D63378',
    pressed: '#E25B93',
    hover: '#E25B93',
    disabled: { background: '#8B2350', label: '$neutral500' },
  },
  $pinkRebrandCancel: {
    background: '$buttonPrimaryDisabled',
    label: '$textBodySubtle',
    spinner: '$neutral100',
  },
} satisfies Record<string, ButtonColors>

/**
 * Follows the keys above, so a new entry is accepted as a `type` at once.
 */
export type ButtonType = keyof typeof buttonTypes

/**
 * The return type makes the optional colours readable for every type, including those whose entry
 * lacks them.
 */
export const colorsOf = (type: ButtonType): ButtonColors => buttonTypes[type]

/**
 * The heights and widths are minimums, so a long label can enlarge the button. `ButtonV2` also
 * uses these names as text sizes, so a new size must exist in `fontSizeTokens` too.
 */
export const buttonSizes = {
  $xs: { minHeight: 32, minWidth: 80, borderRadius: 5, paddingHorizontal: '$3' },
  $sm: { minHeight: 40, minWidth: 96, borderRadius: 6, paddingHorizontal: '$4' },
  $md: { minHeight: 48, minWidth: 112, borderRadius: 8, paddingHorizontal: '$5' },
  $lg: { minHeight: 56, minWidth: 128, borderRadius: 10, paddingHorizontal: '$6' },
} as const

export type ButtonSize = keyof typeof buttonSizes

/** Some button types have their own padding or corners, which override those of the button's size. */
export const shapeOf = (type: ButtonType) => {
  // Removes the side padding, while the minimum width of the size still applies.
  if (type === '$contrast-ghost-text') return { paddingHorizontal: 0 }
  // The prefix covers both `$pinkRebrand` and `$pinkRebrandCancel`. A radius of 50 exceeds half of
  // the largest minimum height, 56, which gives round ends. Spreading undefined adds nothing, so
  // other types keep the corners of their size.
  return type.startsWith('$pinkRebrand') ? { borderRadius: 50 } : undefined
}

/**
 * The same for all button sizes.
 */
export const BUTTON_ICON_SIZE = 20
