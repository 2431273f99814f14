/*
 * Checks in a real browser how site code steers timelines through the request queue, and how
 * components look after effects that show and hide them. One development host serves all tests,
 * and each test opens its own page. Requests are sent from inside the page, and their answers come
 * back as 'done' or as the text of the rejection. What the visitor would see is read from computed
 * styles.
 */
import type { Page } from 'playwright-core'
import { afterAll, beforeAll, expect, test } from 'vitest'
import { type Host, startHost } from '../../../../dev-host'
import { openLive } from '../../../../tests/browser'
import type { FeskInstance } from '../../../view-model'

declare const feskInstance: FeskInstance

let host: Host
beforeAll(async () => void (host = await startHost()))
afterAll(() => host.close())

type Requests = readonly (readonly [action: string, data?: object])[]
/** Sends requests as site code does, and returns the answers. */
const ask = (page: Page, requests: Requests) =>
  page.evaluate(
    requests =>
      Promise.all(
        requests.map(([action, data]) =>
          feskInstance.$call('addActionToQueue', 'intro', action as 'play', data).then(() => 'done', String),
        ),
      ),
    requests,
  )
/**
 * Gives translate, opacity and rotate of both components as text, in this order, so that one
 * comparison covers what the steps move.
 */
const looks = (page: Page) =>
  page.evaluate(() =>
    ['home-16', 'home-17'].map(id => {
      const { translate, opacity, rotate } = getComputedStyle(document.getElementById(id)!)
      return [translate, opacity, rotate].join(' ')
    }),
  )
const rest = 'none 1 none'
/**
 * The first component moves sideways from 0 to 1 s and down from 0.5 to 1.5 s, so the whole lasts
 * 1.5 s. The second fades and turns by 45 degrees from 0 to 0.5 s, then turns by another 45 until
 * 1 s. The timeline is created paused, as it would otherwise play from the first 'add'.
 */
const steps: Requests = [
  ['create', { params: { paused: true } }],
  [
    'add',
    {
      compIds: ['home-16'],
      params: [
        { duration: 1, ease: 'none', to: { x: 100 } },
        { duration: 1, delay: 0.5, ease: 'none', to: { y: 30 } },
      ],
    },
  ],
  ['add', { compIds: ['home-17'], params: [{ duration: 0.5, to: { opacity: 0, rotation: '+=45' } }], offset: 0 }],
  ['add', { compIds: ['home-17'], params: [{ duration: 0.5, to: { rotation: '+=45' } }], offset: 0.5 }],
]

test('site code puts movements together, steers them as one, and hears of their end', async () => {
  const page = await openLive(host.address)
  expect(await ask(page, [['play']])).toEqual(['Timeline play: Timeline not initiated'])
  // The step without elements is refused, yet the seek after it is still done. Half of 1.5 s is
  // 0.75 s: x is at 75 of 100 px, and y is 0.25 s into its second, at 7.5 of 30 px.
  expect(await ask(page, [...steps, ['add', { compIds: [] }], ['seek', { progress: 0.5 }]])).toEqual([
    'done',
    'done',
    'done',
    'done',
    'Timeline add: Timeline has no elements',
    'done',
  ])
  // The timeline is at half of its 1.5 seconds.
  expect(await looks(page)).toEqual(['75px 7.5px 1 none', expect.stringMatching(/^none 0 [4-8]\d/)])
  await page.evaluate(() => {
    const heard: string[] = []
    for (const eventName of ['onComplete', 'onReverseComplete']) {
      // The promises aren't awaited. The requests keep their place in the queue, ahead of the
      // 'play' that is sent next.
      void feskInstance.$call('addActionToQueue', 'intro', 'add_event', {
        eventName,
        // A function can't be handed over from the test to the page, so the handlers are made
        // inside it.
        handler: () => heard.push(eventName),
      })
    }
    // The list is put on the window because the polls below read it by name in later calls.
    Object.assign(window, { heard })
  })
  // The pause between two plays must not lead to a second 'onComplete'.
  await ask(page, [['play'], ['pause'], ['play']])
  await expect.poll(() => page.evaluate('heard')).toEqual(['onComplete'])
  // The two relative turns have added up: 45 and 45 make 90 degrees.
  expect(await looks(page)).toEqual(['100px 30px 1 none', 'none 0 90deg'])
  await ask(page, [['playReverse']])
  await expect.poll(() => page.evaluate('heard')).toEqual(['onComplete', 'onReverseComplete'])
  await ask(page, [['clear']])
  expect(await looks(page)).toEqual([rest, rest])
})

