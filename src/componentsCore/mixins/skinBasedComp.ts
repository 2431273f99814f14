// The mixin for components that are drawn from a skin. The component only returns the props of each part in
// `getSkinProperties`.
import { type ComponentChildren, createElement, type VNode } from 'preact'
import { getCompCss, getCompFonts } from '../compStyles'
import { defineMixin } from '../defineComponent'
import { keys } from '../keys'
import { addStyle, type PartProps, renderSkin, type SkinProperties } from '../renderSkin'
import type { Exports, SkinDefinition } from '../skin-utils/format'
import { skinsMap } from '../skinsMap'
import { baseComp } from './baseComp'

type RenderPlugin = (parts: SkinProperties, structure: any, props: Readonly<Record<string, any>>) => void

/** Puts fixed components in front of the page. */
const fixedPositionPlugin: RenderPlugin = ({ '': root = {} }, structure, { renderFixedPosition, isExperimentOpen }) => {
  if (!root.style || !structure?.layout?.fixedPosition) return
  const floor = renderFixedPosition ? 50 : 49
  const { zIndex } = root.style
  const above = isExperimentOpen?.('bv_masterPageDomOrder')
    ? (structure.layout.zIndex ?? zIndex ?? floor)
    : Math.max(zIndex ?? 0, floor)
  root.style = { ...root.style, zIndex: above }
}
const plugins: RenderPlugin[] = [fixedPositionPlugin]
/** Adds a function that is called before every render of every component, and may change the props of its parts. */
export const registerRenderPlugin = (plugin: RenderPlugin): void => void plugins.push(plugin)

export function drawWithPlugins(
  component: Parameters<typeof renderSkin>[0],
  trees: SkinDefinition['react'],
  parts: SkinProperties,
): VNode {
  for (const plugin of plugins) plugin(parts, component.props['structure'], component.props)
  return renderSkin(component, trees, parts)
}

/** The methods by which a component defines its look. */
interface Skinned {
  getSkinProperties(): SkinProperties
  /** The skin for components whose style names none. */
  getDefaultSkinName?(): string
  transformRefData?(parts: SkinProperties): void
  getTransformedCssStates?(): object
  getTransformedCssStatesForHeader?(state: object): object
  /** What is shown in place of a component that can't be drawn. Most leave an empty element. */
  getRemains?(): ComponentChildren
  /** Comes with `gesturesMixin`. */
  followGestures?(parts: SkinProperties): void
}

export const skinBasedComp = defineMixin({
  mixins: [baseComp],
  members: {} as Skinned,
  given: {} as {
    onComponentWillUpdate?(): void
    /** Changes the props of the skin's parts. */
    transformSkinProperties?(parts: SkinProperties): SkinProperties
  },
  statics: { getCompCss, getCompFonts },
  propTypes: {
    isMobileView: keys.isMobileView,
    isMobileDevice: keys.Device.isMobileDevice,
    isDebugMode: keys.isDebugMode,
    isQAMode: keys.isQAMode,
    structure: keys.Component.structure,
    id: keys.Component.id,
    rootId: keys.Component.rootId,
    styleId: keys.Component.styleId,
    skin: keys.Component.skin,
    logger: keys.Utils.logger,
    style: keys.Component.style,
    compProp: keys.Component.compProp,
    compData: keys.Component.compData,
    compActions: keys.Component.compActions,
    componentPreviewState: keys.RenderFlags.componentPreviewState,
    activateModeById: keys.Modes.activateModeById,
    deactivateModeById: keys.Modes.deactivateModeById,
    switchModesByIds: keys.Modes.switchModesByIds,
    isExperimentOpen: keys.isExperimentOpen,
    renderFixedPosition: keys.Component.renderFixedPosition,
  },

  render(): VNode {
    try {
      return this.renderHelper()
    } catch (error) {
      const { isDebugMode, logger, id, style } = this.props
      if (isDebugMode) throw error
      logger?.error(`Cannot render component: ${nameOf(this)}`, error, id)
      const marker = { id, style: { ...style, background: 'transparent' }, 'data-dead-comp': true }
      return createElement('div', marker as object, this.getRemains?.())
    }
  },

  renderHelper(): VNode {
    const skin = this.findSkin()
    if (!skin) {
      const { componentType } = this.props.structure ?? {}
      if (componentType) skinsMap.wasMissedBy(componentType)
      throw new Error(`Skin [${this.props.skin}] not found for comp [${nameOf(this)}]`)
    }
    const parts = partsOf(this, skin)
    this.followGestures?.(parts)
    return drawWithPlugins(this, skin.react, parts)
  },

  findSkin(): SkinDefinition | undefined {
    return skinsMap.get(this.props.skin) ?? (this.getDefaultSkinName && skinsMap.get(this.getDefaultSkinName()))
  },

  getSkinExports(): Exports | undefined {
    return this.findSkin()?.exports
  },

  /** Class names for the skin's "%_" selectors. */
  classSet(flags: Record<string, unknown>): string {
    return Object.keys(flags)
      .flatMap(name => (flags[name] ? `${this.props.styleId}_${name}` : []))
      .join(' ')
  },

  getRootRef(): HTMLElement | undefined {
    return this.refs['']
  },
  getComponentPreviewState(): string | null {
    return this.props.componentPreviewState
  },

  componentWillUpdate() {
    this.props.onComponentWillUpdate?.()
  },
})

