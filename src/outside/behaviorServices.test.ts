// Checks how external packages register behaviors and start them.
import { expect, test, vi } from 'vitest'
import { animationsService } from './animationsService'
import { createBehaviorServices } from './behaviorServices'

/**
 * The least that `handleBehaviors` needs: a desktop view and no aspects.
 */
const siteAPI = { getSiteData: () => ({ getViewMode: () => 'DESKTOP' }), getSiteAspect: () => undefined }

test('a handler gets the behaviors for the view that is shown', () => {
  // The `freeze` given here does nothing, so handlers can still be registered afterwards.
  const { behaviorHandlersFactory, behaviorsService } = createBehaviorServices(() => {})
  const handle = vi.fn()
  // Takes the place of the built-in handler for 'comp'.
  behaviorHandlersFactory.registerHandler('comp', { handle })
  const [everywhere, onPhones, here] = [
    { type: 'comp' },
    { type: 'comp', viewMode: 'MOBILE' },
    { type: 'comp', viewMode: 'DESKTOP' },
  ]
  // The options are undefined on purpose: the handler should get an empty object instead.
  behaviorsService.handleBehaviors(siteAPI, [everywhere, onPhones, here], undefined, 'comp')
  expect(handle).toHaveBeenCalledWith([everywhere, here], siteAPI, {})
})

// On an ordinary object, 'constructor' would find an inherited function. The table has no
// prototype, so the name is unknown and leads to the warning.
test('a type without a handler does nothing, and its behaviors are told apart by their fields', () => {
  const warn = vi.spyOn(console, 'warn').mockImplementation(() => {})
  const { behaviorsService } = createBehaviorServices(() => {})
  // The list is empty, yet the handler is looked up and the warning given.
  behaviorsService.handleBehaviors(siteAPI, [], {}, 'constructor')
  const behavior = { type: 'animation', targetId: 'comp1', name: 'FadeIn' }
  // Missing fields leave their commas: without `part` and `viewMode` the text ends in ',,'. A
  // record as `part` adds its values, 'x,y', and the last comma stands before the missing
  // `viewMode`.
  expect([behavior, { ...behavior, part: { a: 'x', b: 'y' } }].map(behaviorsService.behaviorUniqueIdentifier)).toEqual([
    'comp1,animation,FadeIn,,',
    'comp1,animation,FadeIn,x,y,',
  ])
  expect(warn.mock.calls[0]).toEqual(['there is no behavior handler for type constructor'])
  warn.mockRestore()
})

test('without animations the caller goes on at once', () => {
  expect(animationsService.playAnimations(siteAPI, 'in', [], true, () => 'done')).toBe('done')
})

/** A running site as external packages see it: one page with one sequence. `done` lists what happened. */
function site({ isMobileView = false, animationsEnabled = true } = {}) {
  const done: unknown[] = []
  // Makes a fake method that writes its name and arguments to `done` and returns nothing.
  const note =
    (name: string) =>
    (...given: unknown[]) =>
      void done.push([name, ...given])
  let share = 0
  // Called without an argument, `progress` reads the share; with one, it sets it. `play` and
  // `reverse` are just noted and don't move the share, which the scroll test relies on.
  const timeline = { progress: (to = share) => (share = to), play: note('play'), reverse: note('reverse') }
  // Undefined until `execute` runs, so the first scroll event finds no sequence.
  let sequence: object | undefined
  const aspects: Record<string, object> = {
    behaviorsAspect: { registerBehavior: ({ name }: { name: string }) => done.push(name) },
    animationsAspect: { isAnimationPlayable: () => true, playAnimations: note('animations') },
  }
  const api = {
    getSiteAspect: (name: string) => aspects[name],
    forceUpdate: note('render'),
    getSiteData: () => ({
      getViewMode: () => (isMobileView ? 'MOBILE' : 'DESKTOP'),
      isMobileView: () => isMobileView,
      getDataByQuery: () => ({ mobileSettings: { animationsEnabled } }),
      measureMap: { height: { header: 300 } },
      animations: { viewerDefaults: [{ name: 'FadeIn', duration: 1, params: { ease: 'none', from: 0 } }] },
    }),
    getRuntimeDal: () => ({ getCompProps: (id: string) => ({ isCollapsed: id === 'closed' }) }),
    // Any page id gives this page, and `getSequence` ignores the id it gets. Behaviors with
    // different identifiers therefore share one timeline.
    getComponentById: () => ({
      getSequence: () => sequence,
      stopSequence: () => void (sequence = undefined),
      sequence: () => ({ add: note('add'), execute: () => (sequence = timeline) && 'sequence-1' }),
    }),
  }
  const { behaviorsService } = createBehaviorServices(() => {})
  // The type comes from the first behavior, so the list can't be empty and should hold one type.
  const run = (behaviors: object[], options: object = {}): unknown[] => {
    const type = (behaviors[0] as { type: string }).type
    behaviorsService.handleBehaviors(api as never, behaviors as never, options, type)
    // Empties the list while returning it, so each run reports its own events.
    return done.splice(0)
  }
  return { run, timeline }
}

