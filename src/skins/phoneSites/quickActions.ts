// Bars of quick actions on phones: a row at the window's lower edge, or one button that opens them all.
import {
  color,
  el,
  extend,
  font,
  radius,
  type SkinDefinition,
  type SkinTable,
  skin,
  solidColor,
} from '../../componentsCore/skin-utils/format'
import { unseen } from '../shared/rules'

const icon = '[data-quick-action="icon"]'
const text = '[data-quick-action="text"]'
const action = '[data-quick-action="action"]'
const closed = '%[data-is-open="false"]'
const open = '%[data-is-open="true"]'
const pageEnd = 'body:has(%[data-has-actions="true"]) #SITE_CONTAINER'
/** The browser leaves as much room below what it scrolls to for the keyboard. Else the bar would cover that. */
const scrolled = 'html:has(%[data-has-actions="true"])'
const notices = '#quv-notices'
const closedRow = `${closed} %actionsContainer`
const dim = 'rgba(20, 16, 12, 0.45)'
const count = '% [data-quick-action="count"]'
const news = 'position:absolute;width:9px;height:9px;border-radius:50%;background:#d6342c;box-shadow:0 0 0 2px [bg];'
/**
 * The server's styles contain the designed places of all components. The bar has its own place, so it must override
 * them.
 */
const height = (length: string): string => `top:auto !important;height:${length} !important;`
/** The open bar has room for a second line. */
const wholeName = 'white-space:normal;text-align:start;'
const unread = { 'aria-hidden': true }
const centred = 'display:flex;align-items:center;justify-content:center;'

/** A phone held sideways shows so little of a page that the bar would cover half of it. There, it is low, without names. */
const lowWhereFlat = (place: string): SkinDefinition['mediaQueries'] => [
  {
    query: '@media (max-height: 240px)',
    css: {
      '%': place,
      [`${closed} ${text}`]: unseen,
      [`${open} %actionsContainer`]: 'max-height:calc(100dvh - 52px);',
    },
  },
]

