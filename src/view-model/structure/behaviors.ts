// What happens when something happens to a component: stored with the page, or added by site code while it runs.
import { groupBy } from 'es-toolkit'
import { uniqueId } from 'es-toolkit/compat'
import { parseJson } from '../../helpers/records'
import {
  dictionary, keyList, lookUp, mapValues, pickItems, record, value, type Collection, type Read,
} from '../../model-runtime'
import { data, runtimeData } from '../data/data'
import { removeHash } from '../data/referenceFields'
import { isTouchDevice } from '../input/browser'
import { isOpen } from '../input/experiments'
import { callback, callbacks, input, isMobileView, items, rendererModel, type ViewerSite } from '../input/inputModel'
import { partOf } from '../joints'
import { isInSSR, masterPageData, primaryPageId } from '../site/site'
import { generateActionBehaviorsEvents } from './actionEvents'
import { templateChildrenToInflatedRefIds } from './pageStructure'
import { templatesToDisplayedOnly, templateIdOf } from './repeaters'
import { displayedStructureWithOverrides, renderedStructure } from './structure'

interface Action {
  name?: string
  sourceId?: string
  [field: string]: unknown
}
interface Effect {
  name?: string
  type?: string
  targetId?: string
  params?: { callbackId?: string; [name: string]: unknown }
}
/** Older behaviors are flat: their action is a text, and they have no second half. */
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

/** Site code is told which component called it. */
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
/** Those of the page document. */
export const actionBehaviorsForComponent = mapValues(nodesWithBehaviors, (itemId, id, $) =>
  ($(parsedBehaviors, itemId) ?? []).filter(hasBothHalves).map(item => boundTo(id, item)),
)

/** Site code keeps lists by component here, not items. */
const runtimeLists = runtimeData.behaviors_data as unknown as Collection<ActionBehavior[]>
const idsWithRuntime = value($ => {
  const ids = Object.keys($(runtimeLists))
  return [...new Set([...ids, ...ids.flatMap(id => $(templatesToDisplayedOnly, id) ?? [])])]
})
/** A repeater's copy does what its template does. Of handlers with the same id its own counts. */
export const runtimeActionBehaviorsForComponent = lookUp(idsWithRuntime, (id, $) => {
  const [template, own] = [templateIdOf(id), $(runtimeLists, id) ?? []]
  const all = [...(template === id ? [] : ($(runtimeLists, template) ?? [])), ...own].map(item => ({ ...item, compId: id }))
  const isHandler = ({ behavior }: ActionBehavior): boolean => behavior?.name === 'runCode'
  const handlers = new Map(all.filter(isHandler).map(item => [item.behavior.params?.callbackId, item]))
  const kept = template === id ? all : [...all.filter(item => !isHandler(item)), ...handlers.values()]
  return kept.filter(hasBothHalves).map(item => boundTo(id, item))
})

const idsWithAny = value($ => [...new Set([...Object.keys($(nodesWithBehaviors)), ...$(idsWithRuntime)])])
export const combinedActionBehaviorsForComponent = lookUp(idsWithAny, (id, $) => [
  ...($(actionBehaviorsForComponent, id) ?? []), ...($(runtimeActionBehaviorsForComponent, id) ?? []),
])

const byActionName = (list: ActionBehavior[]): Record<string, Effect[]> => {
  const named = list.filter(({ action }) => action.name)
  const groups = Object.entries(groupBy(named, ({ action }) => action.name!))
  return Object.fromEntries(groups.map(([name, items]) => [name, items.map(item => item.behavior)]))
}
export const combinedBehaviorsForComponentAction = mapValues(combinedActionBehaviorsForComponent, byActionName)
/** Where both define an action, the stored one counts. */
export const actionsForComponentWithRuntime = lookUp(idsWithAny, (id, $): Record<string, Action> => {
  const lists = [$(runtimeActionBehaviorsForComponent, id), $(actionBehaviorsForComponent, id)]
  return Object.fromEntries(lists.flatMap(list => (list ?? []).flatMap(({ action }) => (action.name ? [[action.name, action]] : []))))
})

const [storedByName, runtimeByName] = [
  actionBehaviorsForComponent, runtimeActionBehaviorsForComponent,
].map(lists => mapValues(lists, byActionName))
/** One flat list of events for each component. */
export const actionBehaviorsAllEvents = value($ => generateActionBehaviorsEvents([$(storedByName!), $(runtimeByName!)] as never))

/** What aims at a part of a template reaches a copy of it: the one beside the source, else the first on the page. */
function aimed(effect: Effect, sourceId: string, $: Read): Effect {
  const { targetId } = effect
  const copies = targetId ? ($(templateChildrenToInflatedRefIds, targetId) ?? $(templatesToDisplayedOnly, targetId)) : undefined
  if (!copies) return effect
  // Of the same repeater item, or of the same reference.
  const [reference] = /^.*_r_|$/.exec(sourceId)!
  const beside = [targetId + sourceId.slice(templateIdOf(sourceId).length), reference + targetId!]
  const found = copies.find(id => beside.includes(id)) ?? copies.find(id => $(renderedStructure, id))
  return found ? { ...effect, targetId: found } : effect
}
/** A copy acts for itself, not for its template. */
const actingFor = (id: string, actions: Record<string, Action>): Record<string, Action> =>
  !/__|_r_/.test(id) ? actions : Object.fromEntries(Object.entries(actions).map(([name, action]) => [name, { ...action, sourceId: id }]))

