// Stops animations at a given time and describes how the component looks.
import { Animator, type Wish } from './animator'
import type { Passage } from './passage'

const size = { left: 50, top: 400, width: 200, height: 100 }
const whole = (length: number): number => Math.round(length)

function place(angle: number): HTMLElement {
  const element = document.createElement('div')
  element.innerHTML = '<p style="margin:0;height:100%"></p>'
  const lengths = Object.entries(size).map(([side, length]) => `${side}:${length}px`)
  element.style.cssText = `position:absolute;${lengths.join(';')}`
  if (angle) Object.assign(element.dataset, { angle })
  if (angle) element.style.transform = `rotate(${angle}deg)`
  document.body.append(element)
  return element
}

/** Describes how the component differs from its normal look. */
function lookOf(element: HTMLElement): string {
  const { opacity, visibility, clipPath, filter } = getComputedStyle(element)
  // A matrix wouldn't tell how often it has turned.
  const [, turn = '0'] = /rotate\((-?[\d.]+)deg/.exec(String(element.computedStyleMap().get('transform'))) ?? []
  const { left, top, width, height } = element.getBoundingClientRect()
  const [x, y] = [left + width / 2 - size.left - size.width / 2, top + height / 2 - size.top - size.height / 2].map(
    whole,
  )
  const differences = [
    visibility === 'hidden' && 'hidden',
    opacity !== '1' && `opacity ${Number(Number(opacity).toFixed(2))}`,
    (x || y) && `at ${x} ${y}`,
    (whole(width) !== size.width || whole(height) !== size.height) && `${whole(width)}×${whole(height)}`,
    Number(turn) && `turned ${Math.round(Number(turn))}`,
    !['none', 'inset(0px)'].includes(clipPath) && clipPath.replace(/[\d.]+(?=px)/g, length => String(whole(+length))),
    filter !== 'none' && filter,
  ]
  return differences.filter(Boolean).join(', ') || 'at rest'
}

export interface Case extends Pick<Wish, 'name' | 'params'> {
  /** The time at which the animation is stopped, in seconds. */
  at: number
  angle?: number
  isMobileView?: boolean
}
const stopAt = (passage: Passage, seconds: number): void => passage.seek(seconds / passage.duration)

/** Stops animations of components. Each has a delay of half a second and lasts one second. */
export const looks = (cases: readonly Case[]): string[] =>
  cases.map(({ name, params, at, angle = 0, isMobileView = false }) => {
    const element = place(angle)
    const wish = { name, duration: 1, delay: 0.5, params }
    const passage = new Animator(isMobileView).animate([element], wish, { isPaused: true })
    stopAt(passage, at)
    const look = lookOf(element)
    passage.clear()
    element.remove()
    return look
  })

/** Stops transitions. The result describes the old page and the new one. */
export const changes = (cases: readonly Case[]): string[] =>
  cases.map(({ name, params, at }) => {
    const pages = [place(0), place(0)] as const
    const passage = new Animator(false).transition([pages[0]], [pages[1]], { name, duration: 1, params })
    stopAt(passage, at)
    const look = pages.map(lookOf).join(' | ')
    passage.clear()
    pages.forEach(page => page.remove())
    return look
  })
