// The mixins of the component library, by the names that external packages know.

import { buttonMixin } from '../components/basic/SiteButton'
import {
  animatableMixin,
  baseComp,
  type ComponentDefinition,
  compActionMixin,
  compStateMixin,
  fixedPositionContainerMixin,
  inlineContentMixin,
  inputFocusMixin,
  intervalsMixin,
  overflowWrapperMixin,
  runTimeCompData,
  scrollMixin,
  skinInfoMixin,
  skinsMap,
  textScaleMixin,
  timeoutsMixin,
  validatableMixin,
  validatableWithSyncMixin,
} from '../componentsCore'
import { animationsMixin } from './animations/animationsMixin'
import { skinBasedCompOfPackages } from './olderMarkup'
import { type OutsideTable, readSkins } from './skinFormat'
import type { skins } from './skinModules'
import { textCompMixin } from './textUtils'

/**
 * Packages say where the skins of a component are: in the registry, or in a table of their own. The first skin of such
 * a table is for components whose style names an unknown one.
 */
const withSkins =
  (mixin: ComponentDefinition) =>
  (source: OutsideTable | typeof skins.skinsMap): ComponentDefinition => {
    if (isRegistry(source)) return mixin
    const table = Object.entries(readSkins(source))
    skinsMap.addBatch(Object.fromEntries(table.filter(([name]) => !skinsMap.has(name))))
    return { mixins: [mixin], getDefaultSkinName: () => table[0]?.[0] } as ComponentDefinition
  }
const isRegistry = (source: object): source is typeof skins.skinsMap => 'addBatch' in source

export const libraryMixins = {
  animatableMixin,
  animationsMixin,
  baseCompMixin: baseComp,
  buttonMixin: withSkins(buttonMixin),
  compActionMixin,
  compStateMixin,
  fixedPositionContainerMixin,
  inlineContentMixin,
  inputFocusMixin,
  overflowWrapperMixin,
  runTimeCompData,
  scrollMixin,
  skinBasedComp: withSkins(skinBasedCompOfPackages),
  skinInfoMixin: withSkins(skinInfoMixin),
  textCompMixin,
  textScaleMixin: withSkins(textScaleMixin),
  timersMixins: { timeoutsMixin, intervalsMixin },
  validatableMixin,
  validatableWithSyncMixin,
}
