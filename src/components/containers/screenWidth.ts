// Containers that are as wide as the window, with their content in the site's column: header, footer, strips, and that
// of the pages.
import {
  type ComponentDefinition,
  defineComponent,
  fixedPositionContainerMixin,
  inlineContentMixin,
  keys,
  skinBasedComp,
} from '../../componentsCore'
import type { ValuesOf } from '../../componentsCore/defineComponent'
import { focusable } from './a11y'

const skinName = (name: string) => () => `wysiwyg.viewer.skins.screenwidthcontainer.${name}`
const spansScreen = { isScreenWidth: () => true }
const wholeBand = { style: { left: 0, width: '100%' } }

const common = {
  isMobileView: keys.isMobileView,
  isMobileDevice: keys.Device.isMobileDevice,
  siteWidth: keys.siteWidth,
  isMeshLayoutMechanism: keys.Layout.isMeshLayoutMechanism,
  isResponsive: keys.RendererModel.isResponsive,
}
const ownBackground = {
  defaultBackgroundStyle: keys.Container.defaultBackgroundStyle,
  defaultContentArea: keys.Container.defaultContentArea,
}
type Common = ValuesOf<typeof common>
const isPhone = ({ isMobileView, isMobileDevice }: Common): boolean => Boolean(isMobileView || isMobileDevice)
const isPlacedBySite = ({ isMeshLayoutMechanism, isResponsive }: Common): boolean =>
  !isMeshLayoutMechanism && !isResponsive
/** The background and content of these containers are placed inside them. */
const inFlow = (props: Common): object => (isPlacedBySite(props) ? {} : { position: 'relative' })

const HeaderContainer = defineComponent({
  displayName: 'HeaderContainer',
  statics: { compType: 'wysiwyg.viewer.components.HeaderContainer' },
  mixins: [skinBasedComp, inlineContentMixin],
  propTypes: {
    ...common,
    ...ownBackground,
    style: keys.Component.style,
    structure: keys.Component.structure,
    quvTopAdsHeight: keys.QuvAds.quvTopAdsHeight,
    isAfterScroll: keys.HeaderContainer.isAfterScroll,
    isPlayingAllowed: keys.RenderFlags.isPlayingAllowed,
  },
  given: {} as { renderFixedPositionContainers?: boolean },
  getDefaultSkinName: skinName('DefaultScreen'),
  getInitialState: (): { headerHeight?: number; bodyHeight?: number } => ({}),
  ...spansScreen,

  /** Whether the header stays in place. On phones, one that would cover more than half of the page scrolls instead. */
  isFixed(): boolean {
    const { structure, renderFixedPositionContainers = true } = this.props
    const { headerHeight, bodyHeight = 0 } = this.state
    if (!renderFixedPositionContainers || !structure?.layout?.fixedPosition) return false
    return !isPhone(this.props) || typeof headerHeight !== 'number' || headerHeight <= bodyHeight / 2
  },

  getSkinProperties() {
    const { props } = this
    const { isMobileView, quvTopAdsHeight, defaultBackgroundStyle, defaultContentArea, siteWidth } = props
    const { y = 0, zIndex } = props.structure?.layout ?? {}
    const isFixed = this.isFixed()
    const place = isFixed
      ? { position: 'fixed', marginTop: quvTopAdsHeight, top: 0 }
      : isPlacedBySite(props)
        ? { position: 'absolute' }
        : { position: 'relative', marginTop: y }
    const words = [
      isFixed && 'fixedPosition',
      isMobileView && 'mobileView',
      props.isAfterScroll && 'scrolled',
      props.isPlayingAllowed && 'transition-allowed',
    ]
    return {
      '': {
        tagName: 'header',
        style: { ...place, ...(isMobileView && !isFixed && { transform: '' }), ...(zIndex && { zIndex }) },
        'data-is-absolute-layout': isPlacedBySite(props),
        'data-is-mobile': isPhone(props),
        'data-state': words.filter(Boolean).join(' '),
        'data-site-width': siteWidth,
        'data-header-top': y,
      },
      screenWidthBackground: wholeBand,
      bg: { style: defaultBackgroundStyle },
      inlineContent: { children: this.getChildrenRenderer({ contentArea: defaultContentArea }) },
    }
  },

  /**
   * Called after each layout. The sizes matter only on phones: elsewhere they would render the header again for
   * nothing.
   */
  measureComponent(element: HTMLElement) {
    if (!isPhone(this.props)) return
    const headerHeight = element.clientHeight
    const bodyHeight = element.ownerDocument.body.clientHeight
    if (headerHeight !== this.state.headerHeight || bodyHeight !== this.state.bodyHeight) {
      this.setState({ headerHeight, bodyHeight })
    }
  },
})

