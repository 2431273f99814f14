// Boxes, groups and sections. They are all made by the function `container`, with one entry for each type.
import {
  type ComponentDefinition,
  defineComponent,
  inlineContentMixin,
  keys,
  overflowWrapperMixin,
  scrollMixin,
  skinBasedComp,
} from '../../componentsCore'
import type { ValuesOf } from '../../componentsCore/defineComponent'
import { a11yProps } from './a11y'

/** Additional props for sections. */
const sectionKeys = {
  isParentRefComponent: keys.Component.isParentRefComponent,
  refCompChildType: keys.RefComponent.refCompChildType,
  isPlayingAllowed: keys.RenderFlags.isPlayingAllowed,
  isAfterScroll: keys.HeaderContainer.isAfterScroll,
}
type SectionKeys = Partial<typeof sectionKeys>
type SectionProps = ValuesOf<SectionKeys>

interface Kind {
  type: string
  name?: string
  skin: string
  /** Whether it has a "scroll" action for site code. */
  scrolls?: boolean
  /** Whether the pointer can reach components behind it, in a grid. */
  letsPointerThrough?: boolean
  /** Whether its children never get a grid: it may be a list with lines between its rows, or the frame of a site. */
  isLegacy?: boolean
  /** Changes to the record from which its grid is made. */
  grid?: Record<string, unknown>
  propTypes?: SectionKeys
  rootProps?(props: SectionProps): Record<string, unknown>
}

const container = ({
  type,
  name = 'QuvContainer',
  skin,
  scrolls,
  letsPointerThrough,
  isLegacy,
  grid = {},
  propTypes = {},
  rootProps,
}: Kind): ComponentDefinition =>
  defineComponent({
    displayName: name,
    statics: { compType: type },
    mixins: [
      ...(scrolls ? [scrollMixin] : []),
      skinBasedComp,
      overflowWrapperMixin,
      ...(isLegacy ? [] : [inlineContentMixin]),
    ],
    propTypes: {
      ...propTypes,
      isResponsive: keys.RendererModel.isResponsive,
      isMeshLayoutMechanism: keys.Layout.isMeshLayoutMechanism,
      compData: keys.Component.compData,
    },
    given: {} as { isListItem?: boolean; zIndex?: number },
    getDefaultSkinName: () => skin,

    getSkinProperties() {
      const { isMeshLayoutMechanism: isMesh, isResponsive, isListItem, zIndex, compData } = this.props
      const passive = isMesh && letsPointerThrough ? { pointerEvents: 'none' } : {}
      return {
        '': {
          'data-is-absolute-layout': !isMesh && !isResponsive,
          style: { ...passive, ...(typeof zIndex === 'number' && { zIndex }) },
          ...(isListItem && { role: 'listitem' }),
          ...rootProps?.(this.props),
          ...a11yProps(compData?.a11y),
        },
        loader: { style: passive },
        inlineContent: this.getInlineContent({
          style: passive,
          children: isLegacy ? this.props.children : this.getChildrenRenderer({ overrides: grid }),
        }),
      }
    },
  })

const tags: Readonly<Record<string, string>> = {
  'responsive.components.HeaderSection': 'header',
  'responsive.components.FooterSection': 'footer',
  'responsive.components.Section': 'section',
}
const AREA = 'wysiwyg.viewer.skins.area.DefaultAreaSkin'
const INLINE = 'skins.core.InlineSkin'
const { refCompChildType, isParentRefComponent, isPlayingAllowed, isAfterScroll } = sectionKeys
/**
 * The tag of a section. Inside a reference it is a plain `div`, because the reference already has the section's tag.
 */
const tagOf = (type: string) => (props: SectionProps) => (props.isParentRefComponent ? {} : { tagName: tags[type] })

export const LegacyContainer = container({
  type: 'quvapps.integration.components.Area',
  skin: AREA,
  scrolls: true,
  isLegacy: true,
})

export const containers: readonly ComponentDefinition[] = [
  LegacyContainer,
  container({ type: 'mobile.core.components.Container', skin: AREA, scrolls: true }),
  container({
    type: 'wysiwyg.viewer.components.Group',
    name: 'QuvGroupContainer',
    skin: 'wysiwyg.viewer.components.GroupSkin',
    letsPointerThrough: true,
  }),
  container({
    type: 'platform.components.AppWidget',
    name: 'AppWidget',
    skin: 'platform.components.skins.AppWidgetSkin',
    scrolls: true,
  }),
  container({
    type: 'wysiwyg.viewer.components.RefComponent',
    name: 'RefComponent',
    skin: INLINE,
    scrolls: true,
    grid: { fitToContentHeight: true },
    propTypes: { refCompChildType },
    rootProps: props => ({ tagName: tags[props.refCompChildType ?? ''] }),
  }),
  container({
    type: 'responsive.components.Section',
    name: 'Section',
    skin: INLINE,
    propTypes: { isParentRefComponent },
    rootProps: tagOf('responsive.components.Section'),
  }),
  container({
    type: 'responsive.components.HeaderSection',
    name: 'HeaderSection',
    skin: INLINE,
    propTypes: { isParentRefComponent, isPlayingAllowed, isAfterScroll },
    rootProps: props => ({
      ...tagOf('responsive.components.HeaderSection')(props),
      'data-state': [props.isAfterScroll && 'scrolled', props.isPlayingAllowed && 'transition-allowed']
        .filter(Boolean)
        .join(' '),
    }),
  }),
  container({
    type: 'responsive.components.FooterSection',
    name: 'FooterSection',
    skin: INLINE,
    propTypes: { isParentRefComponent },
    rootProps: tagOf('responsive.components.FooterSection'),
  }),
  container({ type: 'responsive.components.MembersAreaSection', name: 'MembersAreaSection', skin: INLINE }),
]

/** A box whose content is a form. The browser must not send it, because site code handles the input. */
export const FormContainer = defineComponent({
  displayName: 'FormContainer',
  statics: { compType: 'wysiwyg.viewer.components.FormContainer' },
  mixins: [skinBasedComp, scrollMixin, inlineContentMixin],
  propTypes: {
    isResponsive: keys.RendererModel.isResponsive,
    layoutContainerClassName: keys.Layout.layoutContainerClassName,
  },
  getDefaultSkinName: () => 'wysiwyg.viewer.skins.FormContainerSkin',
  getSkinProperties() {
    return {
      '': { 'data-is-responsive': Boolean(this.props.isResponsive), style: {} },
      form: {
        onSubmit: (event: Event) => event.preventDefault(),
        className: this.props.layoutContainerClassName,
        children: this.getChildrenRenderer({ contentSkinPartId: 'form' }),
      },
    }
  },
})
