// What moves the parts of external components. Pages whose external components stand still load none of it.
import { memoize } from 'es-toolkit'
import { own } from '../../helpers/records'
import { Animator } from '../../features/animations/animator'
import { animationProperties } from '../../features/animations/definitions'

export const animatorFor = memoize((isMobileView: boolean) => new Animator(isMobileView))
export const propertiesOf = (name: string): object | undefined => own(animationProperties, name)
