// Who moves things on this device, and whether anything may move.
import { value } from '../../model-runtime'
import { windowObject } from '../../view-model/input/browser'
import { input, isMobileView } from '../../view-model/input/inputModel'
import { Animator } from './animator'

export const animator = value($ => new Animator($(isMobileView)))
/** Who asks his system for less motion gets none here. */
export const mayMove = value($ => {
  const window = $(windowObject)
  const isAble = typeof window?.document.documentElement.animate === 'function'
  return isAble && $(input('AnimationAspect/animationsEnabled')) && !window.matchMedia('(prefers-reduced-motion: reduce)').matches
})
