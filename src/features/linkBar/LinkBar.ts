// A bar of small icons with links, mostly to the site's profiles on social networks.

import { Image } from '../../components/media/Image'
import {
  createChildComponentMixin,
  defineComponent,
  getDorvoTypesByDefinition,
  keys,
  required,
  skinBasedComp,
} from '../../componentsCore'
import { renderLink } from '../../helpers/addresses/links'
import type { DataItem } from '../../page/records'
import { iconName } from './iconName'
import { type BarLook, barSize, isRow } from './size'

const ITEM = 'wysiwyg.viewer.components.LinkBarItem'

/**
 * One icon of the bar: a list item with a link part and a picture part. `LinkBar` creates it and
 * passes in the margins, the bar's id and its settings, with the icon size already filled in.
 */
export const LinkBarItem = defineComponent({
  displayName: 'LinkBarItem',
  statics: { compType: ITEM },
  mixins: [skinBasedComp, createChildComponentMixin],
  propTypes: {
    ...getDorvoTypesByDefinition(Image),
    linkRenderInfo: keys.Link.renderInfo,
    rootNavigationInfo: keys.Component.rootNavigationInfo,
    compData: required(keys.Component.compData),
  },
  given: {} as { parentId: string; itemStyle: object },

  getSkinProperties() {
    const { id, compData, compProp, itemStyle, linkRenderInfo, parentId, rootNavigationInfo } = this.props
    const { iconSize } = compProp
    const size = { width: iconSize, height: iconSize }
    // The link is rendered before the picture, because `iconName` falls back to the link's
    // `data-content` when the icon has neither title nor alternative text.
    const link = renderLink(compData.link, linkRenderInfo, rootNavigationInfo ?? {})
    const image = this.createChildComponent(compData, 'core.components.Image', 'image', {
      id: `${id}image`,
      ref: 'image',
      imageData: { ...compData, alt: iconName(compData, link) },
      containerWidth: iconSize,
      containerHeight: iconSize,
      displayMode: 'fill',
      containerId: parentId,
      style: { position: 'absolute', ...size },
    })
    // Without a link in the data, the link part gets only a default cursor, so the icon doesn't
    // look clickable.
    return {
      '': { tagName: 'li', style: { ...size, ...itemStyle } },
      link: compData.link ? link : { style: { cursor: 'default' } },
      image: image ?? {},
    }
  },
})

export const LinkBar = defineComponent({
  displayName: 'LinkBar',
  statics: { compType: 'wysiwyg.viewer.components.LinkBar' },
  mixins: [skinBasedComp, createChildComponentMixin],
  propTypes: {
    ...getDorvoTypesByDefinition(LinkBarItem),
    isResponsive: keys.RendererModel.isResponsive,
    getTranslatedAriaLabel: keys.Accessibility.getTranslatedAriaLabel,
  },
  getDefaultSkinName: () => 'wysiwyg.viewer.skins.LinkBarNoBGSkin',
  getInitialState(): { $mobile?: string } {
    // The `$mobile` state is set once, from the first props, and is absent outside the mobile
    // view.
    return this.props.isMobileView ? { $mobile: 'mobileView' } : {}
  },

  /** The owner's settings. Without a size for the icons, they are as large as the bar allows. */
  look(): BarLook {
    const { compProp, structure } = this.props
    const { width = 0, height = 0 } = structure?.layout ?? {}
    // The settings are spread last, so an `iconSize` of their own wins. Otherwise a layout of 200
    // by 40 gives icons of 40, and a missing layout gives 0.
    return { iconSize: Math.min(width, height), ...compProp }
  },

  icons() {
    const { id, compData, isResponsive } = this.props
    const compProp = this.look()
    const { spacing = 0 } = compProp
    // The margin follows every icon, even the last, while `barSize` counts only the gaps between
    // them. Three icons of 20 with a spacing of 10 take 90 with their margins, but the bar is 80
    // long. Responsive bars get no `display` here, as their container sets a flex direction.
    const itemStyle = isRow(compProp)
      ? { marginRight: spacing, marginBottom: 0, ...(!isResponsive && { display: 'inline-block' }) }
      : { marginRight: 0, marginBottom: spacing, ...(!isResponsive && { display: 'block' }) }
    // Ids and refs come from the position, so they move when the items are reordered. In a bar
    // `c1` the second icon is `c11image`, and its picture adds another `image` to that.
    return (compData?.['items'] ?? []).map((item: DataItem, at: number) =>
      this.createChildComponent(item, ITEM, 'imageItem', {
        itemStyle,
        ref: String(at),
        id: `${id}${at}image`,
        parentId: id,
        style: {},
        compProp,
      }),
    )
  },

  getSkinProperties() {
    const { compData, getTranslatedAriaLabel, isMobileView, isResponsive } = this.props
    const compProp = this.look()
    // A bar that isn't responsive carries its computed size as an inline style, from which
    // `barLayout` reads the height on the server. A responsive one gets no size here, just the
    // direction in which its icons run.
    return {
      '': {
        'data-is-responsive': Boolean(isResponsive),
        ...(!isResponsive && {
          'data-hide-prejs': true,
          style: barSize(compData?.['items']?.length ?? 0, compProp, Boolean(isMobileView)),
        }),
      },
      itemsContainer: {
        'aria-label': getTranslatedAriaLabel('AriaLabels', 'LinkBar_AriaLabel_SocialBarContainer', 'Social bar'),
        ...(isResponsive && { style: { flexDirection: isRow(compProp) ? 'row' : 'column' } }),
        children: this.icons(),
      },
    }
  },
})