/** A row with as many actions as fit. The others appear above it, with their names. */
const anchored = skin({
  parts: [
    el('div#actionsContainer'),
    el('button#toggle', { type: 'button' }, el('span._dots', unread, '•••'), el('span._cross', unread, '×')),
  ],
  params: {
    bg: color('color_11'),
    brd: color('color_13'),
    txt: solidColor('color_15'),
    main: solidColor('color_18'),
    onMain: solidColor('color_11'),
    fnt: font('font_9'),
    rd: radius('0px'),
  },
  css: {
    '%':
      `[fnt]  [rd]  ${height('calc(56px + env(safe-area-inset-bottom))')}position:fixed;left:0;right:0;bottom:0;box-sizing:border-box;` +
      'padding-bottom:env(safe-area-inset-bottom);display:flex;justify-content:flex-end;background:[bg];color:[txt];' +
      'box-shadow:0 0 0 1px [brd], 0 -6px 24px -12px rgba(0, 0, 0, 0.3);',
    // Hides the bar while a drawer, a dialog or a large picture is open: it would cover that. It can have the focus at
    // once when that closes, but is seen only when that has left.
    '%[data-is-open]': 'transition:opacity 0.15s 0.3s;',
    '[inert] %, %[inert], .media-zoom-mode %': 'visibility:hidden !important;opacity:0;transition:none;',
    // Adds room at the end of the page, so that the bar doesn't cover its last lines.
    [pageEnd]: 'padding-bottom:56px;',
    [scrolled]: 'scroll-padding-bottom:56px;',
    // Notices of what didn't load stay for long, and would cover the actions.
    [`body:has(%[data-has-actions="true"]) ${notices}`]: 'bottom:calc(80px + env(safe-area-inset-bottom)) !important;',
    [`body:has(${open}) ${notices}`]: 'visibility:hidden;',
    '%actionsContainer': 'display:flex;flex:1;min-width:0;',
    [`% ${action}`]:
      `${centred}${height('auto')}position:relative;flex:1 1 0;min-width:0;flex-direction:column;gap:3px;padding:0 4px;` +
      'box-sizing:border-box;' +
      'font:inherit;font-size:11px;line-height:1.2;color:inherit;text-decoration:none;background:none;border:0;cursor:pointer;',
    [`% ${icon}`]: `${centred}flex:none;position:relative;width:22px;height:22px;color:var(--action-color, [main]);`,
    [`% ${icon} svg`]: 'width:100%;height:100%;fill:currentColor;',
    [`% ${icon} svg *`]: 'fill:inherit;',
    [`% ${text}`]: 'max-width:100%;overflow:hidden;text-overflow:ellipsis;',
    // There is room for two lines. The icons stay in one row, whichever names have a second one.
    [`${closed} ${text}`]:
      'grid-row:3;display:-webkit-box;-webkit-box-orient:vertical;-webkit-line-clamp:2;text-align:center;' +
      'overflow-wrap:anywhere;',
    [`${closed} ${icon}`]: 'grid-row:2;',
    [closedRow]: 'display:grid;grid:1fr auto auto 1fr / auto-flow minmax(0, 1fr);',
    [`${closed} ${action}`]:
      'display:grid;grid-row:1 / -1;grid-template-rows:subgrid;align-content:center;justify-items:center;',
    [count]: `${news}top:-4px;right:-6px;`,
    '%[data-has-news="true"][data-is-open="false"] %toggle::after': `content:"";${news}top:12px;right:14px;`,
    [`% ${action}:active`]: 'opacity:0.6;',
    '%toggle': `${centred}position:relative;flex:0 0 60px;padding:0;font:inherit;color:[main];background:none;border:0;cursor:pointer;`,
    '%_dots': 'font-size:13px;letter-spacing:2px;margin-right:-2px;',
    '%_cross': 'font-size:30px;line-height:1;',
    [`${open} %_dots`]: 'display:none;',
    [`${closed} %_cross`]: 'display:none;',
    // While the bar is open, the page behind it is darkened, and a tap there only closes the bar.
    [open]: `box-shadow:0 0 0 200vmax ${dim};`,
    [`${open}::before`]: 'content:"";position:fixed;inset:0;pointer-events:auto;',
    '%[data-has-more="false"] %toggle': 'display:none;',
    [`${closed}[data-has-more="true"] %actionsContainer > :nth-child(n+5)`]: 'display:none;',
    [`${open} %actionsContainer`]:
      'position:absolute;left:0;right:0;bottom:100%;flex-direction:column;max-height:70vh;overflow:auto;background:[bg];' +
      'box-shadow:0 -1px 0 [brd], 0 -12px 32px -16px rgba(0, 0, 0, 0.4);',
    [`${open} ${action}`]:
      'flex:0 0 52px;flex-direction:row;justify-content:flex-start;gap:16px;padding:0 20px;font-size:15px;border-bottom:1px solid [brd];',
    [`${open} ${text}`]: wholeName,
    '%[data-color-scheme="dark"]': 'background:#1f2328;color:#fff;',
    '%[data-color-scheme="dark"] %actionsContainer': 'background:#1f2328;',
    [`%[data-color-scheme="dark"] ${icon}`]: 'color:var(--action-color, #fff);',
    '%[data-color-scheme="dark"] %toggle': 'color:#fff;',
  },
  mediaQueries: lowWhereFlat(height('calc(34px + env(safe-area-inset-bottom))')),
  exports: { 'max-actions': 5 },
})

const rectangle = extend(anchored, {
  params: { rd: radius('6px') },
  css: {
    [pageEnd]: 'padding-bottom:80px;',
    [scrolled]: 'scroll-padding-bottom:80px;',
    '%': `${anchored.css['%']}left:16px;right:16px;bottom:calc(16px + env(safe-area-inset-bottom));${height('56px')}padding-bottom:0;`,
    [`${open} %actionsContainer`]: `${anchored.css[`${open} %actionsContainer`]}[rd]  bottom:calc(100% + 8px);`,
  },
  mediaQueries: lowWhereFlat(`bottom:4px;${height('34px')}`),
})

