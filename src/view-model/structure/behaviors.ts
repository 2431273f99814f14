// Behaviors: what a component does on events such as a click or appearing in the window. They are stored with the
// page, or added by site code.
import { groupBy } from 'es-toolkit'
import uniqueId from 'es-toolkit/compat/uniqueId'
import { parseJson } from '../../helpers/records'
import {
  type Collection,
  dictionary,
  keyList,
  lookUp,
  mapValues,
  pickItems,
  type Read,
  record,
  value,
} from '../../model-runtime'
import { data, runtimeData } from '../data/data'
import { removeHash } from '../data/referenceFields'
import { isTouchDevice } from '../input/browser'
import { isOpen } from '../input/experiments'
import { callback, callbacks, input, isMobileView, items, rendererModel, type ViewerSite } from '../input/inputModel'
import { parts } from '../joints'
import { isInSSR, masterPageData, primaryPageId } from '../site/site'
import { generateActionBehaviorsEvents } from './actionEvents'
import { neighbour } from './neighbours'
import { templateIdOf, templatesToDisplayedOnly } from './repeaters'
import { displayedStructureWithOverrides } from './structure'

interface Action {
  name?: string
  sourceId?: string
  [field: string]: unknown
}
interface Effect {
  name?: string
  type?: string
  targetId?: string
  params?: { callbackId?: string; targetId?: string; [name: string]: unknown }
}
/**
 * An action and the effect that it starts. Older behaviors are flat: `action` is a text, and there is no `behavior`.
 */
interface Behavior {
  action?: Action | string
  behavior?: Effect
  [field: string]: any
}
interface ActionBehavior extends Behavior {
  action: Action
  behavior: Effect
}
const hasBothHalves = (item: Behavior): item is ActionBehavior => Boolean(item.action && item.behavior)

function parseList(text: unknown): Behavior[] {
  const list = parseJson(text)
  return Array.isArray(list) ? list.filter(Boolean) : []
}
const parsedBehaviors = mapValues(data.behaviors_data, item => parseList(item['items']))

/** Adds the component's id to behaviors that call site code, so that the code knows which component called it. */
function boundTo(compId: string, item: ActionBehavior): ActionBehavior {
  if (item.behavior.name !== 'runCode' && item.behavior.name !== 'runAppCode') return item
  const behavior = { ...item.behavior, params: { ...item.behavior.params, compId } }
  return { ...item, action: { ...item.action, sourceId: compId }, behavior }
}

const storedIds = keyList(data.behaviors_data)
const nodesWithBehaviors = record($ => {
  const found = $(storedIds).length ? pickItems($(displayedStructureWithOverrides), node => node.behaviorQuery) : {}
  return dictionary(Object.entries(found).map(([id, node]) => [id, removeHash(node.behaviorQuery!)] as const))
})
/** The behaviors from the page document. */
export const actionBehaviorsForComponent = mapValues(nodesWithBehaviors, (itemId, id, $) =>
  ($(parsedBehaviors, itemId) ?? []).filter(hasBothHalves).map(item => boundTo(id, item)),
)

/** The behaviors that site code added. This map holds a list for each component, not data items like the others. */
const runtimeLists = runtimeData.behaviors_data as unknown as Collection<ActionBehavior[]>
const idsWithRuntime = value($ => {
  // In the browser, code adds them after the first render. The server's markup must be that of the first render.
  if ($(isInSSR)) return []
  const ids = Object.keys($(runtimeLists))
  return [...new Set([...ids, ...ids.flatMap(id => $(templatesToDisplayedOnly, id) ?? [])])]
})
/**
 * The behaviors from site code. A copy in a repeater has those of its template too, but its own handlers replace equal
 * ones.
 */
export const runtimeActionBehaviorsForComponent = lookUp(idsWithRuntime, (id, $) => {
  const [template, own] = [templateIdOf(id), $(runtimeLists, id) ?? []]
  const all = [...(template === id ? [] : ($(runtimeLists, template) ?? [])), ...own].map(item => ({
    ...item,
    compId: id,
  }))
  const isHandler = ({ behavior }: ActionBehavior): boolean => behavior?.name === 'runCode'
  const handlers = new Map(all.filter(isHandler).map(item => [item.behavior.params?.callbackId, item]))
  const kept = template === id ? all : [...all.filter(item => !isHandler(item)), ...handlers.values()]
  return kept.filter(hasBothHalves).map(item => boundTo(id, item))
})

