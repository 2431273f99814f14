// The handlers with which external packages run behaviors: actions of components, animations, and animations that
// follow the scroll. They work on the site API that the caller passes.
import { headerMoves, WAY_BACK } from '../features/animations/headerMoves'
import { own } from '../helpers/records'
import { mergeDeep } from '../model-runtime/kernel/dictionary'
import type { SequenceBuilder } from './animations/animationsMixin'
import type { Played } from './animations/played'
import { animationsService } from './animationsService'
import type { Behavior, Handler } from './behaviorServices'

interface Options {
  callback?: () => unknown
  group?: string
  action?: string
  clear?: boolean
  scroll?: Scroll
}
interface Scroll {
  current: { direction: string; position: { y: unknown } }
  previous: { position: { y: unknown } }
  /** The distance since the direction last changed, in pixels. */
  accumulatedScroll: number
}

/** Actions that change nothing that is drawn, so the site needn't render again. */
const silentActions = new Set(['syncValidationData', 'setCustomValidity', 'updateValidityIndication', 'mute', 'unMute'])

export const componentHandler: Handler = {
  handle(behaviors, siteAPI, { callback }: Options) {
    const aspect = siteAPI.getSiteAspect('behaviorsAspect')
    for (const behavior of behaviors) aspect.registerBehavior(behavior, callback)
    if (!behaviors.every(({ name = '' }) => silentActions.has(name))) siteAPI.forceUpdate()
  },
}

export const animationHandler = {
  /** Phones only play animations if the site's settings allow it. */
  isEnabled({ viewMode }: Behavior, siteAPI: any): boolean {
    const siteData = siteAPI.getSiteData()
    if (!siteData.isMobileView()) return viewMode !== 'MOBILE'
    const settings = siteData.getDataByQuery('masterPage')?.mobileSettings
    return Boolean(settings?.animationsEnabled) && (!viewMode || viewMode === 'MOBILE')
  },
  handle(behaviors, siteAPI, { callback = () => {}, group, action, clear = true }: Options) {
    const properties = siteAPI.getRuntimeDal()
    const defaults: readonly Behavior[] = siteAPI.getSiteData().animations.viewerDefaults
    const playable = behaviors.filter(
      behavior =>
        !properties.getCompProps(behavior.targetId)?.isCollapsed &&
        animationHandler.isEnabled(behavior, siteAPI) &&
        animationsService.isAnimationPlayable(siteAPI, behavior),
    )
    if (!playable.length) return void setTimeout(callback)
    const complete = playable.map(
      ({ action: _, ...behavior }) =>
        mergeDeep(defaults.find(({ name }) => name === behavior['name']) ?? {}, behavior) as Behavior,
    )
    animationsService.playAnimations(siteAPI, group ?? action, complete, clear, callback)
  },
  /** Hides the component until its entrance plays. */
  handlePreCondition: (behavior: Behavior, siteAPI: any) =>
    void animationsService.hideElementsByAnimationType(siteAPI, [behavior]),
  cancelPreCondition: (behavior: Behavior, siteAPI: any) =>
    void animationsService.revertHideElementsByAnimations(siteAPI, [behavior]),
} satisfies Handler

type Move = (sequence: Played, scroll: Scroll, behavior: Behavior, height: number) => void
const moves: Readonly<Record<string, Move>> = {
  /** Plays the whole animation after some distance. */
  AnimateAfterScroll(sequence, { current, accumulatedScroll }, { params }) {
    const { distance = Infinity } = own(headerMoves, params?.animations?.[0]?.name) ?? {}
    const isDown = current.direction === 'DOWN'
    if (isDown && accumulatedScroll > distance && sequence.progress() < 1) sequence.play()
    else if (!isDown && accumulatedScroll > WAY_BACK && sequence.progress() > 0) sequence.reverse()
  },
  /** Moves the animation by half of the scrolled share of the component's height. */
  ScrubAnimation(sequence, { current, previous }, _, height) {
    if (!height) return
    const step = (Math.abs(heightOf(current) - heightOf(previous)) / height) * 0.5
    const next = sequence.progress() + (current.direction === 'DOWN' ? step : -step)
    sequence.progress(Math.min(1, Math.max(0, next)))
  },
}
const heightOf = ({ position: { y } }: { position: { y: unknown } }): number => Math.max(0, Number(y) || 0)

/** `identify` returns a text that is the same for equal behaviors. */
export function createScrollHandler(identify: (behavior: Behavior) => string) {
  /** The ids of the sequences that belong to each behavior. */
  const behaviorToSequenceId: Record<string, string> = Object.create(null)

  function createSequence({ targetId, params: given }: Behavior, page: any, compMeasures: object): string {
    const sequence: SequenceBuilder = page.sequence()
    for (const animation of given?.animations ?? []) {
      const { name, duration = own(headerMoves, name)?.duration ?? 0, delay = 0, params = { compMeasures } } = animation
      sequence.add(targetId!, name, duration, delay, params)
    }
    return sequence.execute({ suppressReactRendering: false, forgetSequenceOnComplete: false, paused: true })
  }

  return {
    behaviorToSequenceId,
    isEnabled: () => true,
    handle(behaviors, siteAPI, { scroll }: Options) {
      const { measureMap } = siteAPI.getSiteData()
      for (const behavior of behaviors) {
        const [page, key, id] = [siteAPI.getComponentById(behavior['pageId']), identify(behavior), behavior.targetId!]
        const made: Played | undefined = page.getSequence(behaviorToSequenceId[key])
        const sizes = ['height', 'width', 'top', 'left'].map(side => [side, measureMap?.[side]?.[id]] as const)
        // The first scroll event only prepares the animation.
        if (!made) behaviorToSequenceId[key] = createSequence(behavior, page, Object.fromEntries(sizes))
        else if (scroll) own(moves, behavior.name)?.(made, scroll, behavior, sizes[0]![1])
      }
    },
    cancel(behavior: Behavior, siteAPI: any): void {
      const key = identify(behavior)
      siteAPI.getComponentById(behavior['pageId']).stopSequence(behaviorToSequenceId[key], 0)
      delete behaviorToSequenceId[key]
    },
  } satisfies Handler
}