const nameOf = (component: object): string => (component.constructor as { displayName?: string }).displayName ?? ''

// What follows are plain functions and not methods, because methods must be bound for each component, which takes time.
interface Drawn extends Skinned {
  readonly props: Readonly<Record<string, any>>
  readonly state: object
  updateRootRefDataStyles(root: object): void
  getComponentPreviewState(): string | null
}

function partsOf(component: Drawn, skin: SkinDefinition): SkinProperties {
  const { props } = component
  let parts: SkinProperties = { ...component.getSkinProperties() }
  component.transformRefData?.(parts)
  if (props['transformSkinProperties']) parts = { ...props['transformSkinProperties'](parts) }
  if (props['isMobileDevice']) {
    for (const name in parts) {
      const part = parts[name]
      if (typeof part === 'object' && part?.['onClick']) addStyle(parts, name, { cursor: 'pointer' })
    }
  }
  const root: Record<string, any> = { ...parts[''], ...hoverMode(props) }
  component.updateRootRefDataStyles(root)
  const words = cssStates(component)
  if (words) root['data-state'] = words.join(' ')
  const preview = component.getComponentPreviewState()
  if (preview) root['data-preview'] = preview
  parts[''] = skin.react.length ? root : withInlineContent(root, parts.inlineContent)
  return parts
}

/** Handlers that switch the component's hover mode on and off, if its owner has designed one. */
function hoverMode({
  structure,
  isMobileView,
  rootId,
  activateModeById,
  deactivateModeById,
}: Readonly<Record<string, any>>) {
  const mode = !isMobileView && structure?.modes?.definitions?.find(({ type }: { type: string }) => type === 'HOVER')
  return (
    mode && {
      onMouseEnter: () => activateModeById(structure.id, rootId, mode.modeId),
      onMouseLeave: () => deactivateModeById(structure.id, rootId, mode.modeId),
    }
  )
}

/**
 * The words for `data-state`, which the skin's selectors read. They are the values of state keys that begin with "$".
 */
function cssStates(component: Drawn): string[] | undefined {
  const state: Record<string, any> = component.getTransformedCssStates?.() ?? component.state ?? {}
  const seen: Record<string, any> = component.getTransformedCssStatesForHeader?.(state) ?? state
  let words: string[] | undefined
  for (const key in seen) if (key.startsWith('$')) (words ??= []).push(seen[key])
  if (words || !seen['cssState']) return words
  words = Object.values(seen['cssState'])
  return words.length ? words : undefined
}

/** In a skin without parts, the root takes the props and children that are meant for the content. */
function withInlineContent(root: PartProps, content: SkinProperties[string]): PartProps {
  if (!content || content === 'remove') return root
  return content['children'] ? { ...root, addChildren: content['children'] } : { ...content, ...root }
}