interface Doings {
  behaviors: readonly Behavior[]
  actions: Readonly<Record<string, Action>>
}
export const nothing: Doings = { behaviors: [], actions: {} }
/** What says the same as before stays the same record, down to the fields of each effect. */
const DOINGS_TO_EFFECT_FIELDS = 4
/** All that a component does: the older flat behaviors, then those with an action. */
const doings = lookUp(
  idsWithAny,
  (id, $): Doings => {
    const flat = ($(parsedBehaviors, $(nodesWithBehaviors, id)) ?? []).filter(item => !hasBothHalves(item))
    const withActions = $(combinedActionBehaviorsForComponent, id)!.map(item => ({ ...item, behavior: aimed(item.behavior, id, $) }))
    return { behaviors: [...flat, ...withActions], actions: actingFor(id, $(actionsForComponentWithRuntime, id)!) }
  },
  DOINGS_TO_EFFECT_FIELDS,
)
export const hasDoings = value($ => $(idsWithAny).length > 0)
/** Most do nothing, and share that. */
const isDoing = record($ => dictionary($(idsWithAny).map(id => [id, true] as const)))
const doingsOf = (id: string, $: Read): Doings => ($(hasDoings) && $(isDoing, id) ? $(doings, id)! : nothing)
export const compBehaviors = (id: string, $: Read): readonly Behavior[] => doingsOf(id, $).behaviors
export const compActions = (id: string, $: Read): Doings['actions'] => doingsOf(id, $).actions

const compRefs = items('ComponentsRenderAspect/compRefs')
const handledPages = items('PageAspect/handledPages')
/** What frame and page do when they appear, as long as they have not done it. */
export const pageLoadActions = value($ =>
  ['masterPage', $(primaryPageId)].flatMap(sourceId => {
    const { load } = sourceId === undefined || $(handledPages, sourceId) || !$(compRefs, sourceId) ? {} : compActions(sourceId, $)
    return load ? [{ ...load, sourceId: sourceId! }] : []
  }),
)

const entrances = new Set(
  'ArcIn DropIn ExpandIn FadeIn FlipIn FloatIn FlyIn FoldIn Reveal SlideIn SpinIn TurnIn BounceIn GlideIn DropClipIn CornerIn'.split(' '),
)
const mayAnimateOnMobile = value($ => Object.hasOwn($(masterPageData)?.['mobileSettings'] ?? {}, 'animationsEnabled'))
function entersOnThisDevice({ action, name, type = 'animation', viewMode }: Behavior, $: Read): boolean {
  if (action !== 'screenIn' || !entrances.has(name)) return false
  return type !== 'animation' || ($(isMobileView) ? $(mayAnimateOnMobile) && viewMode !== 'DESKTOP' : viewMode !== 'MOBILE')
}
const isAnimatorToCome = value($ => !$(rendererModel).seo && ($(isInSSR) || partOf($, 'AnimationAspect') === undefined))
/** What will come in by a movement must not be seen before. The page's own sheet shows it in the end, whatever happens. */
export const shouldHideAnimatable = (id: string, $: Read): boolean => $(isAnimatorToCome) && compBehaviors(id, $).some(
  item => entersOnThisDevice(item, $),
)

/** As the owner set it. The action tells when it plays. */
export interface AnimationBehavior {
  action: string
  name: string
  duration?: number
  delay?: number
  params?: Record<string, any>
  playOnce?: boolean
  viewMode?: string
}
const isForView = ({ viewMode }: Behavior, isMobile: boolean): boolean => !viewMode || viewMode === (isMobile ? 'MOBILE' : 'DESKTOP')
/** What moves by itself or with the scroll, by component. */
export const movements = record($ => dictionary(
  $(idsWithAny).flatMap((id): [string, readonly AnimationBehavior[]][] => {
    const own = compBehaviors(id, $).filter(item => typeof item.action === 'string' && isForView(item, $(isMobileView)))
    return own.length ? [[id, own as readonly unknown[] as AnimationBehavior[]]] : []
  }),
))

/** Backgrounds follow the scroll only where no finger moves the page. */
export const doBackgroundsMove = value($ => !$(isMobileView) && !$(isTouchDevice) && !$(isOpen, 'bv_smoothScroll'))
/** These effects hold a picture as high as the window, and their component moves over it. */
const windowEffects = new Set([
  'BackgroundParallaxZoom', 'BgParallax', 'BgReveal', 'BgZoomIn', 'BgFake3D', 'BackgroundReveal', 'BackgroundParallax',
])
export const staysInWindow = (id: string, $: Read): boolean =>
  $(doBackgroundsMove) && compBehaviors(id, $).some(({ action, name }) => action === 'bgScrub' && windowEffects.has(name))

/** Components that want to know when they are seen. */
export const viewportActions = record($ => dictionary($(idsWithAny).flatMap((id): [string, Record<string, Action>][] => {
  const { viewportEnter, viewportLeave } = compActions(id, $)
  const own = { ...(viewportEnter && { viewportEnter }), ...(viewportLeave && { viewportLeave }) }
  return viewportEnter || viewportLeave ? [[id, own]] : []
})))

const hasSiteCode = input('platformModel/hasPlatform')
/** Where no site code runs, nobody would ever take its behaviors off the list. */
function addToQueue(site: ViewerSite, behavior: Effect): void {
  if (behavior.type === 'widget' && !site.$read(hasSiteCode)) return
  site.registerBehaviorToExecute(uniqueId('behavior-'), behavior)
}

/** A component tells of an action; whoever runs behaviors finds them in the state of their feature. */
export const handleAction = callbacks((site, compId, action: Action, event: unknown) => {
  const behaviors = site.$read(combinedBehaviorsForComponentAction, action.sourceId)?.[action.name ?? ''] ?? []
  for (const behavior of behaviors) {
    const effect = aimed(behavior, action.sourceId ?? compId, site.$read)
    addToQueue(site, { ...effect, action, compId, event } as Effect)
  }
})
export const handleBehavior = callback((site, behavior: object) => addToQueue(site, behavior))