// One action outside the silent ones, here 'hide', is enough for a render, which comes once and
// after all registrations.
test('actions of components are registered, and the site renders again unless nothing visible changes', () => {
  const { run } = site()
  expect(
    run([
      { type: 'comp', name: 'hide' },
      { type: 'comp', name: 'mute' },
    ]),
  ).toEqual(['hide', 'mute', ['render']])
  expect(run([{ type: 'comp', name: 'mute' }])).toEqual(['mute'])
})

// The behavior's `from` of 0.5 wins over the default 0, while `ease` and the duration of 1 come
// from the defaults. `action` is removed before playing, and the collapsed component 'closed' is
// left out.
test('animations play with the defaults of their name, but not on phones that have them turned off', () => {
  const fade = { type: 'animation', name: 'FadeIn', targetId: 'cup', action: 'screenIn', params: { from: 0.5 } }
  const params = { ease: 'none', from: 0.5 }
  const complete = { type: 'animation', name: 'FadeIn', targetId: 'cup', duration: 1, params }
  expect(site().run([fade, { ...fade, targetId: 'closed' }], { action: 'screenIn' })).toEqual([
    ['animations', 'screenIn', [complete], true, expect.any(Function)],
  ])
  expect(site({ isMobileView: true }).run([fade])).toHaveLength(1)
  // Nothing can be played, so the callback is left to a timer and no event is noted.
  expect(site({ isMobileView: true, animationsEnabled: false }).run([fade])).toEqual([])
})

test('headers follow the scroll', () => {
  const { run, timeline } = site()
  // Unless given, the accumulated distance is the length of this one step, as if the direction had
  // just changed.
  const scroll = (from: number, to: number, accumulatedScroll = Math.abs(to - from)) => ({
    scroll: {
      current: { direction: to > from ? 'DOWN' : 'UP', position: { y: to } },
      previous: { position: { y: from } },
      accumulatedScroll,
    },
  })
  const behavior = (name: string, targetId = 'header') => [
    { type: 'scrub', name, targetId, pageId: 'home', params: { animations: [{ name: 'HeaderFadeOut' }] } },
  ]
  // The 500 pixels have no effect, because the first event just builds the sequence. Its duration
  // of 0.5 comes from `headerMoves`, as the behavior gives none; the cut leaves out the measures.
  const [first] = run(behavior('AnimateAfterScroll'), scroll(0, 500)) as unknown[][]
  expect(first!.slice(0, 5)).toEqual(['add', 'header', 'HeaderFadeOut', 0.5, 0])
  // The distance must be exceeded: 200 pixels do nothing, 201 play.
  expect(run(behavior('AnimateAfterScroll'), scroll(0, 200))).toEqual([])
  expect(run(behavior('AnimateAfterScroll'), scroll(0, 201))).toEqual([['play']])

  // 150 of the header's 300 pixels is a share of 0.5, and half of that is 0.25.
  run(behavior('ScrubAnimation'), scroll(0, 150))
  expect(timeline.progress()).toBe(0.25)
  // 'flat' has no measured height, so the progress stays where it was.
  run(behavior('ScrubAnimation', 'flat'), scroll(0, 150))
  expect(timeline.progress()).toBe(0.25)
  // On the way back, 100 pixels aren't enough and 101 are. Reversing also needs a progress above
  // 0, which the scrub step above has left at 0.25.
  expect(run(behavior('AnimateAfterScroll'), scroll(300, 200))).toEqual([])
  expect(run(behavior('AnimateAfterScroll'), scroll(300, 199))).toEqual([['reverse']])
})
