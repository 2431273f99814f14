// Pointer, touch and keyboard change what a box shows.
import { value } from '../../model-runtime'
import { effect, isMobileView, items, type ViewerSite } from '../../view-model/input/inputModel'
import { compIdsByType, structure } from '../../view-model/structure/structure'
import { HOVER_BOX } from '.'
import { changeParts } from './movement'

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

/** By element. Each comes with a function that ends its hover. */
const followed = new WeakMap<ViewerSite, Map<HTMLElement, () => void>>()
export const following = effect(function (this: ViewerSite, all: readonly Box[]) {
  const before = followed.get(this) ?? new Map<HTMLElement, () => void>()
  const now = new Map(all.flatMap(box => {
    const element = document.getElementById(box.id)
    return element ? [[element, before.get(element) ?? follow(this, element, box)] as const] : []
  }))
  followed.set(this, now)
  // The pointer never leaves a box that is gone. It would come back as the visitor left it.
  for (const [element, leave] of before) if (!now.has(element)) leave()
}, $ => [$(boxes)])

function follow(site: ViewerSite, element: HTMLElement, { id, modeId }: Box): () => void {
  let isHovered = false
  const show = (isOn: boolean): void => {
    if (isOn === isHovered) return
    isHovered = isOn
    const act = (): void => site.updateActiveModes(modeId, isOn)
    if (element.isConnected) changeParts(site, { id, element }, act)
    else act()
  }
  // Before it opens: what stands there now may be pressed.
  followFingers(site, { id, element })
  element.addEventListener('pointerenter', () => show(true))
  // A finger is lifted, and what it has opened stays.
  element.addEventListener('pointerleave', ({ pointerType }) => pointerType !== 'touch' && show(false))
  element.addEventListener('focusin', () => show(true))
  element.addEventListener(
    'focusout',
    ({ relatedTarget }) => element.contains(relatedTarget as Node | null) || show(false),
  )
  document.addEventListener('pointerdown', ({ target }) => element.contains(target as Node | null) || show(false))
  return () => show(false)
}

/** The finger that opens a box would go on to press what has just come under it. */
function followFingers(site: ViewerSite, { id, element }: { id: string; element: HTMLElement }): void {
  const partsNow = (): readonly string[] => site.$read(structure, id)?.components ?? []
  let former: readonly string[] | undefined
  element.addEventListener('pointerenter', ({ pointerType }) => {
    former = pointerType === 'touch' ? partsNow() : undefined
  })
  element.addEventListener('click', event => {
    const newcomers = former ? partsNow().filter(part => !former!.includes(part)) : []
    former = undefined
    if (!newcomers.some(part => document.getElementById(part)?.contains(event.target as Node))) return
    event.preventDefault()
    event.stopPropagation()
  }, { capture: true })
}
