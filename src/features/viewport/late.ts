// Watches components with one shared observer. Everything that it reports together becomes one change of the model.
import { isOnHiddenSlide, observeSlides } from '../../helpers/visitor/slides'
import { type Read, value } from '../../model-runtime'
import { effect, input, items, kept, type ViewerSite } from '../../view-model/input/inputModel'
import { part } from '../../view-model/joints'
import { handleAction, viewportActions } from '../../view-model/structure/behaviors'
import { isShown } from '../../view-model/structure/component'
import { structure } from '../../view-model/structure/structure'
import { tellEach } from '../../view-model/tellEach'
import type { Sight, Watcher } from '.'

const mounted = items('ComponentsRenderAspect/compRefs')
const watchers = value($ => Object.values($(input('ViewportAspect/handlers'))))
/** What is in a hidden box is hidden, too. */
const isShownWithBox = (id: string | undefined, $: Read): boolean =>
  id === undefined || (isShown(id, $) && isShownWithBox($(structure, id)?.parent, $))
/** Site code also hears of what is in a hidden box, because it may show the box then. */
const watched = value($ => {
  const acting = Object.keys($(viewportActions)).filter(id => isShown(id, $))
  const watchedByFeatures = $(watchers).flatMap(({ id }) => (isShownWithBox(id, $) ? id : []))
  return [...new Set([...acting, ...watchedByFeatures])].filter(id => $(mounted, id))
})

const isPassing = ({ playState, effect }: Animation): boolean =>
  playState === 'running' && Number.isFinite(effect?.getComputedTiming().endTime)

const THRESHOLD = 0.01
const inView = (visible: boolean): Sight => ({ visible, in: visible, out: !visible, isFixed: false })
/** Browsers count what is on a hidden slide as in view. */
const sightOf = (entry: IntersectionObserverEntry): Sight => ({
  id: entry.target.id,
  observer: String(THRESHOLD),
  isIntersecting: entry.isIntersecting,
  ratio: entry.intersectionRatio,
  rect: entry.intersectionRect,
  ...inView(entry.isIntersecting && !isOnHiddenSlide(entry.target)),
})

class ViewportWatch {
  private readonly seen = new Map<Element, Sight>()
  /** Components whose `viewportEnter` action has run since they came into view. */
  private readonly entered = new Set<string>()
  private told: readonly Watcher[] = []
  private readonly observer: IntersectionObserver
  private readonly slides = new MutationObserver(changes => {
    for (const element of this.seen.keys())
      if (changes.some(({ target }) => target.contains(element))) this.askAgain(element)
  })
  constructor(private readonly site: ViewerSite) {
    this.observer = new IntersectionObserver(
      entries =>
        site.$runInBatch(() => {
          for (const entry of entries) {
            if (entry.isIntersecting || !this.awaitRest(entry.target)) this.note(entry.target, sightOf(entry))
          }
        }),
      { threshold: THRESHOLD },
    )
  }

  update(ids: readonly string[], watchers: readonly Watcher[]): void {
    const newcomers = watchers.filter(watcher => !this.told.includes(watcher))
    this.told = watchers
    const elements = new Set(ids.flatMap(id => document.getElementById(id) ?? []))
    for (const [element, before] of this.seen) {
      if (elements.has(element as HTMLElement)) continue
      this.observer.unobserve(element)
      // The component was hidden, or removed with its page.
      if (before.visible) this.note(element, { ...before, ...inView(false) })
      this.seen.delete(element)
      if (!element.isConnected) this.site.setViewportState(element.id, undefined)
    }
    for (const element of elements) {
      const sight = this.seen.get(element)
      if (sight) {
        if (!sight.visible) continue
        tellEach(
          this.site,
          newcomers.filter(({ id }) => id === element.id),
          ({ tell }) => tell(sight),
        )
        if (!this.entered.has(element.id)) this.act(element.id, true)
        continue
      }
      this.seen.set(element, inView(false))
      this.observer.observe(element)
      observeSlides(this.slides, element)
    }
  }

  /** The observer reports the state of each element that it starts to observe. */
  private askAgain(element: Element): void {
    this.observer.unobserve(element)
    this.observer.observe(element)
  }

  /**
   * Waits for the end of a running animation before the component counts as out of view. A component that flies in
   * starts outside the window: as a leave and a new entrance, that would start the animation again and again.
   */
  private awaitRest(element: Element): boolean {
    const movements = element.getAnimations?.().filter(isPassing) ?? []
    if (!movements.length) return false
    void Promise.allSettled(movements.map(({ finished }) => finished)).then(
      () => this.seen.has(element) && this.askAgain(element),
    )
    return true
  }

  private act(id: string, visible: boolean): void {
    const name = visible ? 'viewportEnter' : 'viewportLeave'
    const action = this.site.$read(viewportActions, id)?.[name]
    if (action && visible) this.entered.add(id)
    if (!visible) this.entered.delete(id)
    if (action) this.site.$read(handleAction, id)!(action, { action: name })
  }

  private note(element: Element, sight: Sight): void {
    const { id } = element
    const wasVisible = this.seen.get(element)?.visible ?? false
    this.seen.set(element, sight)
    this.site.setViewportState(id, sight)
    if (sight.visible === wasVisible) return
    this.act(id, sight.visible)
    tellEach(
      this.site,
      this.told.filter(watcher => watcher.id === id),
      ({ tell }) => tell(sight),
    )
  }
}

const viewportWatch = kept(site => new ViewportWatch(site))
/** The actions are an argument because site code may add one to a component that is already in view. */
const watching = effect(watchComponents, $ => [$(watched), $(watchers), $(viewportActions)])
function watchComponents(this: ViewerSite, ids: readonly string[], watchers: readonly Watcher[]): void {
  this.$read(viewportWatch).update(ids, watchers)
}

export default part({ effects: [watching] })
