// The component for formatted text. Its markup is filtered once and then put into the skin.
import type { VNode } from 'preact'
import { defineComponent, defineMixin, keys, skinBasedComp } from '../../componentsCore'
import { a11yProps } from '../containers/a11y'
import { markupOf } from './markup'
import { getTextCss, getTextFonts } from './textStyle'

const clips = (style: Readonly<Record<string, unknown>>, axis: 'x' | 'y'): boolean =>
  style[`overflow-${axis}`] === 'hidden' || style[`overflow${axis.toUpperCase()}`] === 'hidden'

/** The skin without parts. Its text stands right in the root. */
const BARE_SKIN = 'wysiwyg.viewer.skins.WRichTextNewSkin'

/** A mixin for components that are mostly text. They must have `getContent`, which returns markup or elements. */
export const textCompMixin = defineMixin({
  mixins: [skinBasedComp],
  statics: { getCompCss: getTextCss, getCompFonts: getTextFonts },
  propTypes: {
    compData: keys.Component.compData,
    compProp: keys.Component.compProp,
    style: keys.Component.style,
    scale: keys.Component.scale,
    rotationInDegrees: keys.Component.rotationInDegrees,
    isMobileView: keys.isMobileView,
    isPreviewMode: keys.isPreviewMode,
    isResponsive: keys.RendererModel.isResponsive,
    componentViewMode: keys.RenderFlags.componentViewMode,
  },
  given: {} as { title?: string },
  members: {} as { getContent(): string | VNode[]; getMinSize?(): string | number },
  getDefaultSkinName: () => BARE_SKIN,

  getSkinProperties() {
    const { compProp, isResponsive, skin } = this.props
    const holder = this.findSkin()?.react.length ? 'richTextContainer' : ''
    const skinName = holder ? skin : BARE_SKIN
    const place = isResponsive ? this.getResponsiveRootProps(skinName) : this.getRootProps(skinName)
    const root = { ...this.getA11yProps(), ...place }
    const content = this.getContent()
    const text = {
      className: compProp?.overrideAlignment && this.classSet({ [`override-${compProp.overrideAlignment}`]: true }),
      ...(typeof content === 'string' ? { dangerouslySetInnerHTML: { __html: content } } : { children: content }),
    }
    return holder ? { '': root, [holder]: text } : { '': { ...root, ...text } }
  },

  isVerticalText(): boolean {
    return Boolean(this.props.compProp?.verticalText)
  },
  /** Whether the box is only as high as its text. */
  isPacked(): boolean {
    const { compProp, isMobileView, isPreviewMode } = this.props
    return Boolean(compProp?.packed || (isMobileView && isPreviewMode))
  },

  getA11yProps(): Record<string, unknown> {
    return a11yProps(this.props.compData?.a11y)
  },
  /** The pointer goes through the empty parts of the box to components behind it. */
  getResponsiveRootProps(skinName: string | null | undefined): Record<string, unknown> {
    const { componentViewMode, title } = this.props
    return { title, style: skinName === BARE_SKIN && componentViewMode !== 'editor' ? { pointerEvents: 'none' } : {} }
  },
  getRootProps(skinName: string | null | undefined): Record<string, unknown> {
    const isVertical = this.isVerticalText()
    const smallest = this.getMinSize?.()
    return {
      title: this.props.title,
      'data-packed': this.isPacked(),
      'data-vertical-text': isVertical,
      ...(smallest && { [isVertical ? 'data-min-width' : 'data-min-height']: smallest }),
      style: { ...this.getRootStyle(this.props.style), ...(skinName === BARE_SKIN && { pointerEvents: 'none' }) },
    }
  },
  /** What the text changes in the style of its box. */
  getRootStyle(style: Readonly<Record<string, unknown>> = {}): Record<string, unknown> {
    const isVertical = this.isVerticalText()
    const smallest = this.getMinSize?.()
    return {
      ...(isVertical && !clips(style, 'x') ? { width: 'auto' } : !clips(style, 'y') && { height: 'auto' }),
      // WebKit gives a box no width whose text runs in another direction than its own.
      ...(isVertical && { writingMode: 'vertical-rl' }),
      ...(smallest && { [isVertical ? 'minWidth' : 'minHeight']: smallest }),
    }
  },
})

/**
 * The filtered markup of texts, by data item. Filtering takes more time than anything else on most pages, so we keep
 * the result even while another page is shown.
 */
const prepared = new WeakMap<object, { inputs: readonly unknown[]; markup: string }>()

export const WRichText = defineComponent({
  displayName: 'WRichText',
  statics: { compType: 'wysiwyg.viewer.components.WRichText' },
  mixins: [textCompMixin],
  propTypes: {
    links: keys.WRichText.Links,
    colorsMap: keys.Theme.colorsMap,
    fontsMap: keys.Fonts.fontsMap,
    isMeshLayoutMechanism: keys.Layout.isMeshLayoutMechanism,
  },

  getContent(): string {
    const { compData, compProp, links, colorsMap, fontsMap, isMobileView, isPreviewMode, scale } = this.props
    if (!compData) return ''
    const inputs = [compProp, links, isPreviewMode, isMobileView, ...(isMobileView ? [colorsMap, fontsMap, scale] : [])]
    const known = prepared.get(compData)
    if (known?.inputs.every((input, at) => input === inputs[at])) return known.markup

    const { overrideColor, brightness } = compProp ?? {}
    const markup = markupOf({
      text: compData.text,
      links,
      isVertical: this.isVerticalText(),
      mobileLook: isMobileView ? { colors: colorsMap, fonts: fontsMap, overrideColor, brightness, scale } : undefined,
      addsImpliedLinks: !compData.noAutoLinkGeneration && !isPreviewMode,
    })
    prepared.set(compData, { inputs, markup })
    return markup
  },

  /** The smallest width or height that the box may have, whatever its text. */
  getMinSize(): string | number {
    const { compProp, style = {}, rotationInDegrees, isMobileView, isMeshLayoutMechanism } = this.props
    if (rotationInDegrees) return 0
    const { minWidth, minHeight } = compProp ?? {}
    const [smallest, designed] = this.isVerticalText() ? [minWidth, style.width] : [minHeight, style.height]
    const stored = isMobileView ? 0 : Number(smallest) || 0
    return isMeshLayoutMechanism && !this.isPacked() ? stored || designed || 0 : stored
  },
})
