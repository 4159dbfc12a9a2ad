import type { ReactNode } from 'react'
import { Circle, Defs, G, LinearGradient, Path, Rect, Stop } from 'react-native-svg'
import { DrawnIcon, type IconProps } from '../Icon'
import { applePath, type Drawing, icons, line } from '../icons'

const draw = (viewBox: string, ...shapes: ReactNode[]): Drawing => ({ viewBox, shapes: <>{shapes}</> })

/** Draws a filled shape. Its default colour is the colour of the icon. */
const fill = (path: string, color?: string) => <Path key={path} d={path} fill={color} fillRule="evenodd" />

const stroke = (path: string, strokeWidth: number, color = 'currentColor') => (
  <Path key={path} d={path} {...line} strokeWidth={strokeWidth} stroke={color} />
)

const square = '0 0 24 24'
const tallGrid = '0 -960 960 960'

const coin = [
  <Circle key="rim" cx={11.5} cy={11} r={11} fill="#FFE66F" />,
  <Circle key="face" cx={11.5} cy={11} r={8.8} fill="#FCAA17" />,
]
const spiral =
  'M28.5 28.5A4 4 0 0 1 36.5 28.5A8 8 0 0 1 20.5 28.5A12 12 0 0 1 44.5 28.5A16 16 0 0 1 12.5 28.5'
const book = 'M4 5A2 2 0 0 1 6 3H12V5H6V16H18V12H20V21H6A2 2 0 0 1 4 19ZM6 18V19H18V18Z'
const heart =
  'M8 14C3.5 10.8 1.8 8.7 1.8 6.2A3.3 3.3 0 0 1 8 4.4A3.3 3.3 0 0 1 14.2 6.2C14.2 8.7 12.5 10.8 8 14Z'
const thumb =
  'M4 12.5H8V24H4ZM10 12.5L14.5 3.5A2.6 2.6 0 0 1 17 6.4L16.3 10.5H23.2A2.3 2.3 0 0 1 25.4 13.4L23.2 21.8A3 3 0 0 1 20.3 24H10Z'

