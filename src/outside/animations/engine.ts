// The code that plays the animations of external components. It is a chunk of its own.
import { memoize } from 'es-toolkit'
import { Animator } from '../../features/animations/animator'
import { animationProperties } from '../../features/animations/definitions'
import { own } from '../../helpers/records'

export const animatorFor = memoize((isMobileView: boolean) => new Animator(isMobileView))
export const propertiesOf = (name: string): object | undefined => own(animationProperties, name)
