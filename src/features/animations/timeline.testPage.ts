// Lets movements meet on one component, the way site code, packages and visitors do.
import { Animator } from './animator'
import { Passage } from './passage'
import { SiteTimeline } from './siteTimelines/siteTimeline'
import { Timeline } from './timeline'

const animator = new Animator(false)
function place(angle = 0): HTMLElement {
  const element = document.createElement('div')
  element.style.cssText = `position:absolute;width:100px;height:100px;transform:rotate(${angle}deg)`
  element.dataset['angle'] = String(angle)
  document.body.replaceChildren(element)
  return element
}
const seconds = (time: number): Promise<unknown> => new Promise(resolve => setTimeout(resolve, time * 1000))
const shown = (element: HTMLElement): string => {
  const { opacity, translate, visibility } = getComputedStyle(element)
  return [Number(opacity).toFixed(1), parseFloat(translate) || 0, visibility].join(' ')
}

type Step = Record<string, unknown>
type Values = Record<string, number | string | undefined>
function timelineOf(element: HTMLElement, to: Values, options: Step = {}, more: Step = {}): SiteTimeline {
  const timeline = new SiteTimeline(animator, { paused: true, ...options }, false)
  timeline.add([element], [{ duration: 0.05, ease: 'none', to, ...more }])
  return timeline
}
const ended = (timeline: SiteTimeline, act: () => void, name = 'onComplete'): Promise<void> =>
  new Promise(resolve => {
    timeline.listen(name, resolve)
    act()
  })

/** How the component looks after each step. */
export async function takeTurns(): Promise<unknown> {
  const element = place()
  const [open, close] = [timelineOf(element, { x: 100, opacity: 0 }), timelineOf(element, { x: 0, opacity: 1 })]
  const looks: string[] = []
  const note = (): unknown => looks.push(shown(element))
  await ended(open, () => open.play())
  note()
  await ended(close, () => close.play())
  note()
  // What has ended can go back, and be played once more, whatever has moved the component since.
  await ended(open, () => open.playReverse(), 'onReverseComplete')
  note()
  open.seek(0)
  await ended(open, () => open.play())
  note()
  // Paused on its way, a timeline is in nobody's way.
  await ended(close, () => close.playReverse(), 'onReverseComplete')
  close.seek(0.5)
  note()
  open.seek(0)
  note()
  open.clear()
  close.clear()
  return [...looks, shown(element), document.getAnimations().length]
}

/** How a component looks when it has come in halfway, when it begins to leave, and when it has left halfway. */
export async function turnRound(way: string, back: string, delay: number): Promise<unknown> {
  const element = place()
  const looks: string[] = []
  const stopAt = (animations: readonly Animation[], time: number): void => {
    for (const animation of animations) {
      animation.pause()
      animation.currentTime = time * 1000
    }
    const { opacity, translate, transform, clipPath } = getComputedStyle(element)
    const lengths = `${translate} ${transform} ${clipPath}`.replace(/[\d.]+/g, length => Number(length).toFixed(1))
    looks.push(`${Number(opacity).toFixed(2)} ${lengths}`)
  }
  animator.animate([element], { name: way, duration: 100 })
  const before = element.getAnimations()
  stopAt(before, 50)
  await new Promise(resolve => {
    animator.animate([element], { name: back, duration: 100, delay }, { onComplete: resolve })
    const leaving = element.getAnimations().filter(animation => !before.includes(animation))
    stopAt(leaving, delay)
    stopAt(leaving, delay + 50)
    for (const animation of leaving) animation.finish()
  })
  const [halfway, beginning, half] = looks as [string, string, string]
  return [beginning === halfway, parseFloat(half) <= parseFloat(halfway), getComputedStyle(element).visibility]
}

/** Where a component is in the end, if a short timeline begins and ends while a longer one plays, and after that one has turned back. */
export async function overlap(first: Values | Values[], second: Values): Promise<string[]> {
  const element = place()
  const long = new SiteTimeline(animator, { paused: true }, false)
  for (const to of [first].flat()) long.add([element], [{ duration: 0.3, ease: 'none', to }])
  const end = ended(long, () => long.play())
  await seconds(0.05)
  timelineOf(element, second).play()
  await end
  const left = getComputedStyle(element).translate
  await ended(long, () => long.playReverse(), 'onReverseComplete')
  return [left, getComputedStyle(element).translate]
}

/** What passes over a component, or moves it there and back. */
type Meeting = { name: string; params?: Record<string, unknown> } | { to: Values; options?: Step }
/** What still moves of a component that bobs or pulses without end, after something else has met it. */
export async function meet(endless: Record<string, number>, meeting: Meeting): Promise<string> {
  const element = place()
  timelineOf(element, endless, { repeat: -1, yoyo: true }).play()
  await seconds(0.02)
  if ('to' in meeting) {
    const hover = timelineOf(element, meeting.to, meeting.options)
    await ended(hover, () => hover.play())
    if (!meeting.options) await ended(hover, () => hover.playReverse(), 'onReverseComplete')
  } else {
    const onComplete = (passage: Passage): void => passage.clear()
    await animator.animate([element], { duration: 0.05, ...meeting }, { onComplete }).settled
  }
  const seen: Record<string, number[]> = { x: [], y: [], scale: [] }
  for (let frame = 0; frame < 12; frame++) {
    await new Promise(requestAnimationFrame)
    const { translate, scale } = getComputedStyle(element)
    const [x = 0, y = 0] = translate.split(' ').map(length => parseFloat(length) || 0)
    for (const [field, value] of Object.entries({ x, y, scale: parseFloat(scale) || 1 })) seen[field]!.push(value)
  }
  const ranges = Object.entries(seen).map(([field, all]) => ({ field, low: Math.min(...all), high: Math.max(...all) }))
  return ranges
    .filter(({ low, high }) => high > low)
    .map(({ field, low, high }) => (low < 0 || high > endless[field]! ? `${field} beside its way` : field))
    .join()
}

