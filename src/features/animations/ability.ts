// The animator for this device, and whether animations may play.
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
/** Whether the visitor's system asks for reduced motion. Then nothing moves. */
export const isCalm = input('AccessibilityAspect/prefersReducedMotion')
export const mayMove = value($ => $(canMove) && !$(isCalm))
