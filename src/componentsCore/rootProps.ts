// Helpers for the props that every component has on its root element: the owner's actions, collapsed states, and the
// width of strips.
export type Props = Readonly<Record<string, any>>
type Style = Record<string, string | number>

/** The actions that a site's owner can use, and the events that start them. */
export const BASE_COMP_ACTIONS = {
  click: 'onClick',
  dblClick: 'onDblClick',
  mouseenter: 'onMouseEnter',
  mouseleave: 'onMouseLeave',
} as const

/** The record that an action gets: all fields of the event, and the component's id. */
export const actionEvent = (event: Record<string, any> | undefined, { id, now }: Props): Record<string, unknown> => {
  const record: Record<string, unknown> = { id: event?.id ?? id, timeStamp: event?.timeStamp ?? now?.() }
  // The fields of browser events live on their prototypes.
  for (const field in event) record[field] ??= event[field]
  return record
}

/** A click handler that reports clicks on a component and its parts, whose ids begin with the component's. */
export const reportsClicks = (id: string, report: () => void) => (event: { target?: { id?: unknown } | null }) => {
  if (String(event.target?.id ?? '').includes(id)) report()
}

/** The event handlers of the root element. They start the owner's action, and then call the component's own handler. */
export function actionHandlers(
  own: Props,
  props: Props,
  handleAction: (name: string, event: object) => void,
): Record<string, unknown> {
  const { compActions = {}, compProp, setCustomClickOccurred, id } = props
  if (compProp?.isDisabled) return {}
  const handlers: Record<string, unknown> = {}
  for (const action in compActions) {
    const bound = compActions[action]
    const handler = BASE_COMP_ACTIONS[action as keyof typeof BASE_COMP_ACTIONS]
    if (!bound || !handler) continue
    const ofComponent = own[handler]
    handlers[handler] = (event: object, ...more: unknown[]) => {
      handleAction(bound.name ?? action, event)
      ofComponent?.(event, ...more)
    }
  }
  if (compActions.click && setCustomClickOccurred) handlers.onClickCapture = reportsClicks(id, setCustomClickOccurred)
  return handlers
}

const units = [
  ['px', 'px'],
  ['vw', 'vw'],
  ['pct', '%'],
] as const
/** The style for a component as wide as the window, without the margins of its docked sides. */
export function screenWidthStyle(isMobileView: boolean | undefined, siteWidth: number, docked?: Props): Style {
  if (isMobileView) return { left: '0', marginLeft: '0', width: `${siteWidth}px` }
  const minWidth = docked ? 'initial' : `${siteWidth}px`
  const { left, right } = docked ?? {}
  const [name, unit] = (left && right && units.find(([name]) => left[name] > 0 || right[name] > 0)) || []
  if (!name) return { left: '0', minWidth, marginLeft: '0', width: '100%' }
  const [before, after] = [left[name] ?? 0, right[name] ?? 0]
  return { left: '0', minWidth, marginLeft: `${before}${unit}`, width: `calc(100% - ${before + after}${unit})` }
}

const collapsed = { visibility: 'hidden', overflow: 'hidden', width: 0, minWidth: 0, height: 0, minHeight: 0 }
const outOfFlow = { top: 0, left: 0, position: 'absolute' }
/** The place of a collapsed component. In a mesh grid it keeps its cell. */
export const collapsedPlace = (isMesh: boolean | undefined): Style => (isMesh ? { marginBottom: 0 } : outOfFlow)
export const collapsedStyle = (isMesh: boolean | undefined): Style => ({ ...collapsed, ...collapsedPlace(isMesh) })
export const responsiveCollapsedStyle: Style = { ...collapsed, ...outOfFlow }
