// The small drawings of the chat, in the colour of the text around them.
import type { ComponentChildren, JSX, SVGAttributes } from 'preact'

/**
 * Makes drawing components out of a box, a default size and a function that returns the shapes.
 * Each result is a component that takes a size and any other SVG attributes. Shapes take the text
 * colour from the svg element unless they bring their own fill or use the shared stroke settings.
 * The faces go through the same maker and differ only in their hair.
 */
export interface IconProps extends Omit<SVGAttributes<SVGSVGElement>, 'size'> {
  size?: number | string
}
export type Icon = (props: IconProps) => JSX.Element

/** An icon is a drawing in a box, and the size that it has if nobody asks for another. */
export const icon =
  (box: string, size: number | string, drawing: () => ComponentChildren): Icon =>
  ({ size: asked, ...props }) => {
    // A default such as "14x8" is split into width 14 and height 8. "1em" has no x, so it gives a
    // width only, and the height follows it. With a number, or when a size is asked for, the list
    // is empty and both sides get the same value: the arrow at size 20 sits in a 20 by 20 square,
    // its shape kept by the viewBox.
    const [width, height] = asked === undefined && typeof size === 'string' ? size.split('x') : []
    // The caller's attributes are spread last, so they can replace the fill or aria-hidden. The
    // size was taken out before and never reaches the element as an attribute.
    return (
      <svg
        viewBox={`0 0 ${box}`}
        width={width ?? asked ?? size}
        height={height ?? width ?? asked ?? size}
        fill="currentColor"
        aria-hidden="true"
        {...props}
      >
        {drawing()}
      </svg>
    )
  }
/**
 * For paths that are lines, not areas. The fill of "none" is needed because the svg element fills
 * its shapes by default. The width of the line is left to each path.
 */
export const stroke = {
  fill: 'none',
  stroke: 'currentColor',
  'stroke-linecap': 'round',
  'stroke-linejoin': 'round',
} as const

/**
 * The satisfies clause checks that each entry is an icon and still keeps the exact names, so a
 * misspelt icon is a type error.
 */
export const icons = {
  /** A speech bubble with three dots. */
  inboxLogo: icon('23 23.36', '1em', () => (
    <path
      fill-rule="evenodd"
      d="M4 0h15a4 4 0 0 1 4 4v10.5a4 4 0 0 1-4 4h-6.2l-5.1 4.6a.9.9 0 0 1-1.5-.66V18.5H4a4 4 0 0 1-4-4V4a4 4 0 0 1 4-4Zm2.5 7.6a1.7 1.7 0 1 0 0 3.4 1.7 1.7 0 0 0 0-3.4Zm5 0a1.7 1.7 0 1 0 0 3.4 1.7 1.7 0 0 0 0-3.4Zm5 0a1.7 1.7 0 1 0 0 3.4 1.7 1.7 0 0 0 0-3.4Z"
    />
  )),
  mobileCta: icon('84 81', '1em', () => (
    <path d="M42 2C19 2 2 16.5 2 35c0 10.8 5.8 20.2 15 26.2L14 77.5a1.5 1.5 0 0 0 2.2 1.6l17.6-11.7c2.7.4 5.4.6 8.2.6 23 0 40-14.5 40-33S65 2 42 2Z" />
  )),
  arrow: icon('14 8', '14x8', () => <path {...stroke} stroke-width="1.6" d="m1 1 6 6 6-6" />),
  cross: icon('9.7 9.7', '1em', () => <path {...stroke} stroke-width="1.3" d="m1 1 7.7 7.7M8.7 1 1 8.7" />),
  Lightning: icon('11 14', '11x14', () => <path d="M6.8 0 .4 8h4L3.5 14 10.6 5.6H6.3L6.8 0Z" />),
  /** In its own greys. */
  defaultMemberAvatar: icon('1000 1000', '1em', () => (
    <>
      <circle cx="500" cy="500" r="500" fill="#e8e8e8" />
      <circle cx="500" cy="390" r="170" fill="#b5b5b5" />
      <path fill="#b5b5b5" d="M190 840c25-160 150-240 310-240s285 80 310 240a499 499 0 0 1-620 0Z" />
    </>
  )),
  createGroup: icon('36 36', 36, () => (
    <>
      <circle cx="18" cy="12" r="5" />
      <circle cx="8" cy="15" r="3.5" />
      <circle cx="28" cy="15" r="3.5" />
      <path d="M9 29c0-6 4-9 9-9s9 3 9 9H9ZM1 27c0-4.5 3-7 7-7 1 0 1.9.2 2.7.5C8.4 22.4 7 25 7 27H1Zm34 0c0-4.5-3-7-7-7-1 0-1.9.2-2.7.5C27.6 22.4 29 25 29 27h6Z" />
    </>
  )),
} as const satisfies Record<string, Icon>

// Faces for owners without a picture: the colour of the text on white.
const face = (hair: string): Icon =>
  icon('60 60', '1em', () => (
    <>
      <circle cx="30" cy="30" r="30" fill="#fff" />
      <circle cx="30" cy="30" r="30" opacity=".1" />
      <path opacity=".18" d="M8.5 51A30 30 0 0 0 51.5 51C49 43.5 41 40 30 40S11 43.5 8.5 51Z" />
      <path opacity=".55" d={hair} />
      <circle cx="30" cy="26" r="10.5" fill="#fff" />
      <circle cx="30" cy="26" r="10.5" opacity=".12" />
      <circle cx="26.3" cy="25.5" r="1.4" />
      <circle cx="33.7" cy="25.5" r="1.4" />
      <path {...stroke} stroke-width="1.5" d="M26.5 30.3a5 5 0 0 0 7 0" />
    </>
  ))

/**
 * The keys match the svg names of AvatarProp, except createGroup, which is among the icons above.
 * Hair is given in the 60 by 60 box and drawn before the head, so the head covers whatever reaches
 * into its circle.
 */
export const faces = {
  defaultAvatar: face('M18.5 26a11.5 12 0 0 1 23 0c-4-1-7-3.5-9-6.5-3 3.5-8 6-14 6.5Z'),
  avatarNoGender: face('M19 24.5a11 11 0 0 1 22 0c-7-4-15-4-22 0Z'),
  avatarFemale: face('M30 12.5c-9 0-13.5 6.5-13.5 15 0 5-1 9-3 12h33c-2-3-3-7-3-12 0-8.5-4.5-15-13.5-15Z'),
  avatarMale: face(
    'M18.5 25c-.5-8 5-12 11.5-12 8 0 12.5 4.5 11.5 12-1.5-3.5-3-5-4.5-5.5-5 1.5-10 1-14-.5-2 1-3.5 3-4.5 6Z',
  ),
} as const