test('site code follows a timeline that grows, and hears when it is taken away with what it moves', async () => {
  const page = await openLive(host.address)
  const heard = await page.evaluate(async () => {
    const heard: string[] = []
    const ask = (action: string, data?: object) =>
      feskInstance.$call('addActionToQueue', 'long', action as 'play', data)
    const listen = (eventName: string, handler = (): void => void heard.push(eventName)) =>
      ask('add_event', { eventName, handler })
    // A step of 60 seconds is still under way when its components are taken away, so it can't have
    // completed by itself.
    const add = (compId: string) => ask('add', { compIds: [compId], params: [{ duration: 60, to: { x: 100 } }] })
    // The first request comes last, in the same batch.
    await new Promise<void>(resolve =>
      feskInstance.$runInBatch(() => {
        // Creation is moved to the front when the batch is carried out. The listeners are then set
        // before the first 'add' starts the timeline, so 'onStart' is heard.
        void listen('onStart')
        void listen('onInterrupt')
        // The first update shows that the timeline is moving, which ends the wait.
        void listen('onUpdate', resolve)
        void add('home-16')
        void add('home-17')
        void ask('create')
      }),
    )
    // With both components gone, the timeline is removed. That interrupts it, and the 'pause' that
    // follows finds no timeline.
    feskInstance.setCompRefs({ 'home-16': undefined, 'home-17': undefined })
    return [...heard, await ask('pause').catch(String)]
  })
  expect(heard).toEqual(['onStart', 'onInterrupt', 'Timeline pause: Timeline not initiated'])
})

test('a timeline ends with its page, and jumps for who wants less motion', async () => {
  const page = await openLive(host.address, { reducedMotion: 'reduce' })
  await ask(page, [...steps, ['play']])
  // With less motion, 'play' jumps to the end at once, so the looks are compared without polling.
  expect(await looks(page)).toEqual(['100px 30px 1 none', 'none 0 90deg'])
  await page.evaluate(() => feskInstance.$call('navigateTo', { pageId: 'workshop' }))
  // The answer is polled because the timeline can still exist for a moment after navigation, and
  // 'pause' would then succeed.
  await expect.poll(() => ask(page, [['pause']])).toEqual(['Timeline pause: Timeline not initiated'])
})

test('what leaves with an effect stays out of sight, and can come back with and without one', async () => {
  const page = await openLive(host.address)
  const sight = await page.evaluate(async () => {
    const seen: string[] = []
    const play = (name: string) =>
      new Promise<void>(resolve => {
        const behavior = { type: 'animation', name, targetId: 'home-16', params: { duration: 0.05 } }
        feskInstance.registerBehaviorToExecute(name, { ...behavior, callback: resolve } as any)
      })
    const note = () => seen.push(getComputedStyle(document.getElementById('home-16')!).visibility)
    const set = async (name: 'isHidden' | 'isCollapsed', wanted: boolean) => {
      // The event may take effect later, so the loop looks at the property once per frame until it
      // has the wanted value.
      feskInstance.pushRuntimeEvent('component_properties', 'home-16', { [name]: wanted })
      const isSet = () => Boolean((feskInstance.compProps['home-16'] as any).compProp[name]) === wanted
      while (!isSet()) await new Promise(requestAnimationFrame)
    }
    await play('FadeOut')
    note()
    await set('isHidden', true)
    // Being hidden and shown by its property brings the component back without an effect, though
    // it had left with one.
    await set('isHidden', false)
    note()
    await play('FadeOut')
    await play('FadeIn')
    note()
    // It comes in again while it still leaves.
    await Promise.all([play('FadeOut'), play('FadeIn')])
    note()
    // Site code hides it, changes its text, and shows it again at once.
    await play('FadeOut')
    feskInstance.$runInBatch(() => {
      // Both changes fall into one batch and end where they began, yet the component must be in
      // sight again.
      for (const isHidden of [true, false]) {
        feskInstance.pushRuntimeEvent('component_properties', 'home-16', { isHidden })
      }
    })
    await new Promise(requestAnimationFrame)
    note()
    // It is collapsed while it comes in.
    await Promise.all([play('FadeIn'), set('isCollapsed', true)])
    note()
    // While it is collapsed, it is shown again on its way out.
    await set('isCollapsed', false)
    const out = play('FadeOut')
    await set('isCollapsed', true)
    await Promise.all([out, play('FadeIn')])
    await set('isCollapsed', false)
    note()
    return seen
  })
  // The sixth look is 'hidden' because the component is collapsed then. The last is 'visible', as
  // the entrance came after the exit and the collapse has been undone.
  expect(sight).toEqual(['hidden', 'visible', 'visible', 'visible', 'visible', 'hidden', 'visible'])
})
