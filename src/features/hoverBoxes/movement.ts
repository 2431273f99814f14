import type { ViewerSite } from '../../view-model/input/inputModel'
import { sharedBy } from '../../view-model/joints'
import { type AnimationBehavior, movements } from '../../view-model/structure/behaviors'
import { compTypes, structure } from '../../view-model/structure/structure'
import type { Animator, Passage } from '../animations'
import { type Place, placeOf, startOf } from './places'
import { fadeColors, zoomBackground } from './smoothness'

interface Box {
  id: string
  element: HTMLElement
}
interface Run {
  wish: AnimationBehavior
  isBack: boolean
  passage: Passage
  /** The copy that stands for a removed part until its animation ends. */
  trace: HTMLElement | undefined
}
/** An animation that was running when the mode changed again, and how far it was. */
type Halt = Pick<Run, 'wish' | 'isBack'> & { progress: number }
interface Part {
  element: HTMLElement
  place: Place
  parent: Element
  index: number
  /** The styles that keep a copy of the part in place. Rules of a grid no longer apply to it. */
  hold: Partial<CSSStyleDeclaration>
}
const holdOf = ({ offsetLeft, offsetTop, offsetWidth, offsetHeight }: HTMLElement): Part['hold'] => ({
  position: 'absolute',
  margin: '0',
  boxSizing: 'border-box',
  left: `${offsetLeft}px`,
  top: `${offsetTop}px`,
  width: `${offsetWidth}px`,
  height: `${offsetHeight}px`,
})

const runs = new WeakMap<HTMLElement, Map<string, Run>>()
function runsOf(box: HTMLElement): Map<string, Run> {
  const own = runs.get(box) ?? new Map<string, Run>()
  runs.set(box, own)
  return own
}

/** Stops all animations, so that the parts can be measured in their own places. */
function halt(all: Map<string, Run>): Map<string, Halt> {
  const halts = [...all].map(([id, { passage, trace, ...run }]) => {
    const { progress } = passage
    passage.clear()
    trace?.remove()
    return [id, { ...run, progress }] as const
  })
  all.clear()
  return new Map(halts)
}

function partsOf(site: ViewerSite, { id, element: box }: Box): Map<string, Part> {
  const elements = (site.$read(structure, id)?.components ?? []).flatMap(part => document.getElementById(part) ?? [])
  return new Map(
    elements.map(element => {
      const parent = element.parentElement!
      const index = [...parent.children].indexOf(element)
      return [element.id, { element, parent, index, place: placeOf(element, box), hold: holdOf(element) }]
    }),
  )
}

export const suffixes: Record<string, string> = {
  'wysiwyg.viewer.components.SiteButton': 'NoScale',
  'wysiwyg.viewer.components.WRichText': 'NoDimensions',
}

export function changeParts(site: ViewerSite, box: Box, act: () => void): void {
  if (!site.$model.AccessibilityAspect.prefersReducedMotion) {
    for (const id of [box.id, ...(site.$read(structure, box.id)?.components ?? [])]) zoomBackground(site, id)
  }
  const stage = sharedBy(site.$read, 'AnimationAspect')
  if (!stage || !site.$read(stage.mayMove)) return act()
  const change = new Change(site, box, site.$read(stage.animator))
  change.prepare()
  act()
  // In the microtask the new mode is drawn and laid out, but not painted yet.
  queueMicrotask(() => change.play())
}

const atStart = (wish: AnimationBehavior | undefined): Halt | undefined => wish && { wish, isBack: false, progress: 0 }

class Change {
  private readonly running: Map<string, Run>
  private readonly halts: Map<string, Halt>
  private readonly before: Map<string, Part>
  constructor(
    private readonly site: ViewerSite,
    private readonly box: Box,
    private readonly animator: Animator,
  ) {
    this.running = runsOf(box.element)
    this.halts = halt(this.running)
    this.before = partsOf(site, box)
  }

  private wishOf(id: string, action: string): AnimationBehavior | undefined {
    return this.site.$read(movements, id)?.find(movement => movement.action === action)
  }
  /** The interrupted animation of a part, in the other direction. */
  private turned(id: string): Halt | undefined {
    const halted = this.halts.get(id)
    return halted && { ...halted, isBack: !halted.isBack }
  }

  prepare(): void {
    for (const [id, { element }] of this.before) {
      const wish = this.wishOf(id, 'modeChange')
      if (wish) fadeColors(element, wish)
    }
  }

  play(): void {
    const after = partsOf(this.site, this.box)
    for (const [id, part] of this.before) if (!after.has(id)) this.leave(id, part)
    for (const [id, part] of after) {
      const former = this.before.get(id)
      if (former) this.move(id, part, former.place)
      else this.run(id, part.element, this.turned(id) ?? atStart(this.wishOf(id, 'modeIn')))
    }
  }

  private leave(id: string, { element, parent, index, hold }: Part): void {
    const movement = this.turned(id) ?? atStart(this.wishOf(id, 'modeOut'))
    if (!movement) return
    const trace = element.cloneNode(true) as HTMLElement
    trace.inert = true
    Object.assign(trace.style, hold)
    parent.insertBefore(trace, parent.children[index] ?? null)
    this.run(id, trace, movement, trace)
  }

  private move(id: string, { element }: Part, former: Place): void {
    const wish = this.wishOf(id, 'modeChange')
    if (!wish) return
    const { duration = 0, delay = 0 } = wish
    const suffix = suffixes[this.site.$read(compTypes, id) ?? ''] ?? 'Scale'
    const params = { from: startOf(former, this.box.element) }
    // The easing is symmetrical, so the way back is the same animation from the other end. The delay isn't repeated.
    const halted = this.halts.get(id)
    const progress = halted ? 1 - halted.progress + delay / (duration + delay || 1) : 0
    const inFull = { ...wish, name: wish.name + suffix, params }
    if (progress < 1) this.run(id, element, { wish: inFull, isBack: false, progress })
  }

  private run(id: string, element: HTMLElement, movement: Halt | undefined, trace?: HTMLElement): void {
    if (!movement) return
    const { wish, isBack, progress } = movement
    const end = (): void => {
      this.running.get(id)?.passage.clear()
      this.running.delete(id)
      trace?.remove()
    }
    try {
      const passage = this.animator.animate([element], wish, {
        isPaused: true,
        onComplete: end,
        onReverseComplete: end,
      })
      this.running.set(id, { wish, isBack, passage, trace })
      passage.seek(progress)
      if (!isBack) passage.play()
      // At the very start there is nothing to play back, and `reverse` would jump to the end.
      else if (progress > 0) passage.reverse()
      else end()
    } catch (error) {
      end()
      this.site.$call('captureError', error)
    }
  }
}