const idsWithAny = value($ => [...new Set([...Object.keys($(nodesWithBehaviors)), ...$(idsWithRuntime)])])
export const combinedActionBehaviorsForComponent = lookUp(idsWithAny, (id, $) => [
  ...($(actionBehaviorsForComponent, id) ?? []),
  ...($(runtimeActionBehaviorsForComponent, id) ?? []),
])

const byActionName = (list: ActionBehavior[]): Record<string, Effect[]> => {
  const named = list.filter(({ action }) => action.name)
  const groups = Object.entries(groupBy(named, ({ action }) => action.name!))
  return Object.fromEntries(groups.map(([name, items]) => [name, items.map(item => item.behavior)]))
}
export const combinedBehaviorsForComponentAction = mapValues(combinedActionBehaviorsForComponent, byActionName)
/** The actions of a component by name. The page's own win over those of site code. */
export const actionsForComponentWithRuntime = lookUp(idsWithAny, (id, $): Record<string, Action> => {
  const lists = [$(runtimeActionBehaviorsForComponent, id), $(actionBehaviorsForComponent, id)]
  return Object.fromEntries(
    lists.flatMap(list => (list ?? []).flatMap(({ action }) => (action.name ? [[action.name, action]] : []))),
  )
})

const storedByName = mapValues(actionBehaviorsForComponent, byActionName)
const runtimeByName = mapValues(runtimeActionBehaviorsForComponent, byActionName)
/** The events that start an action, as one list for each component. */
export const actionBehaviorsAllEvents = value($ => generateActionBehaviorsEvents([$(storedByName), $(runtimeByName)]))

/** An effect names its target, and sometimes what that belongs to, as a popover to its button. */
function aimed(effect: Effect, sourceId: string, $: Read): Effect {
  const { targetId, params } = effect
  return {
    ...effect,
    ...(targetId && { targetId: neighbour(targetId, sourceId, $) }),
    ...(params?.targetId && { params: { ...params, targetId: neighbour(params.targetId, sourceId, $) } }),
  }
}
/** Makes a copy the source of its actions, in place of its template. */
const actingFor = (id: string, actions: Record<string, Action>): Record<string, Action> =>
  !/__|_r_/.test(id)
    ? actions
    : Object.fromEntries(Object.entries(actions).map(([name, action]) => [name, { ...action, sourceId: id }]))

/** The behaviors and the actions of one component. */
interface Doings {
  behaviors: readonly Behavior[]
  actions: Readonly<Record<string, Action>>
}
export const nothing: Doings = { behaviors: [], actions: {} }
/**
 * New results are compared with old ones down to the fields of each effect, so that unchanged ones keep their
 * identity.
 */
const DOINGS_TO_EFFECT_FIELDS = 4
/** All behaviors of a component: first the older flat ones, then those with an action. */
const doings = lookUp(
  idsWithAny,
  (id, $): Doings => {
    const flat = ($(parsedBehaviors, $(nodesWithBehaviors, id)) ?? []).filter(item => !hasBothHalves(item))
    const withActions = $(combinedActionBehaviorsForComponent, id)!.map(item => ({
      ...item,
      behavior: aimed(item.behavior, id, $),
    }))
    return { behaviors: [...flat, ...withActions], actions: actingFor(id, $(actionsForComponentWithRuntime, id)!) }
  },
  DOINGS_TO_EFFECT_FIELDS,
)
export const hasDoings = value($ => $(idsWithAny).length > 0)
/** The components that have behaviors. All others share the record `nothing`. */
const isDoing = record($ => dictionary($(idsWithAny).map(id => [id, true] as const)))
const doingsOf = (id: string, $: Read): Doings => ($(hasDoings) && $(isDoing, id) ? $(doings, id)! : nothing)
export const compBehaviors = (id: string, $: Read): readonly Behavior[] => doingsOf(id, $).behaviors
export const compActions = (id: string, $: Read): Doings['actions'] => doingsOf(id, $).actions

const compRefs = items('ComponentsRenderAspect/compRefs')
const handledPages = items('PageAspect/handledPages')
/** The load actions of the master page and the page that haven't run yet. */
export const pageLoadActions = value($ =>
  ['masterPage', $(primaryPageId)].flatMap(sourceId => {
    const { load } =
      sourceId === undefined || $(handledPages, sourceId) || !$(compRefs, sourceId) ? {} : compActions(sourceId, $)
    return load ? [{ ...load, sourceId: sourceId! }] : []
  }),
)

