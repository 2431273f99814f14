// The pinned roots: layers for the fixed components of the master page. There is one for each position, such as
// "before the header".
import type { VNode } from 'preact'
import { defineComponent, keys, type ComponentDefinition } from '../../componentsCore'
import { placeStructuralChild } from '../containers/structuralChildren'
import { createLayer, type LayerChild } from '../layers'

interface Root {
  name: string
  type: string
  zIndex?: typeof keys.PinnedRootAfter
  /** Children that stay outside the layer. */
  staysOutside?(id: string, layouts: Record<string, { docked?: unknown }>): boolean
}

const pinnedRoot = ({ name, type, zIndex, staysOutside = () => false }: Root): ComponentDefinition =>
  defineComponent({
    displayName: name,
    statics: { compType: type },
    propTypes: {
      ...zIndex, quvTopAdsHeight: keys.QuvAds.quvTopAdsHeight, meshParams: keys.Component.meshParams,
      childrenLayout: keys.Component.childrenLayout, siteWidth: keys.siteWidth,
    },
    render(): unknown {
      const { meshParams, childrenLayout = {}, quvTopAdsHeight, siteWidth, zIndex: above } = this.props
      const children: VNode<any>[] = [this.props.children ?? []].flat()
      const isOutside = (child: VNode<any>): boolean => staysOutside(child.props.id, childrenLayout)
      const layer = createLayer({
        id: type,
        children: children.filter(child => !isOutside(child)),
        childrenMeshParams: (meshParams?.components ?? []).filter(
          ({ isFixed, docked }: LayerChild) => isFixed === true && docked,
        ),
        quvTopAdsHeight,
        zIndex: above,
      })
      const site = { siteWidth, hasPinnedRoots: true, isInPinnedRoot: true }
      return [
        layer,
        ...children
          .filter(isOutside)
          .flatMap(child => placeStructuralChild(child, childrenLayout[child.props.id], site)),
      ]
    },
  })

const oneOf = (...ids: string[]) => (id: string): boolean => ids.includes(id)

export const pinnedRoots: readonly ComponentDefinition[] = [
  pinnedRoot({
    name: 'PinnedRootBeforeHeader', type: 'PINNED_ROOT_BEFORE_HEADER', zIndex: keys.PinnedRootBeforeHeader,
    staysOutside: oneOf('SITE_HEADER'),
  }),
  pinnedRoot({
    name: 'PinnedRootBeforePagesContainer', type: 'PINNED_ROOT_BEFORE_PAGES_CONTAINER',
    zIndex: keys.PinnedRootBeforePagesContainer,
  }),
  pinnedRoot({ name: 'PinnedRootMain', type: 'PINNED_ROOT_MAIN' }),
  pinnedRoot({
    name: 'PinnedRootBeforeFooter', type: 'PINNED_ROOT_BEFORE_FOOTER', zIndex: keys.PinnedRootBeforeFooter,
    staysOutside: oneOf('SITE_FOOTER', 'BACK_TO_TOP_BUTTON', 'QUICK_ACTION_BAR'),
  }),
  pinnedRoot({
    name: 'PinnedRootAfter', type: 'PINNED_ROOT_AFTER', zIndex: keys.PinnedRootAfter,
    staysOutside: (id, layouts) => !layouts[id]?.docked,
  }),
]
