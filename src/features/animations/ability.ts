// Who moves things on this device, and whether anything may move.
import { value } from '../../model-runtime'
import { windowObject } from '../../view-model/input/browser'
import { input, isMobileView } from '../../view-model/input/inputModel'
import { Animator } from './animator'

export const animator = value($ => new Animator($(isMobileView)))
export const canMove = value(
  $ =>
    typeof $(windowObject)?.document.documentElement.animate === 'function' &&
    $(input('AnimationAspect/animationsEnabled')),
)
/** Who asks his system for less motion gets none here. */
export const isCalm = input('AccessibilityAspect/prefersReducedMotion')
export const mayMove = value($ => $(canMove) && !$(isCalm))
