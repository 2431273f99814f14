// The pinned roots: layers for the fixed components of the master page. There is one for each position, such as
// "before the header".
import { type ComponentDefinition, defineComponent, keys } from '../../componentsCore'
import type { PinnedRoot } from '../containers/layered'

interface Root extends PinnedRoot {
  name: string
  /**
   * The type is taken from one root, so the keys of the other roots must fit it too.
   */
  zIndex?: typeof keys.PinnedRootAfter
}

/**
 * `name` and `zIndex` are split off here; the rest, `type` and perhaps `staysOutside`, is the one
 * object that each render hands to `ofRoot`. A root without `zIndex`, such as PINNED_ROOT_MAIN,
 * spreads undefined, which adds no prop types.
 */
const pinnedRoot = ({ name, zIndex, ...root }: Root): ComponentDefinition =>
  defineComponent({
    displayName: name,
    statics: { compType: root.type, drawsSeveral: true },
    propTypes: {
      ...zIndex,
      quvTopAdsHeight: keys.QuvAds.quvTopAdsHeight,
      meshParams: keys.Component.meshParams,
      childrenLayout: keys.Component.childrenLayout,
      siteWidth: keys.siteWidth,
      layers: keys.Layout.layers,
    },
    render(): unknown {
      // Without `layers`, the children are drawn as they are, with no element around them.
      return this.props.layers ? this.props.layers.ofRoot(root, this.props) : this.props.children
    },
  })

/**
 * Ids must match exactly, including upper and lower case.
 */
const oneOf =
  (...ids: string[]) =>
  (id: string): boolean =>
    ids.includes(id)

export const pinnedRoots: readonly ComponentDefinition[] = [
  pinnedRoot({
    name: 'PinnedRootBeforeHeader',
    type: 'PINNED_ROOT_BEFORE_HEADER',
    zIndex: keys.PinnedRootBeforeHeader,
    staysOutside: oneOf('SITE_HEADER'),
  }),
  pinnedRoot({
    name: 'PinnedRootBeforePagesContainer',
    type: 'PINNED_ROOT_BEFORE_PAGES_CONTAINER',
    zIndex: keys.PinnedRootBeforePagesContainer,
  }),
  pinnedRoot({ name: 'PinnedRootMain', type: 'PINNED_ROOT_MAIN' }),
  pinnedRoot({
    name: 'PinnedRootBeforeFooter',
    type: 'PINNED_ROOT_BEFORE_FOOTER',
    zIndex: keys.PinnedRootBeforeFooter,
    staysOutside: oneOf('SITE_FOOTER', 'BACK_TO_TOP_BUTTON', 'QUICK_ACTION_BAR'),
  }),
  pinnedRoot({
    name: 'PinnedRootAfter',
    type: 'PINNED_ROOT_AFTER',
    zIndex: keys.PinnedRootAfter,
    // An id without a layout counts as not docked, so the answer for it is true as well.
    staysOutside: (id, layouts) => !layouts[id]?.docked,
  }),
]
