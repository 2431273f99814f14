// Checks how external packages register behaviors and start them.
import { expect, test, vi } from 'vitest'
import { animationsService, createBehaviorServices } from './behaviorServices'

const siteAPI = { getSiteData: () => ({ getViewMode: () => 'DESKTOP' }), getSiteAspect: () => undefined }

test('a handler gets the behaviors for the view that is shown', () => {
  const { behaviorHandlersFactory, behaviorsService } = createBehaviorServices(() => {})
  const handle = vi.fn()
  behaviorHandlersFactory.registerHandler('comp', { handle })
  const [everywhere, onPhones, here] = [
    { type: 'comp' },
    { type: 'comp', viewMode: 'MOBILE' },
    { type: 'comp', viewMode: 'DESKTOP' },
  ]
  behaviorsService.handleBehaviors(siteAPI, [everywhere, onPhones, here], undefined, 'comp')
  expect(handle).toHaveBeenCalledWith([everywhere, here], siteAPI, {})
})

test('a type without a handler does nothing, and its behaviors are told apart by their fields', () => {
  const warn = vi.spyOn(console, 'warn').mockImplementation(() => {})
  const { behaviorsService } = createBehaviorServices(() => {})
  behaviorsService.handleBehaviors(siteAPI, [], {}, 'constructor')
  const behavior = { type: 'animation', targetId: 'comp1', name: 'FadeIn' }
  expect([behavior, { ...behavior, part: { a: 'x', b: 'y' } }].map(behaviorsService.behaviorUniqueIdentifier)).toEqual([
    'comp1,animation,FadeIn,,', 'comp1,animation,FadeIn,x,y,',
  ])
  expect(warn.mock.calls[0]).toEqual(['there is no behavior handler for type constructor'])
  warn.mockRestore()
})

test('without animations the caller goes on at once', () => {
  expect(animationsService.playAnimations(siteAPI, 'in', [], true, () => 'done')).toBe('done')
})