/** Icons of Morvela, a reading app that shares this kit. */
export const customIcons = {
  Chapter: draw(square, fill('M4 6H20V8H4ZM4 11H15V13H4ZM4 16H10V18H4Z')),
  Font: draw(
    '0 0 24 23',
    fill('M.5 20L6.5 3H8.5L14.5 20H12.2L10.7 15.6H4.3L2.8 20ZM5 13.5H10L7.5 6.2Z'),
    fill('M14.8 20L18.1 10H19.4L22.7 20H20.9L20.2 17.6H17.3L16.6 20ZM17.8 16H19.7L18.75 12.7Z'),
  ),
  MuteOutline: draw(
    tallGrid,
    fill('M120 -370V-590H270L460 -770V-190L270 -370Z'),
    stroke('M570 -600A170 170 0 0 1 570 -360M650 -710A300 300 0 0 1 650 -250M140 -860L820 -120', 64),
  ),
  GraphicEq: draw(
    tallGrid,
    stroke('M160 -540V-420M320 -680V-280M480 -800V-160M640 -640V-320M800 -560V-400', 80),
  ),
  Apple: draw('0 0 21 20', fill(applePath, 'white')),
  Google: icons.Google,
  Email: draw(
    '0 0 20 20',
    fill('M2 4H18A1 1 0 0 1 19 5V5.4L10 11.3L1 5.4V5A1 1 0 0 1 2 4Z', 'white'),
    fill('M1 7.2V15A1 1 0 0 0 2 16H18A1 1 0 0 0 19 15V7.2L10 13.1Z', 'white'),
  ),
  Morvela: draw(
    '0 0 57 57',
    <Rect key="ground" width={57} height={57} fill="#FF4E92" />,
    stroke(spiral, 4.5, 'white'),
  ),
  MorvelaPink: draw('0 0 57 57', stroke(spiral, 4.5, '#FF4E92')),
  CoinIcon: draw(
    '0 0 23 22',
    ...coin,
    fill(
      'M11.5 5.5L12.97 9.28L17.02 9.51L13.88 12.07L14.91 15.99L11.5 13.8L8.09 15.99L9.12 12.07L5.98 9.51L10.03 9.28Z',
      '#FFE66F',
    ),
  ),
  GoldCheckIcon: draw(
    '0 0 23 22',
    ...coin,
    // Remove the `fill: 'none'` of `line`, so that the icon's colour fills the area between the arms of the check mark.
    <Path key="check" d="M7 11.3L10.2 14.5L16 8" {...line} fill={undefined} stroke="white" />,
  ),
  SparklesIcon: draw(
    '0 0 19 18',
    stroke('M7.5 1.5C8 6 9.5 7.5 14 8C9.5 8.5 8 10 7.5 14.5C7 10 5.5 8.5 1 8C5.5 7.5 7 6 7.5 1.5Z', 1.4),
    stroke(
      'M15 11C15.2 13.2 15.8 13.8 18 14C15.8 14.2 15.2 14.8 15 17C14.8 14.8 14.2 14.2 12 14C14.2 13.8 14.8 13.2 15 11Z',
      1,
    ),
  ),
  AppleWhite: draw('0 0 21 20', fill(applePath, 'white')),
  AppleBlack: icons.AppleBlack,
  Comment: draw('0 0 24 22', stroke('M3 2H21V16H8L3 20Z', 2)),
  CommentV2: draw('0 0 16 16', stroke('M8 2A6 6 0 1 0 11 13.2L14 14L13.2 11A6 6 0 0 0 8 2Z', 1.2, '#D7D7DD')),
  Tag: draw(square, stroke('M9.5 4L7.5 20M16.5 4L14.5 20M4.5 9H20.5M3.5 15H19.5', 1.8, '#8E8E92')),
  Cart: draw(
    square,
    stroke('M2 3H5L7.5 15H18.5L21 7H6', 2, 'white'),
    <Circle key="back" cx={9} cy={19.5} r={2} stroke="white" strokeWidth={2} />,
    <Circle key="front" cx={17} cy={19.5} r={2} stroke="white" strokeWidth={2} />,
  ),
  Magnifier: draw(
    square,
    stroke('M15.5 15.5L21 21M17.5 10.5A7 7 0 1 1 3.5 10.5A7 7 0 1 1 17.5 10.5Z', 1.5, '#8E8E92'),
  ),
  ClosedEye: draw(
    '0 0 18 18',
    stroke(
      'M2 7.5C4 10.5 6.3 12 9 12S14 10.5 16 7.5M9 12V14.5M4.6 10.6L3.2 12.6M13.4 10.6L14.8 12.6',
      1.4,
      '#A1A1A1',
    ),
  ),
  OpenedEye: draw(
    '0 0 18 18',
    stroke(
      'M1.8 10C3.8 7.2 6.2 5.8 9 5.8S14.2 7.2 16.2 10C14.2 12.8 11.8 14.2 9 14.2S3.8 12.8 1.8 10Z',
      1.4,
      '#A1A1A1',
    ),
    stroke('M9 5.8V3.2M4.4 7.3L3 5.2M13.6 7.3L15 5.2', 1.4, '#A1A1A1'),
    <Circle key="pupil" cx={9} cy={10} r={2} fill="#A1A1A1" />,
  ),
  MorvelaTV: draw('0 0 21 22', stroke('M4.5 12V4L17.5 11L4.5 18.5V16.5', 3.2, 'white')),
  Like: draw(
    '0 0 16 16',
    <Defs key="paint">
      <LinearGradient id="like" x1="0" y1="0" x2="0" y2="1">
        <Stop offset="0" stopColor="#FF6680" />
        <Stop offset="1" stopColor="#E61739" />
      </LinearGradient>
    </Defs>,
    <Circle key="disc" cx={8} cy={8} r={8} fill="url(#like)" />,
    <G key="heart" transform="translate(3.6 3.6) scale(.55)">
      {fill(heart, 'white')}
    </G>,
  ),
  LibraryPlusIcon: draw(square, fill(book, 'white'), stroke('M18 3V9M15 6H21', 1.4, 'white')),
  LibraryCheckIcon: draw(square, fill(book, '#66BE9E'), stroke('M15 6L17.2 8.2L21.2 3.8', 1.4, '#66BE9E')),
  ArrowDown: draw(square, stroke('M6 9L12 15L18 9', 2, '#C1C1C1')),
  RadioEmpty: draw('0 0 22 22', <Circle key="ring" cx={11} cy={11} r={10} {...line} />),
  RadioSelected: draw(
    square,
    <Circle key="ring" cx={13} cy={13} r={10} {...line} />,
    <Circle key="disc" cx={13} cy={13} r={7} />,
  ),
  SortArrows: draw(
    '0 0 16 16',
    stroke('M5 3V13M2.5 10.5L5 13L7.5 10.5M11 13V3M8.5 5.5L11 3L13.5 5.5', 1, '#DFDFDF'),
  ),
  ThumbDown: draw(
    '0 0 29 28',
    <G key="turned" transform="rotate(180 14.5 14)">
      {fill(thumb)}
    </G>,
  ),
  ThumbUp: draw('0 0 29 28', fill(thumb)),
  DoubleThumbUp: draw(
    '0 0 29 28',
    <G key="behind" transform="translate(-1.5 -1.5) scale(.8)">
      {stroke(thumb, 1.6)}
    </G>,
    <G key="before" transform="translate(7 6.5) scale(.8)">
      {fill(thumb)}
    </G>,
  ),
  DownloadTray: draw(square, stroke('M12 3V15M7 10.5L12 15.5L17 10.5M3 14V20H21V14', 2)),
  Heart: draw('0 0 16 16', stroke(heart, 1.2, '#D7D7DD')),
  HeartFilled: draw('0 0 16 16', fill(heart, 'white')),
  AddImage: draw(
    square,
    <G key="picture" fillOpacity={0.74}>
      {fill(
        'M3 6A2 2 0 0 1 5 4H13V6H5V18H18V11H20V18A2 2 0 0 1 18 20H5A2 2 0 0 1 3 18ZM6.5 16.5L10 11.5L12.5 14.5L14 13L16.8 16.5ZM18 2H20V5H23V7H20V10H18V7H15V5H18Z',
        'white',
      )}
    </G>,
  ),
  More: draw(square, stroke('M5 12H5.01M12 12H12.01M19 12H19.01', 2, 'white')),
  SquareEdit: draw(
    square,
    fill('M4 6A2 2 0 0 1 6 4H13V6H6V18H18V11H20V18A2 2 0 0 1 18 20H6A2 2 0 0 1 4 18Z'),
    fill('M9 15L9.6 12.1L18.2 3.5A1.4 1.4 0 0 1 20.2 3.5L20.5 3.8A1.4 1.4 0 0 1 20.5 5.8L11.9 14.4Z'),
  ),
  Close: draw(
    square,
    fill(
      'M12 4A8 8 0 1 1 12 20A8 8 0 1 1 12 4ZM9.2 8.2L8.2 9.2L11 12L8.2 14.8L9.2 15.8L12 13L14.8 15.8L15.8 14.8L13 12L15.8 9.2L14.8 8.2L12 11Z',
      '#1B1B1C',
    ),
  ),
} satisfies Record<string, Drawing>

export type CustomIconName = keyof typeof customIcons

export const isCustomIcon = (name: unknown): name is CustomIconName =>
  typeof name === 'string' && Object.hasOwn(customIcons, name)

export const CustomIcon = ({ name, ...look }: IconProps<CustomIconName>) => (
  <DrawnIcon drawing={customIcons[name]} {...look} />
)
