// The anchors menu. It has a link to each anchor, and highlights the current one.
import {
  createChildComponentMixin,
  defineComponent,
  getDorvoTypesByDefinition,
  keys,
  skinBasedComp,
} from '../../../componentsCore'
import { renderLink } from '../../../helpers/addresses/links'
import { TOP } from '../../../helpers/look/belowWindow'
import type { DataItem } from '../../../page/records'
import { ITEM, MENU } from './types'

/**
 * One link of the menu, drawn as a list item. Its isReached isn't among the propTypes, because the
 * menu hands it over when it creates the item.
 */
export const AnchorsMenuItem = defineComponent({
  displayName: 'VerticalAnchorsMenuItem',
  statics: { compType: ITEM },
  mixins: [skinBasedComp],
  propTypes: {
    compData: keys.Component.compData,
    linkRenderInfo: keys.Link.renderInfo,
    rootNavigationInfo: keys.Component.rootNavigationInfo,
    translate: keys.Accessibility.getTranslatedAriaLabel,
  },
  given: {} as { isReached: boolean },

  getSkinProperties() {
    const { compData, isReached, linkRenderInfo, rootNavigationInfo, translate } = this.props
    // The owner can leave the page's top without a name, but its link needs one.
    const name = compData?.['name'] || translate('AriaLabels', 'Anchor_AriaLabel_Top_Page', 'Top of page')
    // Only the link to the reached anchor gets aria-current, by which screen readers announce the
    // current place. For the others isReached is false, and spreading false adds no attribute.
    return {
      '': { tagName: 'li' },
      link: {
        ...renderLink(compData, linkRenderInfo, rootNavigationInfo ?? undefined),
        ...(isReached && { 'aria-current': 'location' }),
      },
      label: { children: name },
    }
  },
})

/**
 * Brightness goes from 0 to 1. A background below this value counts as dark, and one of exactly
 * 0.5 as bright.
 */
const MIDDLE = 0.5
/**
 * This observer does nothing, because the menu is drawn again when the colour behind it changes. But without an
 * observer, pictures aren't measured.
 */
const watchColors = (): void => {}

/**
 * Draws the nav with one item for each record that getAnchorLinkItems returns. The propTypes of
 * the item are included in its own, and translate, which the menu uses for its label, is declared
 * only there.
 */
export const AnchorsMenu = defineComponent({
  displayName: 'VerticalAnchorsMenu',
  statics: { compType: MENU },
  mixins: [skinBasedComp, createChildComponentMixin],
  propTypes: {
    ...getDorvoTypesByDefinition(AnchorsMenuItem),
    activeAnchor: keys.VerticalAnchorsMenu.activeAnchor,
    getAnchorLinkItems: keys.VerticalAnchorsMenu.getAnchorLinkItems,
    getBrightness: keys.VerticalAnchorsMenu.getOverlappingBackgroundBrightness,
    registerToMeanColor: keys.VerticalAnchorsMenu.registerToMeanColor,
    unregisterToMeanColor: keys.VerticalAnchorsMenu.unregisterToMeanColor,
  },
  getDefaultSkinName: () =>
    'wysiwyg.common.components.verticalanchorsmenu.viewer.skins.VerticalAnchorsMenuSymbolWithHiddenTextSkin',

  // Registering also starts the measuring of the pictures that were noted before there was a menu.
  componentDidMount() {
    this.props.registerToMeanColor(watchColors)
  },
  // The observer is found by identity, so this must be the same function that was registered.
  componentWillUnmount() {
    this.props.unregisterToMeanColor(watchColors)
  },

  getSkinProperties() {
    const { activeAnchor, getAnchorLinkItems, getBrightness, siteWidth, structure, translate } = this.props
    const { docked, x = 0, width = 0 } = structure?.layout ?? {}
    // A docked side decides, and right goes first. Otherwise the middle of the menu does: with x
    // 900 and width 40 on a site 980 wide, 920 is more than 490, so it is at the right.
    const isAtRight = Boolean(docked?.right) || (!docked?.left && x + width / 2 > siteWidth / 2)
    // This is null when no known background lies behind the menu. The attribute data-behind is
    // then undefined, which differs from a brightness of 0.
    const brightness: number | null = getBrightness()
    // Until an anchor has been reported, the top of the page is highlighted.
    const reachedId = activeAnchor?.activeAnchorComp.id ?? TOP
    return {
      '': {
        tagName: 'nav',
        'aria-label': translate('AriaLabels', 'VerticalAnchorsMenu_AriaLabel', 'On this page'),
        'data-side': isAtRight ? 'right' : 'left',
        'data-behind': brightness === null ? undefined : brightness < MIDDLE ? 'dark' : 'bright',
      },
      menuItems: {
        children: getAnchorLinkItems().map((item: DataItem) =>
          this.createChildComponent(item, ITEM, 'item', { isReached: item.id === reachedId, style: {} }),
        ),
      },
    }
  },
})