/** The size of a button that the pointer visits while the button comes in. It grows under the pointer. */
export async function visitEarly(): Promise<string> {
  const element = place()
  const entrance = animator.animate([element], { name: 'ExpandIn', duration: 0.2 })
  const hover = timelineOf(element, { scale: 1.5 })
  await ended(hover, () => hover.play())
  await ended(hover, () => hover.playReverse(), 'onReverseComplete')
  await entrance.settled
  return `${getComputedStyle(element).scale} ${element.getBoundingClientRect().width}`
}

/** How far from its place a header ends that comes back to the window, if site code has moved it meanwhile. */
export async function comeBack(): Promise<number> {
  const element = place()
  const header = new Passage([{ element, to: { y: -100 }, start: 0, duration: 0.05 }])
  await header.settled
  const other = timelineOf(element, { y: -90 })
  await ended(other, () => other.play())
  header.reverse()
  await header.settled
  await new Promise(requestAnimationFrame)
  return element.getBoundingClientRect().top - element.offsetTop
}

/** How wide a component of 100 px looks while it turns in 3D: there, with a pause, and back in two ways. */
export async function turnInDepth(): Promise<number[]> {
  const element = place(30)
  const widths: number[] = []
  let isBack: () => void
  const onReverseComplete = (): void => isBack()
  const turn = (rotationX: number) =>
    new Promise<Timeline>(resolve => {
      const wish = { name: 'BaseRotate3D', duration: 0.1, params: { to: { rotationX } } }
      const timeline = new Timeline({ onComplete: resolve, onReverseComplete })
      timeline.add(animator.tracksOf([element], wish))
      timeline.play()
      timeline.pause()
      timeline.play()
      timeline.seek(0.5)
      timeline.pause()
      timeline.play()
    })
  const note = () => widths.push(Math.round(new DOMMatrix(getComputedStyle(element).transform).m22 * 100))
  const there = await turn(180)
  note()
  await turn(0)
  note()
  await new Promise<void>(resolve => {
    isBack = resolve
    there.reverse()
    note()
  })
  note()
  return widths
}

/** Where a component is at given times, in seconds, while its movement is repeated. */
export function repeated(options: Step, times: readonly number[]): unknown {
  const element = place()
  const timeline = new Timeline({}, options)
  timeline.add([{ element, to: { x: 100 }, start: 0, duration: 1 }])
  const looks = times.map(time => {
    timeline.seek(time / timeline.duration)
    return parseFloat(getComputedStyle(element).translate) || 0
  })
  return [timeline.duration, ...looks.map(Math.round)]
}

/** Whether it stands still while it is paused, and moves afterwards; and what the browser is told of it meanwhile. */
export async function pauseEndless(): Promise<unknown> {
  const element = place()
  const hints: string[] = []
  const note = (): unknown => hints.push(getComputedStyle(element).willChange)
  const timeline = timelineOf(element, { x: 100 }, { repeat: -1 })
  timeline.play()
  await seconds(0.12)
  note()
  timeline.pause()
  note()
  const still = shown(element)
  await seconds(0.03)
  const isStill = shown(element) === still
  timeline.play()
  await seconds(0.03)
  const isMoving = shown(element) !== still
  note()
  timeline.clear()
  note()
  return [isStill, isMoving, ...hints]
}

/** The angle that the visitor sees, of a component that its owner has turned by 30 degrees. */
export async function turnTo(rotations: readonly (number | string)[], direction?: string): Promise<unknown> {
  const element = place(30)
  const angles: number[] = []
  for (const rotation of rotations) {
    const timeline = timelineOf(element, { rotation, direction })
    await ended(timeline, () => timeline.play())
    angles.push(30 + (parseFloat(element.style.rotate) || 0))
  }
  return angles
}

/** Steers in both directions at once. */
export async function steerAtOnce(): Promise<unknown> {
  const element = place()
  const timeline = timelineOf(element, { x: 100 })
  const heard: string[] = []
  for (const name of ['onStart', 'onComplete', 'onReverseComplete']) timeline.listen(name, () => heard.push(name))
  timeline.play()
  timeline.playReverse()
  await seconds(0.1)
  const after = [shown(element), heard.splice(0).join()]
  timeline.play()
  timeline.play()
  await seconds(0.15)
  timeline.playReverse()
  timeline.playReverse()
  timeline.play()
  await seconds(0.15)
  return [...after, shown(element), heard.join()]
}
