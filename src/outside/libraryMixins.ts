// The mixins of the component library, by the names that external packages know.

import { buttonMixin } from '../components/basic/SiteButton'
import {
  animatableMixin,
  type ComponentDefinition,
  compActionMixin,
  compStateMixin,
  fixedPositionContainerMixin,
  INPUT_FOCUS_BEHAVIORS,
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
import { baseCompOfPackages, skinBasedCompOfPackages } from './olderMarkup'
import { type OutsideTable, readSkins, writeSkin } from './skinFormat'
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

const containers = /\.(?:screenwidthcontainer|mediaContainer|stripContainer)\./
/** The skins of containers, which packages add to the registry. */
const getMixinSkins = (): OutsideTable =>
  Object.fromEntries(
    skinsMap.names().flatMap(name => (containers.test(name) ? [[name, writeSkin(skinsMap.get(name)!)]] : [])),
  )

export const libraryMixins = {
  animatableMixin,
  animationsMixin,
  baseCompMixin: baseCompOfPackages,
  buttonMixin: withSkins(buttonMixin),
  compActionMixin,
  compStateMixin,
  fixedPositionContainerMixin,
  inlineContentMixin,
  inputFocusMixin: { mixins: [inputFocusMixin], INPUT_FOCUS_BEHAVIORS },
  overflowWrapperMixin,
  runTimeCompData,
  scrollMixin: { mixins: [scrollMixin], getMixinSkins },
  skinBasedComp: withSkins(skinBasedCompOfPackages),
  skinInfoMixin: withSkins(skinInfoMixin),
  textCompMixin,
  textScaleMixin: withSkins(textScaleMixin),
  timersMixins: { timeoutsMixin, intervalsMixin },
  validatableMixin,
  validatableWithSyncMixin,
}
