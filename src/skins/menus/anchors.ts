// The anchors menu: a dot, a name or both for each anchor. Its colour contrasts with the background.
import {
  el,
  extend,
  font,
  type Rules,
  type SkinDefinition,
  type SkinTable,
  skin,
  solidColor,
} from '../../componentsCore/skin-utils/format'
import { under, unseen } from '../shared/rules'

/**
 * Builds the looks of a vertical list of anchor links in layers: plain names first, then a ring
 * before each name, then variants that hide the names, join the rings with a line or show a name
 * on hover. The root holds the text colour, links inherit it and rings take it through
 * currentColor, so a new data-behind value recolours names and rings together. A separate item
 * skin supplies the link and its label.
 */
const family = 'wysiwyg.common.components.verticalanchorsmenu.viewer.skins.'
const atRight = '%[data-side="right"]'
/**
 * The presence of the attribute is enough, whatever its value. Even aria-current="false" would
 * match, so the other links must not have it.
 */
const reached = '% a[aria-current]'

/**
 * The min-width of 0 lets a link become narrower than its text. Without it, long names would widen
 * the link and never end in an ellipsis.
 */
const names = skin({
  parts: [el('ul#menuItems')],
  params: {
    fnt: font('font_9'),
    txt: solidColor('color_15'),
    dark: solidColor('color_15'),
    bright: solidColor('color_11'),
  },
  css: {
    '%': '[fnt]  color:[txt];transition:color 0.3s;',
    '%[data-behind="bright"]': 'color:[dark];',
    '%[data-behind="dark"]': 'color:[bright];',
    '%menuItems': 'list-style:none;margin:0;padding:0;height:100%;display:flex;flex-direction:column;',
    '% li': 'position:relative;flex:1 0 24px;display:flex;',
    '% a':
      'position:relative;flex:1;min-width:0;display:flex;align-items:center;gap:10px;color:inherit;text-decoration:none;',
    [`${atRight} a`]: 'flex-direction:row-reverse;',
    '% span': 'white-space:nowrap;overflow:hidden;text-overflow:ellipsis;opacity:0.75;transition:opacity 0.2s;',
    '% a:hover span, % a:focus-visible span': 'opacity:1;',
    [`${reached} span`]: 'opacity:1;text-decoration:underline;text-underline-offset:0.35em;',
  },
  exports: { item: { skin: `${family}VerticalAnchorsMenuItemSkin` } },
})
const look = (css: Rules, base: SkinDefinition = names): SkinDefinition => extend(base, { css })

/** A ring for each anchor. That of the current one is filled. */
const dots = look({
  '% a::before':
    'content:"";flex:none;box-sizing:border-box;width:10px;height:10px;margin:0 7px;border:1.5px solid currentColor;border-radius:50%;' +
    'transition:transform 0.2s, background-color 0.2s;',
  '% a:hover::before': 'transform:scale(1.3);',
  [`${reached}::before`]: 'background-color:currentColor;transform:scale(1.3);',
  [`${reached} span`]: 'opacity:1;',
})
const dotsAlone = look({ '% span': unseen }, dots)

export const anchorsMenuSkins: SkinTable = under(family, {
  VerticalAnchorsMenuTextSkin: names,
  VerticalAnchorsMenuSymbolWithTextSkin: dots,
  VerticalAnchorsMenuSymbolSkin: dotsAlone,
  VerticalAnchorsMenuLinkedNoTextSkin: look(
    {
      '% li + li::before':
        'content:"";position:absolute;left:11.25px;bottom:calc(50% + 8px);width:1.5px;height:calc(100% - 16px);' +
        'background:currentColor;opacity:0.5;',
      [`${atRight} li + li::before`]: 'left:auto;right:11.25px;',
    },
    dotsAlone,
  ),
  /**
   * The name appears beside its dot on hover. It is transparent before, and not `visibility:hidden`, so that screen
   * readers can always read it.
   */
  VerticalAnchorsMenuSymbolWithHiddenTextSkin: look(
    {
      '% span':
        'position:absolute;left:100%;white-space:nowrap;opacity:0;pointer-events:none;transform:translateX(-6px);' +
        'transition:opacity 0.2s, transform 0.2s;',
      [`${atRight} span`]: 'left:auto;right:100%;transform:translateX(6px);',
      '% a:hover span, % a:focus-visible span': 'opacity:1;transform:none;',
      [`${reached} span`]: '',
    },
    dots,
  ),
  VerticalAnchorsMenuItemSkin: skin({ parts: [el('a#link', {}, el('span#label'))], css: {} }),
})
