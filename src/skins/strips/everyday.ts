// Headers, footers and strips that span the window: a band across it, and a box in the site's own column.
import {
  color,
  el,
  extend,
  type Rules,
  radius,
  type SkinNode,
  type SkinTable,
  shadow,
  size,
  skin,
} from '../../componentsCore/skin-utils/format'
import {
  bandBorders,
  bg,
  brd,
  content,
  fill,
  inset,
  mobileInset,
  pattern,
  tdr,
  thickness,
  under,
} from '../shared/rules'

export const band = el('div#screenWidthBackground')
/**
 * The outer part only takes the place of the band. Colour, shadow and lines can then go to `_bg`,
 * without repeating the placement in `always`.
 */
export const layeredBand = el('div#screenWidthBackground', {}, el('div._bg'))
/**
 * Among positioned siblings without a z-index the later one is painted on top, so a background
 * goes before the content.
 */
export const column = (...children: SkinNode[]): SkinNode => el('div#centeredContent', {}, ...children)
export const plainParts = [band, column(el('div#bg'), content)]

export const bandShadow = shadow('0 0 5px rgba(0, 0, 0, 0.7)')
/**
 * A skin that uses this text must declare `bg`, `shd` and the three params of `thickness`.
 */
export const shadowedBand = `${fill}background-color:[bg];[shd]  ${bandBorders}`
/**
 * Keeps a box off the band's lines: with `brwt` at 3px and `brwb` at 5px it starts 3px below the
 * top and ends 5px above the bottom.
 */
export const betweenBorders = 'position:absolute;top:[brwt];right:0;bottom:[brwb];left:0;'

export const box = { shd: shadow('0 1px 3px rgba(0, 0, 0, 0.5)'), bg, rd: radius('0'), brw: size('0'), brd }
export const boxRule = `${fill}[shd]  background-color:[bg];[rd]  border:[brw] solid [brd];`

/**
 * `!important` lets the fixed position win over other placements of the strip. Without a value for
 * `--sideways` the left edge is `auto`. The second selector has no space before `%_footer`, so it
 * means the root itself, which then sticks to the bottom of the window.
 */
const fixedInWindow: Rules = {
  '%[data-state~="fixedPosition"]': 'position:fixed !important;left:var(--sideways,auto) !important;z-index:50;',
  '%[data-state~="fixedPosition"]%_footer': 'top:auto;bottom:0;',
}
export const always: Rules = { '%screenWidthBackground': fill, ...fixedInWindow }
export const ownColumn = '%[data-is-absolute-layout="true"] > %centeredContent'
/** Where the site places components itself, the column fills the strip. */
export const placed: Rules = { ...always, [ownColumn]: fill, [`${ownColumn} > %inlineContent`]: fill }

export const blank = skin({ parts: plainParts, css: { ...placed, '%bg': fill } })
/**
 * `pattern` names `[xxx]` and `[tdr]`, so both must be among the params although the rules here
 * don't show them.
 */
const patterned = skin({
  parts: plainParts,
  params: { bgc: bg, xxx: color('color_1'), tdr },
  css: { ...placed, '%screenWidthBackground': `${fill}background-color:[bgc];${pattern}`, '%bg': fill },
})

/**
 * The attribute makes both selectors more specific than the plain `%screenWidthBackground`, so
 * their values win once the state is set.
 */
const scrolled = '%[data-state~="scrolled"] %screenWidthBackground,%[data-preview~="scrolled"] %screenWidthBackground'
/**
 * These five params are declared twice, as `bg` and `bg-scrl` for instance. Both sets start with
 * the same defaults, so scrolling changes nothing until a site gives them different values.
 */
const afterScroll = { bg, ...thickness, shd: shadow('0 0 5px rgba(0, 0, 0, 0.5)') }

/**
 * `placed` is spread first, because a later key replaces the whole text of an earlier one. That is
 * why a new rule for `%screenWidthBackground` repeats `fill`: without it the band would lose its
 * place. `BoxScreen` replaces the content's `fill` in the same way, by an inset of `[brw]`, so
 * that a border of 3px moves the content in by 3px.
 */
const looks: SkinTable = {
  DefaultScreen: skin({
    parts: [layeredBand, column(el('div#bg', {}, el('div._bg-center')), content)],
    params: { bg, shd: bandShadow, ...thickness, bgctr: bg, rd: radius('0') },
    css: {
      ...placed,
      '%_bg': shadowedBand,
      '%bg': fill,
      ...mobileInset('%bg'),
      '%_bg-center': `${betweenBorders}background-color:[bgctr];[rd]`,
    },
  }),
  // Uses a second set of values after the page was scrolled.
  AfterScroll: skin({
    parts: [band, column(content)],
    params: {
      ...afterScroll,
      ...Object.fromEntries(Object.entries(afterScroll).map(([name, param]) => [`${name}-scrl`, param])),
    },
    css: {
      ...placed,
      '%screenWidthBackground': `${fill}background-color:[bg];${bandBorders}[shd]`,
      [scrolled]:
        'background-color:[bg-scrl];border-top:[brwt-scrl] solid [brd-scrl];' +
        'border-bottom:[brwb-scrl] solid [brd-scrl];[shd-scrl]',
      '%[data-state~="transition-allowed"] %screenWidthBackground': 'transition:all 0.3s ease;',
    },
  }),
  BlankScreen: blank,
  TransparentScreen: blank,
  BoxScreen: skin({
    parts: plainParts,
    params: box,
    css: { ...placed, '%bg': `${boxRule}box-sizing:border-box;`, [`${ownColumn} > %inlineContent`]: inset('[brw]') },
  }),
  LineBottomScreen: extend(blank, {
    params: { brd, bg, xxx: bg, tdr },
    css: {
      '%screenWidthBackground': `${fill}border-bottom:1px solid [brd];`,
      '%bg': `${fill}background-color:[bg];${pattern}`,
    },
  }),
  LineTopScreen: extend(blank, {
    params: { brd, xxx: bg, tdr, bg },
    css: {
      '%screenWidthBackground': `${fill}border-top:1px solid [brd];${pattern}`,
      '%bg': `${fill}background-color:[bg];`,
    },
  }),
  NoiseScreen: patterned,
  SolidScreen: patterned,
}

export const stripSkins: SkinTable = under('wysiwyg.viewer.skins.screenwidthcontainer.', looks)
