// The base class for components that are written as classes, without a skin. They can't use mixins, so
// `getRequiredProps` gives them the props that the root element of every component has:
//
//   class Badge extends DorvoComponent {
//     override render() {
//       return createElement('b', this.getRequiredProps({ onClick: this.open }))
//     }
//   }
import { Component } from 'preact'
import { keys } from './keys'
import { baseComp, compActionMixin } from './mixins/baseComp'
import { runTimeCompData } from './mixins/ownData'
import { skinBasedComp } from './mixins/skinBasedComp'
import {
  actionEvent,
  BASE_COMP_ACTIONS,
  collapsedPlace,
  collapsedStyle,
  type Props,
  reportsClicks,
  screenWidthStyle,
} from './rootProps'

type Handlers = Readonly<Partial<Record<string, (event: unknown) => void>>>

/** These classes are written for another component library, in which double clicks have another name. */
const handlerNames = { ...BASE_COMP_ACTIONS, dblClick: 'onDoubleClick' } as const

/** The style for place, hidden and collapsed state. Without `compProp` the class must place its element itself. */
function styleOf(props: Props): object | undefined {
  const { compProp, isMobileView, siteWidth, structure, isMeshLayoutMechanism } = props
  if (props.isResponsive || !compProp) return undefined
  const spansScreen = props.isHorizontallyDocked && screenWidthStyle(isMobileView, siteWidth, structure?.layout?.docked)
  const placed = { ...props.style, ...spansScreen }
  if (compProp.isCollapsed) {
    // In the editor a collapsed component stays visible.
    const styleFor = props.componentViewMode === 'editor' ? collapsedPlace : collapsedStyle
    return { ...placed, ...styleFor(isMeshLayoutMechanism) }
  }
  return {
    ...placed,
    ...(compProp.isHidden && { visibility: 'hidden' }),
    ...(!compProp.isDisabled && props.compActions?.click && { cursor: 'pointer' }),
  }
}

function handlersOf(props: Props, own: Handlers): Handlers {
  const { compActions = {}, compProp, handleAction, setCustomClickOccurred, id } = props
  const wanted = Object.entries(handlerNames).filter(([action, name]) => compActions[action] || own[name])
  const handlers: Record<string, (event: any) => void> = {}
  for (const [action, name] of wanted) {
    handlers[name] = event => {
      if (compProp?.isDisabled) return
      if (compActions[action]) handleAction?.(compActions[action], actionEvent(event, props))
      own[name]?.(event)
    }
  }
  if (handlers['onClick'] && setCustomClickOccurred) {
    handlers['onClickCapture'] = reportsClicks(id, setCustomClickOccurred)
  }
  return handlers
}

/**
 * The props of the root element. On an event, the site owner's action runs first, and then the component's own
 * handler.
 */
export function getRequiredProps({ props }: { props: Props }, own: Handlers = {}): Record<string, unknown> {
  const { id, compProp, componentPreviewState, shouldHideAnimatable, rotationInDegrees, renderedLink } = props
  const style = styleOf(props)
  return {
    id,
    ...(compProp?.isDisabled && { disabled: true }),
    ...(componentPreviewState && { 'data-preview': componentPreviewState }),
    'data-enters': shouldHideAnimatable || undefined,
    ...(rotationInDegrees && { 'data-angle': rotationInDegrees }),
    ...renderedLink,
    ...(style && { style }),
    ...handlersOf(props, own),
  }
}

const given = (): null => null

export class DorvoComponent extends Component<any, any> {
  static propTypes = {
    ...skinBasedComp.propTypes,
    ...baseComp.propTypes,
    ...compActionMixin.propTypes,
    ...runTimeCompData.propTypes,
    componentViewMode: keys.RenderFlags.componentViewMode,
    isTouchDevice: keys.Device.isTouchDevice,
    currentUrlPageId: keys.Component.currentUrlPageId,
    hideComponentsListForQa: keys.hideComponentsListForQa,
    // Parents pass these.
    className: given,
    transformSkinProperties: given,
  }
  getRequiredProps(own?: Handlers): Record<string, unknown> {
    return getRequiredProps(this, own)
  }
  updateData(data: object): void {
    this.props.setRuntimeCompData(this.props.id, data)
  }
  updateProps(props: object): void {
    this.props.setRuntimeCompProps(this.props.id, props)
  }
  override render(): any {
    return null
  }
}