const entrances = new Set(
  (
    'ArcIn DropIn ExpandIn FadeIn FlipIn FloatIn FlyIn FoldIn ' +
    'Reveal SlideIn SpinIn TurnIn BounceIn GlideIn DropClipIn CornerIn'
  ).split(' '),
)
/** The owner's setting for animations on phones. Older sites don't have it. */
const phoneSetting = value(
  $ => ($(masterPageData)?.['mobileSettings'] as { animationsEnabled?: boolean } | undefined)?.animationsEnabled,
)
export const areEntrancesOff = value($ => $(isMobileView) && $(phoneSetting) === false)
function entersOnThisDevice({ action, name, type = 'animation', viewMode }: Behavior, $: Read): boolean {
  if (action !== 'screenIn' || !entrances.has(name)) return false
  if (type !== 'animation') return true
  return $(isMobileView) ? Boolean($(phoneSetting)) && viewMode !== 'DESKTOP' : viewMode !== 'MOBILE'
}
const isAnimatorToCome = value($ => {
  if ($(rendererModel).seo) return false
  return $(isInSSR) || ($(parts, 'AnimationAspect') !== null && !$(input('AnimationAspect/areEntrancesSet')))
})
/**
 * Whether a component must stay hidden until its entrance animation can start. If the animations never load, the
 * page's style sheet shows it after a while.
 */
export const shouldHideAnimatable = (id: string, $: Read): boolean =>
  $(isAnimatorToCome) && compBehaviors(id, $).some(item => entersOnThisDevice(item, $))

/** An animation that the owner gave to a component. `action` says when it plays. */
export interface AnimationBehavior {
  action: string
  name: string
  duration?: number
  delay?: number
  params?: Record<string, any>
  playOnce?: boolean
  viewMode?: string
}
const isForView = ({ viewMode }: Behavior, isMobile: boolean): boolean =>
  !viewMode || viewMode === (isMobile ? 'MOBILE' : 'DESKTOP')
/**
 * The animations of each component for this view: those that play on entering the window, and those that follow the
 * scroll.
 */
export const movements = record($ =>
  dictionary(
    $(idsWithAny).flatMap((id): [string, readonly AnimationBehavior[]][] => {
      const own = compBehaviors(id, $).filter(
        item => typeof item.action === 'string' && isForView(item, $(isMobileView)),
      )
      return own.length ? [[id, own as readonly unknown[] as AnimationBehavior[]]] : []
    }),
  ),
)

/** Whether backgrounds follow the scroll. Not on touch devices. */
export const doBackgroundsMove = value($ => !$(isMobileView) && !$(isTouchDevice) && !$(isOpen, 'bv_smoothScroll'))
/** Effects whose background picture is as high as the window and stays in it, while the component scrolls over it. */
const windowEffects = /^B(g|ackground)(Parallax(Zoom)?|Reveal|ZoomIn|Fake3D)$/
export const windowEffect = (id: string, $: Read): string | undefined =>
  $(doBackgroundsMove)
    ? compBehaviors(id, $).find(({ action, name }) => action === 'bgScrub' && windowEffects.test(name))?.name
    : undefined

/** Components with actions for entering or leaving the window. */
export const viewportActions = record($ =>
  dictionary(
    $(idsWithAny).flatMap((id): [string, Record<string, Action>][] => {
      const { viewportEnter, viewportLeave } = compActions(id, $)
      const own = { ...(viewportEnter && { viewportEnter }), ...(viewportLeave && { viewportLeave }) }
      return viewportEnter || viewportLeave ? [[id, own]] : []
    }),
  ),
)

const hasSiteCode = input('platformModel/hasPlatform')
/**
 * Queues an effect. On sites without site code, effects for it are dropped, as nothing would remove them from the
 * list.
 */
function addToQueue(site: ViewerSite, behavior: Effect): void {
  if (behavior.type === 'widget' && !site.$read(hasSiteCode)) return
  site.registerBehaviorToExecute(uniqueId('behavior-'), behavior)
}

/**
 * Components call this on an event. It queues the effects of the action, and the feature that carries them out finds
 * them there.
 */
export const handleAction = callbacks((site, compId, action: Action, event: unknown) => {
  const behaviors = site.$read(combinedBehaviorsForComponentAction, action.sourceId)?.[action.name ?? ''] ?? []
  for (const behavior of behaviors) {
    const effect = aimed(behavior, action.sourceId ?? compId, site.$read)
    addToQueue(site, { ...effect, action, compId, event } as Effect)
  }
})
export const handleBehavior = callback((site, behavior: object) => addToQueue(site, behavior))
