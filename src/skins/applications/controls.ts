// The small controls that parts of older applications draw inside themselves: icons, switches and share buttons.
import { el, type Rules, type SkinTable, skin } from '../../componentsCore/skin-utils/format'

/**
 * Builds the style rules and elements for the small controls, mainly a button with an icon and a
 * text beside it. The rules for its sizes come from one function that is run for four heights, and
 * those for its colours from the table of brands, where each pair is the colour at rest and under
 * the pointer. The skins are found by their string keys, which the skin in blogs.ts also names, so
 * a renamed key must change there too.
 */
const brands = {
  facebook: ['#395799', '#405fa2'],
  'google-plus': ['#e33800', '#ed3e05'],
  linkedin: ['#007fb1', '#048abf'],
  pinterest: ['#ce1e1f', '#d92526'],
  twitter: ['#42c8f6', '#59cef6'],
  whatsapp: ['#25d366', '#1fdf67'],
  like: ['#FFFFFF', '#FFFFFF'],
  'like-clicked': ['#FFFFFF', '#FFFFFF'],
  unlike: ['#FFFFFF', '#FFFFFF'],
}
/**
 * These types are white in the table above, so the white text of the other buttons couldn't be
 * read on them.
 */
const likes = ['like', 'like-clicked', 'unlike']

/** The icon is as wide as the button is high, and the text is a third of it. */
function buttonOfSize(side: number): Rules {
  const button = `%_size-${side}%button`
  // Serves as font size and as the space after the texts. A height of 28 gives 9.8px and 40 gives
  // 14px; rounding to one decimal removes the long tails of floating point numbers, and Number
  // drops a trailing zero.
  const gap = `${Number((side * 0.35).toFixed(1))}px`
  // Joins one selector for each of the three white types, so a single rule covers them.
  const inBlack = (part: string) => likes.map(type => `%_type-${type}${button} %buttonTextWrapper ${part}`).join(',')
  // The icon is positioned absolutely and takes no space, so the padding of one button height on
  // its side keeps the text from sliding under it. Each key contains the height, which lets the
  // rules of all sizes be merged without replacing each other.
  return {
    [button]: `border-radius:4px;height:${side}px;position:relative;`,
    [`%_direction-ltr${button}`]: `padding-left:${side}px;`,
    [`%_direction-rtl${button}`]: `padding-right:${side}px;`,
    [`%_border-radius-editable${button}`]: 'border-radius:inherit;',
    [`${button}:hover`]: 'cursor:pointer;',
    [`${button} %buttonIcon`]: `height:100%;position:absolute;width:${side}px;`,
    [`%_direction-ltr${button} %buttonIcon`]: 'left:0;',
    [`%_direction-rtl${button} %buttonIcon`]: 'right:0;',
    [`%_type-like-clicked${button} %buttonIcon`]: 'animation-name:heartbeat;animation-duration:0.5s;',
    [`${button} %buttonTextWrapper`]:
      `font-size:${gap};line-height:${side}px;overflow:hidden;text-overflow:ellipsis;white-space:nowrap;` +
      'color:#fff;',
    [`%_direction-ltr${button} %buttonTextWrapper %buttonLabel`]: `padding-right:${gap};`,
    [`%_direction-rtl${button} %buttonTextWrapper %buttonLabel`]: `padding-left:${gap};`,
    [`%_label-empty${button} %buttonTextWrapper %buttonLabel`]: 'display:none;',
    [inBlack('%buttonLabel')]: 'color:#000000;',
    [`%_direction-ltr${button} %buttonTextWrapper %buttonExtraInfo`]: `padding-right:${gap};margin-left:1px;`,
    [`%_direction-rtl${button} %buttonTextWrapper %buttonExtraInfo`]: `padding-left:${gap};margin-right:1px;`,
    [`%_extraInfo-empty${button} %buttonTextWrapper %buttonExtraInfo`]: 'display:none;',
    [inBlack('%buttonExtraInfo')]: 'color:#000000;',
  }
}

/**
 * The toggle has both parts in the page, and data-state decides which one is displayed. In the
 * share button, the hover colour excludes the active state, so a pressed button goes back to its
 * resting colour.
 */
export const appControlSkins: SkinTable = {
  'quvapps.integration.skins.IconSkin': skin({ parts: [el('img#img')] }),
  'quvapps.integration.skins.ImageButtonSkin': skin({}),
  'quvapps.integration.skins.ToggleSkin': skin({
    parts: [el('div#on._label'), el('div#off')],
    css: {
      '%on,%off': 'border:0;background:none;font:inherit;color:inherit;text-decoration:underline;',
      '%[data-state="on"] > %off': 'display:none;',
      '%[data-state="off"] > %off': 'display:block;padding-top:3px;cursor:pointer;',
      '%[data-state="on"] > %on': 'display:block;padding-top:3px;cursor:pointer;',
      '%[data-state="off"] > %on': 'display:none;',
    },
  }),
  'wysiwyg.viewer.skins.IconLeftImageButtonWithText': skin({
    parts: [
      el(
        'div#button',
        {},
        el('img#buttonIcon'),
        el('div#buttonTextWrapper', {}, el('span#buttonLabel'), el('span#buttonExtraInfo')),
      ),
    ],
    css: {
      '%button': '-webkit-appearance:none;-moz-appearance:none;border:0;padding:0;font-family:inherit;',
      ...Object.assign({}, ...[28, 32, 36, 40].map(buttonOfSize)),
      ...Object.fromEntries(
        Object.entries(brands).flatMap(([brand, [rest, hover]]) => [
          [`%button%_type-${brand}`, `background-color:${rest};`],
          [`%button%_type-${brand}:hover:not(:active)`, `background-color:${hover};`],
        ]),
      ),
      '@keyframes %heartbeat':
        'from{animation-timing-function:ease-out;}50%{transform:scale(1.1);}to{transform:scale(1);}',
    },
  }),
}
