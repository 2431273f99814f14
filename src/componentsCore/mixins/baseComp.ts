// The mixin that every component with a skin has: place, hidden and collapsed states, and the owner's actions.
import { defineMixin } from '../defineComponent'
import { keys } from '../keys'
import {
  actionEvent,
  actionHandlers,
  collapsedStyle,
  type Props,
  responsiveCollapsedStyle,
  screenWidthStyle,
} from '../rootProps'
import { animatableMixin } from './animatable'

/** Starts the actions that the site's owner has bound to an event. */
export const compActionMixin = defineMixin({
  propTypes: {
    id: keys.Component.id,
    handleAction: keys.Behaviors.handleAction,
    compActions: keys.Component.compActions,
    now: keys.Utils.logging.performance.now,
  },
  // Looks the event name up in `compActions` when the event happens. If nothing is bound to it, no
  // event object is built and nothing is called, so callers needn't check first.
  handleAction(name: string, event?: object) {
    const action = this.props.compActions?.[name]
    if (action) this.props.handleAction?.(action, actionEvent(event, this.props))
  },
})

/** Methods that a component can add to change how it is placed, measured and updated. */
interface Placed {
  isScreenWidth?(): boolean
  /**
   * A true result makes `layoutStyle` drop `width` and `height` from the inline style.
   * `inlineContentMixin` supplies this method for mesh grids.
   */
  ignoreDimensions?(): boolean
  /** Called after each layout. */
  measureComponent?(root: HTMLElement): void
  /**
   * Asked after the animation check, so it isn't called while an animation holds renders back.
   * Without this method the answer counts as true.
   */
  componentSpecificShouldUpdate?(next: object, state: object): boolean
}

/**
 * May return the `style` prop itself, so the result must be copied and not changed. With
 * dimensions ignored, { width: 100, height: 50, top: 10 } becomes { top: 10 }. If the component
 * spans the screen, the fields of `screenWidthStyle` are laid over what is left, and may bring a
 * width back.
 */
function layoutStyle(component: Placed & { props: Props }): Props {
  const { style = {}, isHorizontallyDocked, isMobileView, siteWidth, structure } = component.props
  const spansScreen = component.isScreenWidth?.() || isHorizontallyDocked
  if (!spansScreen && !component.ignoreDimensions) return style
  const { width, height, ...place } = style
  return {
    ...(component.ignoreDimensions?.() ? place : style),
    ...(spansScreen && screenWidthStyle(isMobileView, siteWidth, structure?.layout?.docked)),
  }
}

function stateStyle(
  { isCollapsed, compProp, compActions, isMeshLayoutMechanism }: Props,
  isHidden: boolean,
): Props | undefined {
  // Undefined spreads to nothing. A disabled component with a click action passes this check, but
  // gets no pointer cursor below.
  if (!isHidden && !isCollapsed && !compActions?.click) return undefined
  return {
    ...(isHidden && { visibility: 'hidden' }),
    ...(isCollapsed && collapsedStyle(isMeshLayoutMechanism)),
    ...(!compProp?.isDisabled && compActions?.click && { cursor: 'pointer' }),
  }
}

export const baseComp = defineMixin({
  mixins: [animatableMixin, compActionMixin],
  members: {} as Placed,
  given: {} as { className?: string },
  propTypes: {
    id: keys.Component.id,
    structure: keys.Component.structure,
    rotationInDegrees: keys.Component.rotationInDegrees,
    siteWidth: keys.siteWidth,
    style: keys.Component.style,
    registerLayoutFunc: keys.Layout.registerLayoutFunc,
    isCollapsed: keys.Component.isCollapsed,
    compActions: keys.Component.compActions,
    compBehaviors: keys.Component.compBehaviors,
    isHorizontallyDocked: keys.Component.isHorizontallyDocked,
    compProp: keys.Component.compProp,
    registerReLayoutPending: keys.Layout.registerReLayoutPending,
    isExperimentOpen: keys.isExperimentOpen,
    isMobileView: keys.isMobileView,
    shouldHideAnimatable: keys.Component.shouldHideAnimatable,
    activeVariant: keys.Variants.activeVariant,
    layoutComponentClassName: keys.Layout.layoutComponentClassName,
    isMeshLayoutMechanism: keys.Layout.isMeshLayoutMechanism,
    isResponsive: keys.RendererModel.isResponsive,
    setCustomClickOccurred: keys.setCustomClickOccurred,
  },

  /** Completes the props of the root element. */
  updateRootRefDataStyles(root: Record<string, any>) {
    const { props } = this
    const { isCollapsed, shouldHideAnimatable, rotationInDegrees, isResponsive, isExperimentOpen } = props
    const isHidden = Boolean(props.compProp?.isHidden)
    if (!isHidden && !isCollapsed && props.compActions) {
      Object.assign(root, actionHandlers(root, props, this.handleAction))
    }
    if (isHidden) root['data-hidden'] = true
    // The server's mark goes if the component's code comes only after that. It would hide the component each time that
    // it is shown again.
    root['data-enters'] = shouldHideAnimatable || undefined
    if (isCollapsed) root['data-collapsed'] = true

    if (isResponsive) {
      // Here the state's style replaces the whole style of the root instead of being merged into
      // it. Collapsed is tested first and wins over hidden. With neither, the style that the
      // component gave its root stays.
      if (isCollapsed) root.style = responsiveCollapsedStyle
      else if (isHidden) root.style = { visibility: 'hidden' }
    } else {
      // Later spreads win: first the layout, then the component's own root style, then the state.
      // A root that asks for `visibility: 'visible'` is therefore still hidden if `isHidden` is
      // true.
      root.style = { ...layoutStyle(this), ...root.style, ...stateStyle(props, isHidden) }
      if (rotationInDegrees) {
        root['data-angle'] = rotationInDegrees
        root['data-angle-style-location'] = isExperimentOpen?.('bv_internalStyleForRotated') ? 'style' : 'inline'
      }
    }
    // The filter drops missing names, so 'a', undefined and 'b' give 'a b' without a double space.
    const names = [root.className, props.layoutComponentClassName, props.className, props.activeVariant].filter(Boolean)
    if (names.length) root.className = names.join(' ')
  },

  // During an animation `shouldComponentUpdateAnimatable` returns false and also notes the
  // refusal, from which `animationEnded` knows that it may have to force a render. It comes first,
  // so that the refusal is noted whatever the component's own check would say. The type named here
  // skips both checks and renders even while an animation runs.
  shouldComponentUpdate(next: object, state: object): boolean {
    if (this.props.structure?.componentType === 'wysiwyg.viewer.components.SiteBackground') return true
    return this.shouldComponentUpdateAnimatable() && (this.componentSpecificShouldUpdate?.(next, state) ?? true)
  },

  componentDidMount() {
    // The root element is in `refs` only once the component is mounted, so this can't be done
    // earlier.
    if (this.measureComponent) this.props.registerLayoutFunc?.(this.refs[''], this.measureComponent)
  },

  registerReLayout() {
    this.props.registerReLayoutPending?.(this.props.id)
  },
})
