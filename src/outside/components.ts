// What external packages need to define components: the keys of the values that the view model computes, the registrar
// for component types, and mixins.
import set from 'es-toolkit/compat/set'
import {
  addFocusRingClass,
  compRegistrar,
  createChildComponentMixin,
  cyclicTabbingMixin,
  getChildDorvoTypes,
  getChildStyleDataFromSkinPart,
  getDorvoTypesByDefinition,
  getDorvoTypesForChildComponentClass,
  getDorvoTypesFromPropTypes,
  getTabbaleElements,
  keyboardInteractions,
  mobileDropDownMenuMixin,
  skinInfoMixin,
} from '../componentsCore'
import { idsIn } from '../componentsCore/createPropKeys'
import { everydayKeys } from '../componentsCore/propKeys'
import { fullScreenOverlay } from '../features/zoom/fullScreenOverlay'
import { activityService, activityTypes } from './activities'
import { galleryUtils } from './galleryUtils'
import { mixinsForOutside } from './mixins'
import { skinBasedCompOfPackages } from './olderMarkup'
import { propNames } from './propNames'
import { propSelectors } from './propTypes'
import { createRegistries } from './registries'
import { customWithSkins } from './skinModules'
import { quvTransitionGroup } from './transitionGroup'

type Validator = ((...args: unknown[]) => unknown) & { id?: string; isRequired?: Validator }
interface Validators {
  [name: string]: Validator | Validators
}
const accepts: Validator = () => null
const withId = (validator: Validator, id: string): Validator => {
  const copy: Validator = (...args) => validator(...args)
  copy.id = id
  return copy
}

/** Copies a tree of validators and gives each one an id, which is its path in the tree. The ids start with `prefix`. */
function createDorvoTypesDefinitions(tree: Validators, prefix = ''): Validators {
  const entries = Object.entries(tree).map(([name, node]): [string, Validator | Validators] => {
    const id = prefix ? `${prefix}.${name}` : name
    if (typeof node !== 'function') {
      if (typeof node !== 'object' || node === null) throw new Error(`wtf:${name}`)
      return [name, createDorvoTypesDefinitions(node, id)]
    }
    const validator = withId(node as Validator, id)
    validator.isRequired = withId((node as Validator).isRequired ?? (node as Validator), id)
    return [name, validator]
  })
  return Object.fromEntries(entries)
}

/** A tree of validators with all props that components can ask for. */
const validators = (): Validators => {
  const tree = {}
  for (const name of [...idsIn(everydayKeys), ...propNames]) set(tree, name, accepts)
  return tree
}

export const componentLibrary = {
  dorvoTypesDefinitions: createDorvoTypesDefinitions(validators()),
  utils: {
    createDorvoTypesDefinitions,
    dorvoTypesUtils: {
      getDorvoTypesFromPropTypes,
      getDorvoTypesByDefinition,
      getDorvoTypesForChildComponentClass,
      ...propSelectors,
    },
    createChildComponentUtils: { getChildStyleDataFromSkinPart, getChildDorvoTypes },
  },
}

export const componentsCore = {
  compRegistrar,
  activityTypes,
  activityService,
  quvTransitionGroup,
  ...createRegistries(),
  mixins: {
    skinBasedComp: skinBasedCompOfPackages,
    customSkinBasedComp: customWithSkins,
    cyclicTabbingMixin,
    mobileDropDownMenuMixin,
    createChildComponentMixin,
    skinInfo: skinInfoMixin,
    ...mixinsForOutside,
  },
  utils: {
    accessibility: { addFocusRingClass, getTabbaleElements, keyboardInteractions, cyclicTabbingMixin },
    fullScreenOverlay,
    ...galleryUtils,
  },
}
