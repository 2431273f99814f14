// What menus are on phones: a drop-down list of all pages.
import { createChildComponentMixin, defineMixin, keys, skinInfoMixin } from '../../componentsCore'

/** It comes with the code of drop-down lists, which is loaded only on phones, or with the first form. */
const PAGE_LIST = 'core.components.PageList'

export const phoneMenuMixin = defineMixin({
  // The list has the font and the colours of the menu's style.
  mixins: [createChildComponentMixin, skinInfoMixin],
  // Most of these props are for the list, which is a form field.
  propTypes: {
    setRuntimeCompData: keys.DAL.setCompData,
    setRuntimeCompProps: keys.DAL.setCompProps,
    fontsMap: keys.Fonts.fontsMap,
    setCompState: keys.DAL.setCompState,
    removeCompState: keys.DAL.removeCompState,
    navigateToRenderedLink: keys.Navigation.navigateToRenderedLink,
    linkRenderInfo: keys.Link.renderInfo,
    rootNavigationInfo: keys.Component.rootNavigationInfo,
    previewTooltipCallback: keys.RenderRealtimeConfig.previewTooltipCallback,
    shouldResetComponent: keys.RenderFlags.shouldResetComponent,
    menuItems: keys.Menu.menuItems,
    scale: keys.Component.scale,
    getTranslatedAriaLabel: keys.Accessibility.getTranslatedAriaLabel,
  },
  getAriaLabel(): string {
    return this.props.getTranslatedAriaLabel('AriaLabels', 'dropDownMenu_AriaLabel_TopLevel_SiteNavigation', 'Site')
  },

  /** The list takes the place of this part of the menu's skin. */
  getMobileSkinProperties(part: string, alignText: string | undefined) {
    const { menuItems = [], scale, previewTooltipCallback } = this.props
    const label = { 'aria-label': this.getAriaLabel() }
    return {
      '': { tagName: 'nav', ...label },
      [part]: this.createChildComponent({ id: part }, PAGE_LIST, part, {
        ...{ menuItems, alignText, scale, previewTooltipCallback, ...label },
        style: { height: '100%' },
      }),
    }
  },
})
