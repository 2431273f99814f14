// The mixins of the component library, by the names that external packages know.

import { buttonMixin } from '../components/basic/SiteButton'
import {
  animatableMixin,
  baseComp,
  compActionMixin,
  compStateMixin,
  fixedPositionContainerMixin,
  inlineContentMixin,
  inputFocusMixin,
  intervalsMixin,
  overflowWrapperMixin,
  runTimeCompData,
  scrollMixin,
  skinBasedComp,
  skinInfoMixin,
  textScaleMixin,
  timeoutsMixin,
  validatableMixin,
  validatableWithSyncMixin,
} from '../componentsCore'
import { animationsMixin } from './animations/animationsMixin'
import { textCompMixin } from './textUtils'

export const libraryMixins = {
  animatableMixin,
  animationsMixin,
  baseCompMixin: baseComp,
  buttonMixin,
  compActionMixin,
  compStateMixin,
  fixedPositionContainerMixin,
  inlineContentMixin,
  inputFocusMixin,
  overflowWrapperMixin,
  runTimeCompData,
  scrollMixin,
  skinBasedComp,
  skinInfoMixin,
  textCompMixin,
  textScaleMixin,
  timersMixins: { timeoutsMixin, intervalsMixin },
  validatableMixin,
  validatableWithSyncMixin,
}