const FooterContainer = defineComponent({
  displayName: 'FooterContainer',
  statics: { compType: 'wysiwyg.viewer.components.FooterContainer' },
  mixins: [skinBasedComp, fixedPositionContainerMixin, inlineContentMixin],
  propTypes: { ...common, ...ownBackground, style: keys.Component.style, structure: keys.Component.structure },
  getDefaultSkinName: skinName('DefaultScreen'),
  ...spansScreen,

  getSkinProperties() {
    const { props } = this
    const { defaultBackgroundStyle, defaultContentArea, siteWidth } = props
    const { fixedPosition, overflow, zIndex } = props.structure?.layout ?? {}
    return {
      '': {
        tagName: 'footer',
        className: this.classSet({ footer: true }),
        tabIndex: focusable.tabIndex,
        style: {
          ...focusable.style,
          ...(fixedPosition ? { top: 'auto' } : { bottom: 'auto', ...inFlow(props), ...(overflow && { overflow }) }),
          ...(zIndex && { zIndex }),
          ...(isPhone(props) && { left: 0 }),
        },
        'data-site-width': siteWidth,
        'data-fixedposition': Boolean(fixedPosition),
        'data-isrunninginmobile': isPhone(props),
        'data-is-absolute-layout': isPlacedBySite(props),
      },
      screenWidthBackground: wholeBand,
      centeredContent: { style: { width: '100%' } },
      bg: { style: defaultBackgroundStyle },
      inlineContent: { children: this.getChildrenRenderer({ contentArea: defaultContentArea }) },
    }
  },
})

const mobileWord = {
  getInitialState(this: { props: Common }) {
    return { $mobile: this.props.isMobileView ? 'mobileView' : '' }
  },
}

/** A strip across the page. */
const ScreenWidthContainer = defineComponent({
  displayName: 'QuvScreenWidthContainer',
  statics: { compType: 'wysiwyg.viewer.components.ScreenWidthContainer' },
  mixins: [skinBasedComp, inlineContentMixin],
  propTypes: { ...common, ...ownBackground },
  getDefaultSkinName: skinName('DefaultScreen'),
  ...spansScreen,
  ...mobileWord,
  getSkinProperties() {
    const { props } = this
    return {
      // The skins use this attribute: they fill the strip only on sites without grids.
      '': {
        'data-is-mobile': isPhone(props),
        'data-site-width': props.siteWidth,
        'data-is-absolute-layout': isPlacedBySite(props),
        style: { left: 0 },
      },
      bg: { style: props.defaultBackgroundStyle },
      inlineContent: { children: this.getChildrenRenderer({ contentArea: props.defaultContentArea }) },
    }
  },
})

/** Contains the page group, which contains the pages. */
const PagesContainer = defineComponent({
  displayName: 'PagesContainer',
  statics: { compType: 'wysiwyg.viewer.components.PagesContainer' },
  mixins: [skinBasedComp],
  propTypes: common,
  getDefaultSkinName: skinName('TransparentScreen'),
  ...spansScreen,
  ...mobileWord,
  ignoreDimensions(): boolean {
    return Boolean(this.props.isMeshLayoutMechanism)
  },
  getSkinProperties() {
    const { isMeshLayoutMechanism, isResponsive, siteWidth, children } = this.props
    const style = inFlow(this.props)
    return {
      '': {
        ...focusable,
        style: { ...focusable.style, ...style },
        'data-is-mobile': isPhone(this.props),
        'data-is-mesh': Boolean(isMeshLayoutMechanism),
        'data-site-width': siteWidth,
        ...(!isResponsive && { tagName: 'main' }),
      },
      screenWidthBackground: { style: { left: 0 } },
      centeredContent: { style },
      inlineContent: { style, children },
      bg: { style: { display: 'none' } },
    }
  },
})

export const screenWidthContainers: readonly ComponentDefinition[] = [
  HeaderContainer,
  FooterContainer,
  ScreenWidthContainer,
  PagesContainer,
]
