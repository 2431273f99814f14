// Formatted text. Its markup is prepared once and stands in the skin as it is.
import { defineComponent, defineMixin, keys, skinBasedComp } from '../../componentsCore'
import { resolveColor } from '../../coreUtils/colors'
import { a11yProps } from '../containers/a11y'
import { markupOf } from './markup'
import { getTextCss, getTextFonts } from './textStyle'

const clips = (style: Readonly<Record<string, unknown>>, axis: 'x' | 'y'): boolean =>
  style[`overflow-${axis}`] === 'hidden' || style[`overflow${axis.toUpperCase()}`] === 'hidden'

/** For all components that are mostly text. They give `getContent`: markup, or elements. */
export const textCompMixin = defineMixin({
  mixins: [skinBasedComp],
  statics: { getCompCss: getTextCss, getCompFonts: getTextFonts },
  propTypes: {
    style: keys.Component.style, scale: keys.Component.scale, compData: keys.Component.compData, compProp: keys.Component.compProp,
    isMobileView: keys.isMobileView, isPreviewMode: keys.isPreviewMode, isResponsive: keys.RendererModel.isResponsive,
    componentViewMode: keys.RenderFlags.componentViewMode, rotationInDegrees: keys.Component.rotationInDegrees,
  },
  getDefaultSkinName: () => 'wysiwyg.viewer.skins.WRichTextNewSkin',

  getSkinProperties() {
    const { compData, compProp, isResponsive, title } = this.props
    const holder = this.findSkin()?.react.length ? 'richTextContainer' : ''
    const root = { ...a11yProps(compData?.a11y), 'aria-level': compData?.a11y?.level, title, ...(isResponsive ? this.responsiveRoot(!holder) : this.placedRoot(!holder)) }
    const content = this.getContent()
    const text = {
      className: compProp?.overrideAlignment && this.classSet({ [`override-${compProp.overrideAlignment}`]: true }),
      ...(typeof content === 'string' ? { dangerouslySetInnerHTML: { __html: content } } : { children: content }),
    }
    return holder ? { '': root, [holder]: text } : { '': { ...root, ...text } }
  },

  /** The empty space of a text box lets the pointer through to what lies behind it. */
  responsiveRoot(isBare: boolean) {
    return { style: isBare && this.props.componentViewMode !== 'editor' ? { pointerEvents: 'none' } : {} }
  },
  placedRoot(isBare: boolean) {
    const { style = {}, compProp, isMobileView, isPreviewMode } = this.props
    const isVertical = Boolean(compProp?.verticalText)
    const smallest = this.getMinSize?.()
    const grows = isVertical && !clips(style, 'x') ? { width: 'auto' } : !clips(style, 'y') && { height: 'auto' }
    return {
      'data-packed': Boolean(compProp?.packed || (isMobileView && isPreviewMode)),
      'data-vertical-text': isVertical,
      ...(smallest && { [isVertical ? 'data-min-width' : 'data-min-height']: smallest }),
      style: { ...grows, ...(smallest && { [isVertical ? 'minWidth' : 'minHeight']: smallest }), ...(isBare && { pointerEvents: 'none' }) },
    }
  },
})

/** Filtering a text is the dearest step of most pages. Its data item keeps the result, also while the page is away. */
const prepared = new WeakMap<object, { inputs: readonly unknown[]; markup: string }>()

export const WRichText = defineComponent({
  displayName: 'WRichText',
  statics: { compType: 'wysiwyg.viewer.components.WRichText' },
  mixins: [textCompMixin],
  propTypes: {
    links: keys.WRichText.Links, colorsMap: keys.Theme.colorsMap, fontsMap: keys.Fonts.fontsMap, isMeshLayoutMechanism: keys.Layout.isMeshLayoutMechanism,
  },

  getContent(): string {
    const { compData, compProp, links, colorsMap, fontsMap, isMobileView, isPreviewMode, scale } = this.props
    if (!compData) return ''
    const inputs = [compProp, links, isPreviewMode, isMobileView, ...(isMobileView ? [colorsMap, fontsMap, scale] : [])]
    const known = prepared.get(compData)
    if (known?.inputs.every((input, at) => input === inputs[at])) return known.markup

    const { overrideColor, brightness, verticalText } = compProp ?? {}
    const mobileLook = { colors: colorsMap, fonts: fontsMap, overrideColor: overrideColor && resolveColor(overrideColor, colorsMap), brightness, scale }
    const markup = markupOf({
      text: compData.text,
      links,
      isVertical: Boolean(verticalText),
      mobileLook: isMobileView ? mobileLook : undefined,
      addsImpliedLinks: !compData.noAutoLinkGeneration && !isPreviewMode,
    })
    prepared.set(compData, { inputs, markup })
    return markup
  },

  /** How far the box may shrink around its text. */
  getMinSize(): number {
    const { compProp, style = {}, rotationInDegrees, isMobileView, isPreviewMode, isMeshLayoutMechanism } = this.props
    if (rotationInDegrees) return 0
    const { verticalText, packed, minWidth, minHeight } = compProp ?? {}
    const stored = isMobileView ? 0 : Number(verticalText ? minWidth : minHeight) || 0
    const isPacked = packed || (isMobileView && isPreviewMode)
    return isMeshLayoutMechanism && !isPacked ? stored || (verticalText ? style.width : style.height) || 0 : stored
  },
})
