// The components that the viewer adds around the site: roots, anchors, fonts and style sheets.

import { createElement, type VNode } from 'preact'
import { defineComponent, keys } from '../../componentsCore'
import { ASPECT_COMPS_CONTAINER_ID, styleElement } from '../../model-runtime'

export const SiteRoot = defineComponent({
  displayName: 'SiteRoot',
  statics: { compType: 'SITE_ROOT' },
  propTypes: { siteRootStyle: keys.SiteRoot.siteRootStyle, siteRootAriaHidden: keys.SiteRoot.siteRootAriaHidden },
  render(): VNode<any> {
    const { siteRootStyle, siteRootAriaHidden, children } = this.props
    return createElement(
      'div',
      { id: 'SITE_ROOT', className: 'SITE_ROOT', style: siteRootStyle, 'aria-hidden': siteRootAriaHidden } as object,
      children,
    )
  },
})

/** The container for components that features add. */
export const AspectCompsContainer = defineComponent({
  displayName: 'AspectCompsContainer',
  statics: { compType: 'ASPECT_COMPS_CONTAINER' },
  render(): VNode<any> {
    const id = ASPECT_COMPS_CONTAINER_ID
    return createElement('div', { id, key: id, className: 'siteAspectsContainer' } as object, this.props.children)
  },
})

/** The anchor at the top or the bottom of the page, to which links can scroll. */
export const SystemAnchor = defineComponent({
  displayName: 'SystemAnchor',
  statics: { compType: 'SYSTEM_ANCHOR' },
  propTypes: { getTranslatedAriaLabel: keys.Accessibility.getTranslatedAriaLabel },
  given: {} as { ariaLabelKey: string; ariaLabelDefault: string },
  render(): VNode<any> {
    const { id, ariaLabelKey, ariaLabelDefault, getTranslatedAriaLabel } = this.props
    const label = getTranslatedAriaLabel('AriaLabels', ariaLabelKey, ariaLabelDefault)
    // The element takes no height in the page. A `tabIndex` of -1 lets scripts move the focus here
    // without adding a stop for the Tab key, and a region needs its label to be announced as a
    // landmark.
    return createElement('div', {
      id,
      tabIndex: -1,
      role: 'region',
      'aria-label': label,
      style: { height: 0 },
    } as object)
  },
})

export const FeskPageGroup = defineComponent({
  displayName: 'FeskPageGroup',
  statics: { compType: 'wysiwyg.viewer.components.PageGroup' },
  render(): VNode<any> {
    // Only a missing id is replaced; an empty string would be kept.
    return createElement(
      'div',
      { id: this.props.id ?? 'SITE_PAGES', style: { width: '100%' } } as object,
      this.props.children,
    )
  },
})

export const FontsContainer = defineComponent({
  displayName: 'FontsContainer',
  statics: { compType: 'FONTS_CONTAINER' },
  given: {} as { fontsLinks: readonly string[] },
  render(): VNode<any> {
    // `fontsLinks` has no default, so the owner must pass a list, even an empty one. The keys are
    // positions: if the first of two links goes away, its element takes over the second address
    // and the last element is removed.
    const links = this.props.fontsLinks.map((href, key) =>
      createElement('link', { key, href, rel: 'stylesheet', type: 'text/css' }),
    )
    return createElement('div', { id: 'FONTS_CONTAINER' }, links)
  },
})

export const CssContainer = defineComponent({
  displayName: 'CssContainer',
  statics: { compType: 'CSS_CONTAINER' },
  given: {} as { css?: Readonly<Record<string, string>> },
  render(): VNode<any> {
    // The master page is taken out so that its sheet can come before those of the pages, wherever
    // it stands in `css`. Between rules of equal weight the later one wins, so pages can override
    // the master page.
    const { masterPage, ...pages } = this.props.css ?? {}
    // Spreading `false` adds nothing, so there is no sheet for a missing master page, while an
    // empty text still gets one. For example, { c1: 'x', masterPage: 'y' } gives `masterPage_css`
    // and then `c1_css`.
    const sheets = Object.entries({ ...(masterPage !== undefined && { masterPage }), ...pages })
    return createElement(
      'div',
      { id: 'CSS_CONTAINER' },
      sheets.map(([key, css]) => styleElement(css, { id: `${key}_css`, key })),
    )
  },
})

export const ResponsiveStylesRenderer = defineComponent({
  displayName: 'ResponsiveStylesRenderer',
  statics: { compType: 'RESPONSIVE_STYLES_RENDERER' },
  propTypes: {
    layoutCss: keys.ResponsiveStylesRenderer.layoutCss,
    layoutDsOverrides: keys.ResponsiveStylesRenderer.layoutDsOverrides,
  },
  render(): VNode<any> {
    const { layoutCss = [], layoutDsOverrides = [] } = this.props
    // The overrides must stay behind the layout, since they win over rules of equal weight only by
    // coming later. Both sheets are passed on even if their lists are missing, with an empty text.
    return createElement(
      'div',
      { id: 'RESPONSIVE_STYLES_RENDERER' },
      styleElement(layoutCss.join('\n'), { id: 'responsive-layout-styles' }),
      styleElement(layoutDsOverrides.join('\n'), { id: 'responsive-layout-ds-styles-overrides' }),
    )
  },
})

/** Popovers are drawn into this element. Each has a `z-index` of its own. */
export const PopoverLayer = defineComponent({
  displayName: 'PopoverLayer',
  statics: { compType: 'PopoverLayer' },
  given: {} as { setPopoversLayerMounted(id: string): void },
  // This runs once, after the element has been created, so whoever is told can look it up. The id
  // must stay the same as the one in `render`.
  componentDidMount() {
    this.props.setPopoversLayerMounted('popoverLayer')
  },
  render: (): VNode<any> =>
    createElement('div', { id: 'popoverLayer', style: { position: 'absolute', top: 0, left: 0 } }),
})

export const MaxZIndexComponent = defineComponent({
  displayName: 'MaxZIndexComponent',
  statics: { compType: 'MAX_Z_INDEX_COMPONENT' },
  given: {} as { css?: string; compsToShowOnTop?: readonly string[]; registerRelayoutPending?(id: string): void },
  // Registers the components that joined or left the list: from [a, b] to [b, c], these are a and
  // c. A new order alone registers nothing, nor does the first render, after which this method
  // isn't called.
  componentDidUpdate(before) {
    const { compsToShowOnTop: old = [] } = before
    const { compsToShowOnTop: now = [] } = this.props
    const changed = [...old.filter(id => !now.includes(id)), ...now.filter(id => !old.includes(id))]
    changed.forEach(id => this.props.registerRelayoutPending?.(id))
  },
  render(): VNode<any> {
    // Without any CSS the sheet stays, but is empty.
    return styleElement(this.props.css ?? '', { id: 'MAX_Z_INDEX_COMPONENT' })
  },
})
