// Pointer, touch and keyboard change what a box shows. What comes, goes or moves does so as its owner chose.
import { value, type Source } from '../../model-runtime'
import { effect, isMobileView, items, type ViewerSite } from '../../view-model/input/inputModel'
import { partOf } from '../../view-model/joints'
import { movements, type AnimationBehavior } from '../../view-model/structure/behaviors'
import { compIdsByType, compTypes, structure } from '../../view-model/structure/structure'
import type { Animator, Timeline } from '../animations'
import { HOVER_BOX } from '.'

interface Box {
  id: string
  /** The mode that it shows while it is hovered. */
  modeId: string
}
const mounted = items('ComponentsRenderAspect/compRefs')
/** Phones show what their owner chose for them. */
const boxes = value(($): readonly Box[] => ($(isMobileView) ? [] : ($(compIdsByType, HOVER_BOX) ?? [])).flatMap(id => {
  const definitions = Object.values($(structure, id)?.modes?.definitions ?? {}) as { modeId: string; type: string }[]
  const hover = definitions.find(({ type }) => type === 'HOVER')
  return hover && $(mounted, id) ? [{ id, modeId: hover.modeId }] : []
}))

const followed = new WeakSet<Element>()
export const following = effect(function (this: ViewerSite, all: readonly Box[]) {
  for (const box of all) {
    const element = document.getElementById(box.id)
    if (!element || followed.has(element)) continue
    followed.add(element)
    follow(this, element, box)
  }
}, $ => $(boxes).length > 0 && [$(boxes)])

function follow(site: ViewerSite, element: HTMLElement, box: Box): void {
  let isHovered = false
  const show = (isOn: boolean): void => {
    if (isOn === isHovered) return
    isHovered = isOn
    change(site, element, () => site.updateActiveModes(box.modeId, isOn))
  }
  element.addEventListener('pointerenter', () => show(true))
  // A finger is lifted, and what it has opened stays.
  element.addEventListener('pointerleave', ({ pointerType }) => pointerType !== 'touch' && show(false))
  element.addEventListener('focusin', () => show(true))
  element.addEventListener(
    'focusout',
    ({ relatedTarget }) => element.contains(relatedTarget as Node | null) || show(false),
  )
  document.addEventListener('pointerdown', ({ target }) => element.contains(target as Node | null) || show(false))
}

interface Seen {
  element: HTMLElement
  parent: Element
  box: DOMRect
  /** Who leaves at once leaves it half there. */
  opacity: number
}
const partsOf = (box: HTMLElement): Map<string, Seen> => {
  const parts = [...box.querySelectorAll<HTMLElement>('[id$="inlineContent"] > [id]')]
  return new Map(parts.map(element => [element.id, {
    element, parent: element.parentElement!, box: element.getBoundingClientRect(),
    opacity: Number(getComputedStyle(element).opacity),
  }]))
}
const suffixes: Record<string, string> = {
  'wysiwyg.viewer.components.SiteButton': 'NoScale', 'wysiwyg.viewer.components.WRichText': 'NoDimensions',
}

function change(site: ViewerSite, box: HTMLElement, act: () => void): void {
  const part = partOf<{ animator: Source<Animator> }>(site.$read, 'AnimationAspect')
  const before = partsOf(box)
  act()
  if (!part) return
  const animator = site.$read(part.animator)
  const wishOf = (id: string, action: string): AnimationBehavior | undefined =>
    site.$read(movements, id)?.find(movement => movement.action === action)
  const play = (element: HTMLElement, wish: AnimationBehavior | undefined, end?: () => void): Timeline | undefined =>
    wish && animator.animate([element], wish, { onComplete: timeline => (end ? end() : timeline.clear()) })
  // By then it is drawn and laid out, and nobody has seen it.
  queueMicrotask(() => {
    const after = partsOf(box)
    for (const [id, { element, parent, box: from, opacity }] of before) {
      const now = after.get(id)
      if (now) {
        const wish = wishOf(id, 'modeChange')
        const { left, top, width, height } = from
        const params = { from: { left, top, width, height, rotation: 0 } }
        play(
          now.element,
          wish && { ...wish, name: wish.name + (suffixes[site.$read(compTypes, id) ?? ''] ?? 'Scale'), params },
        )
        continue
      }
      const wish = wishOf(id, 'modeOut')
      if (!wish) continue
      // The component has left. What is seen of it goes a little later.
      const trace = element.cloneNode(true) as HTMLElement
      trace.inert = true
      trace.removeAttribute('id')
      parent.append(trace)
      play(trace, wish, () => trace.remove())?.seek(1 - opacity)
    }
    for (const [id, { element }] of after) if (!before.has(id)) play(element, wishOf(id, 'modeIn'))
  })
}