/** A slim bar without names. */
const oval = extend(rectangle, {
  params: { rd: radius('24px') },
  css: { '%': `${rectangle.css['%']}${height('48px')}`, [`${closed} ${text}`]: unseen },
})

const round = 'border-radius:50%;box-shadow:0 6px 18px -6px rgba(0, 0, 0, 0.5);'
/** One button, which opens a column of all actions. */
const floating = extend(anchored, {
  css: {
    [pageEnd]: '',
    [scrolled]: '',
    [closedRow]: '',
    [`${closed} ${action}`]: '',
    '%':
      `[fnt]  ${height('52px')}position:fixed;right:16px;bottom:calc(16px + env(safe-area-inset-bottom));width:52px;color:[txt];` +
      'pointer-events:none;',
    '% *': 'pointer-events:auto;',
    '%actionsContainer': 'display:flex;flex-direction:column;align-items:flex-end;gap:12px;',
    [`${closed}[data-has-more="true"] %actionsContainer`]: 'display:none;',
    [`${closed} ${text}`]: unseen,
    [`% ${action}`]:
      `${centred}${height('auto')}position:relative;flex-direction:row-reverse;gap:10px;padding:0;font:inherit;` +
      'font-size:14px;color:inherit;' +
      'text-decoration:none;background:none;border:0;cursor:pointer;',
    [`% ${icon}`]:
      `${centred}${round}flex:none;position:relative;width:52px;height:52px;padding:15px;box-sizing:border-box;color:[onMain];` +
      'background:var(--action-color, [main]);',
    [`${open} ${icon}`]: 'width:44px;height:44px;padding:12px;margin:0 4px;',
    [`${open} ${text}`]:
      `${wholeName}max-width:200px;padding:7px 14px;border-radius:18px;background:[bg];` +
      'box-shadow:0 4px 14px -6px rgba(0, 0, 0, 0.5);',
    // The actions may be higher than the window. The padding keeps their shadows in the box.
    [`${open} %actionsContainer`]:
      'position:absolute;right:-16px;bottom:52px;width:max-content;box-sizing:border-box;padding:16px 16px 12px;' +
      'max-height:calc(100dvh - 68px - env(safe-area-inset-bottom));overflow-y:auto;overscroll-behavior:contain;',
    [`${open} ${action}`]: 'flex:none;',
    [count]: `${news}top:2px;right:2px;`,
    '%[data-has-news="true"][data-is-open="false"] %toggle::after': `content:"";${news}top:2px;right:2px;`,
    [open]: '',
    [`${open}::before`]: `content:"";position:fixed;inset:0;pointer-events:auto;background:${dim};`,
    '%toggle':
      `${centred}${round}position:relative;width:52px;height:52px;padding:0;font:inherit;` +
      'color:[onMain];background:[main];border:0;cursor:pointer;',
  },
  mediaQueries: [
    {
      // A phone held sideways has room for only one action above the button, so they stand beside it.
      query: '@media (orientation: landscape)',
      css: { [`${open} %actionsContainer`]: 'right:48px;bottom:-16px;max-height:100dvh;gap:6px;padding-top:8px;' },
    },
  ],
  exports: {
    'qab-left': 16,
    'qab-right': 16,
    'qab-bottom': 16,
    'has-alignment': 1,
    'text-overflow': 1,
    'max-actions': 5,
    isVertical: 1,
  },
})

const MOBILE_ACTIONS_SKIN = 'wysiwyg.viewer.skins.mobile.MobileActionsMenuSkin'
const bars = 'wysiwyg.viewer.skins.quickActionBar.'

export const quickActionSkins: SkinTable = {
  [`${bars}anchoredSkin`]: anchored,
  [`${bars}rectSkin`]: rectangle,
  [`${bars}ovalSkin`]: oval,
  [`${bars}floatingSkin`]: floating,
  [MOBILE_ACTIONS_SKIN]: anchored,
  // The actions are styled by the bar's skin.
  [`${bars}actionSkin`]: skin({}),
}
