// Boxes and strips that show one of several slides or states. Slide shows have arrows, and a dot for each slide.
import {
  color,
  el,
  extend,
  radius,
  type SkinDefinition,
  type SkinTable,
  shadow,
  skin,
  solidColor,
} from '../../componentsCore/skin-utils/format'
import { areaSkins } from '../areas/everyday'
import { fill, under } from '../shared/rules'

const slides = [el('div#background'), el('div#inlineContentParent', {}, el('div#inlineContent'))]
/** The browser lays out responsive sites, and such a box is as high as what it shows. */
const grows = { '%[data-is-responsive="true"]': 'display:grid;' }
const states = skin({ parts: slides, css: { ...grows, '%background,%inlineContentParent,%inlineContent': fill } })

const SLIDE = 'wysiwyg.common.components.boxSlideShowSlide.viewer.skins.boxSlideShowSlideSkin'
const arrow =
  'position:absolute;top:calc(50% - 24px);width:48px;height:48px;padding:0;border:0;background:none;color:[arrowColor];' +
  'font:300 44px/40px Georgia, serif;cursor:pointer;pointer-events:auto;'
const dot =
  'box-sizing:content-box;width:8px;height:8px;margin:0;padding:0;border:8px solid transparent;border-radius:50%;' +
  'background:[dotsColor] padding-box;opacity:0.5;cursor:pointer;pointer-events:auto;transition:transform 0.2s, opacity 0.2s;'

/** The signs of the arrows turn by themselves where the page is read from right to left. */
const thinArrows = skin({
  parts: [
    ...slides,
    el('div#shownOnAllSlides'),
    el('div#navigationArrows', {}, el('button#prevButton'), el('button#nextButton')),
    el('div#navigationDots'),
  ],
  params: {
    arrowColor: solidColor('color_11'),
    dotsColor: solidColor('color_11'),
    rd: radius('0'),
    shd: shadow('none'),
  },
  css: {
    ...grows,
    '%': '[rd]  [shd]',
    '%background,%inlineContentParent,%inlineContent': `${fill}border-radius:inherit;`,
    // In a grid, what all slides show lies over them.
    '%inlineContentParent,%shownOnAllSlides': 'grid-area:1 / 1;',
    // The slides below the arrows can still be clicked.
    '%shownOnAllSlides,%navigationArrows': `${fill}pointer-events:none;`,
    '%shownOnAllSlides > *': 'pointer-events:auto;',
    '%prevButton,%nextButton': arrow,
    '%navigationDots':
      'position:absolute;left:0;right:0;bottom:8px;display:flex;justify-content:center;align-items:center;pointer-events:none;',
    '%navigationDots > button': dot,
    '%navigationDots > button:hover,%navigationDots > button[aria-current="true"]': 'opacity:1;',
  },
  mediaQueries: [
    {
      // The border is room for the finger. In a forced colour, it would cover the next dot.
      query: '@media (forced-colors: active)',
      css: { '%navigationDots > button': 'forced-color-adjust:none;background-color:ButtonText;' },
    },
  ],
})
const largeSelectedDot: SkinDefinition = extend(thinArrows, {
  css: { '%navigationDots > button[aria-current="true"]': 'opacity:1;transform:scale(1.66);' },
})

const line = 'linear-gradient([arrowColor], [arrowColor])'

const looks: SkinTable = {
  thinArrowsSkin: thinArrows,
  thinArrowsLargeSelectedCircleSkin: largeSelectedDot,
  longArrowsLargeSelectedCircleSkin: extend(largeSelectedDot, {
    css: {
      '%prevButton,%nextButton': `${arrow}width:64px;background:${line} center 25px / 48px 1px no-repeat;`,
      '%prevButton': 'text-align:start;text-indent:4px;',
      '%nextButton': 'text-align:end;padding-inline-end:4px;',
    },
    exports: {
      slide: { skin: SLIDE, styleGroup: 'inherit' },
      arrowWidthToHeightRatio: 0.3,
      arrowWidthToSizeRatio: 0.7,
      selectedButtonSizeRatio: 1.66,
    },
  }),
  squareButtonsSkin: extend(thinArrows, {
    params: { bg: color('color_15', { alpha: 0.6 }) },
    css: {
      '%prevButton,%nextButton': `${arrow}background:[bg];`,
      '%navigationDots > button': `${dot}border-radius:0;`,
    },
  }),
}

export const slideBoxSkins: SkinTable = {
  ...under('wysiwyg.common.components.boxSlideShow.viewer.skins.', looks),
  ...under('wysiwyg.common.components.stripSlideShow.viewer.skins.', looks),
  ...under('wysiwyg.common.components.statebox.viewer.skins.', { StateBoxSkin: states, StateStripSkin: states }),
  [SLIDE]: areaSkins['wysiwyg.viewer.skins.mediaContainer.DefaultMediaContainer']!,
}
