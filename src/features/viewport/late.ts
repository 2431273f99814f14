// One observer for all. What it reports together reaches the model as one change.
import { value } from '../../model-runtime'
import { effect, items, type ViewerSite } from '../../view-model/input/inputModel'
import { handleAction, viewportActions } from '../../view-model/structure/behaviors'
import { compProp } from '../../view-model/structure/component'

const mounted = items('ComponentsRenderAspect/compRefs')
const watched = value($ => Object.keys($(viewportActions)).filter(id => {
  const { isHidden, isCollapsed } = compProp(id, $) as Partial<Record<string, boolean>>
  return $(mounted, id) && !isHidden && !isCollapsed
}))

class ViewportWatch {
  private readonly seen = new Map<Element, boolean>()
  private readonly observer: IntersectionObserver
  constructor(site: ViewerSite) {
    this.observer = new IntersectionObserver(entries => site.$runInBatch(() => {
      for (const { target, isIntersecting } of entries) {
        if (Boolean(this.seen.get(target)) !== isIntersecting) tell(site, target.id, isIntersecting)
        this.seen.set(target, isIntersecting)
      }
    }), { threshold: 0.01 })
  }

  update(site: ViewerSite, ids: readonly string[]): void {
    const elements = new Set(ids.flatMap(id => document.getElementById(id) ?? []))
    for (const [element, wasSeen] of this.seen) {
      if (elements.has(element as HTMLElement)) continue
      this.observer.unobserve(element)
      this.seen.delete(element)
      // It has been hidden, or has left with its page.
      if (wasSeen) tell(site, element.id, false)
    }
    for (const element of elements) {
      if (this.seen.has(element)) continue
      this.seen.set(element, false)
      this.observer.observe(element)
    }
  }
}

function tell(site: ViewerSite, id: string, isVisible: boolean): void {
  const name = isVisible ? 'viewportEnter' : 'viewportLeave'
  const action = site.$read(viewportActions, id)?.[name]
  if (action) site.$read(handleAction, id)!(action, { action: name })
}

const watches = new WeakMap<ViewerSite, ViewportWatch>()
export const watching = effect(function (this: ViewerSite, ids: readonly string[]) {
  const watch = watches.get(this) ?? new ViewportWatch(this)
  watches.set(this, watch)
  watch.update(this, ids)
}, $ => [$(watched)])
