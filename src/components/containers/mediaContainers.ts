// Boxes and columns that have their own background.
import {
  type ComponentDefinition,
  defineComponent,
  inlineContentMixin,
  keys,
  overflowWrapperMixin,
  skinBasedComp,
} from '../../componentsCore'
import type { ContentArea } from '../../componentsCore/inlineContent'
import type { Style } from '../../layout/baseStyle'
import { fillLayersMixin } from '../background/fillLayers'
import { a11yProps } from './a11y'

/** The props that a strip passes to its columns, to place them. */
export interface PlacedByParent {
  rootStyle?: object
  contentArea?: ContentArea
  bgStyle?: object
  inlineParentStyle?: object
  inlineStyle?: object
  isMobileResponsive?: boolean
}

const relative = { position: 'relative' }
const fills = { position: 'absolute', left: 0, right: 0, top: 0, bottom: 0 }
const borderOf = ({ borderWidth }: Style): number => Number.parseInt(`${borderWidth}`, 10) || 0
/** A margin that moves the border outside of the content. */
const besideBorder = (style: Style): object => (style['borderWidth'] ? { margin: `-${borderOf(style)}px` } : {})
/** Inside a border, corners are less round. */
const cornersInside = (style: Style): string =>
  `${style['borderRadius'] ?? ''}`.replace(/[^ ]*[1-9][^ ]*/g, `calc($& - ${borderOf(style)}px)`)

export const mediaContainer = (name: string, isDomOnlyUpdateAllowed = true) =>
  defineComponent({
    displayName: name,
    statics: {
      compType: `wysiwyg.viewer.components.${name}`,
      compSpecificIsDomOnlyOverride: () => isDomOnlyUpdateAllowed,
    },
    mixins: [fillLayersMixin, skinBasedComp, inlineContentMixin, overflowWrapperMixin],
    propTypes: {
      style: keys.Component.style,
      containerStyle: keys.CompDesign.containerStyle,
      isMobileView: keys.isMobileView,
    },
    given: {} as PlacedByParent & { isListItem?: boolean },
    getDefaultSkinName: () => 'wysiwyg.viewer.skins.mediaContainer.DefaultMediaContainer',

    getSkinProperties() {
      const {
        compData,
        contentArea,
        isListItem,
        isMobileResponsive,
        isMeshLayoutMechanism: isMesh,
        isResponsive,
        rootStyle,
      } = this.props
      const children = this.getChildrenRenderer({ ...(contentArea && { contentArea }) })
      const root = {
        'data-mobile-responsive': isMobileResponsive || undefined,
        ...(isListItem && { role: 'listitem' }),
        ...a11yProps(compData?.a11y),
        style: { ...rootStyle, ...(isMesh && { display: 'flex' }) },
      }
      if (isResponsive) return { '': root, inlineContent: this.getInlineContent({ children }) }
      return {
        '': root,
        background: {
          children: this.createFillLayers({
            bgStyle: this.props.bgStyle ?? false,
            corners: cornersInside(this.props.containerStyle ?? {}),
          }),
        },
        ...this.contentParts(children),
        form: { onSubmit: (event: Event) => event.preventDefault() },
      }
    },

    contentParts(children: unknown): Record<string, object> {
      const {
        inlineParentStyle,
        inlineStyle,
        bgStyle,
        rootStyle,
        style,
        compProp,
        isMeshLayoutMechanism: isMesh,
      } = this.props
      const { width } = { ...style, ...rootStyle } as Style
      const border = this.props.containerStyle ?? {}
      const parentStyle = inlineParentStyle ?? {
        ...fills,
        ...bgStyle,
        ...(compProp?.allowOverflowContent && { overflow: 'visible' }),
      }
      // Between two docked sides, the box's own width already leaves out their margins.
      const contentWidth = typeof width === 'string' ? '100%' : width
      const contentStyle = inlineStyle ?? { width: contentWidth, position: 'absolute', top: 0, bottom: 0 }
      return {
        container: {
          style: { ...border, ...(isMesh && { ...relative, height: '100%', width: '100%' }), ...besideBorder(border) },
        },
        inlineContentParent: { style: { ...parentStyle, ...(isMesh && relative) } },
        inlineContent: this.getInlineContent({ children, style: { ...contentStyle, ...(isMesh && relative) } }),
      }
    },
  })

const names = ['MediaBox', 'HoverBox', 'StateBoxState', 'StateStripState', 'MediaContainer', 'StateBoxFormState']
export const mediaContainers: readonly ComponentDefinition[] = [
  ...names.map(name => mediaContainer(name)),
  // The place of a column depends on the others, so it can't be updated alone.
  mediaContainer('Column', false),
]
