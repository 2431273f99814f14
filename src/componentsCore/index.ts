// Everything that components are made with: definitions, mixins, prop keys and skins.
export { addFocusRingClass, keyboardInteractions } from './accessibility'
export {
  getChildDorvoTypes,
  getChildStyleDataFromSkinPart,
  getDorvoTypesByDefinition,
  getDorvoTypesForChildComponentClass,
  getDorvoTypesFromPropTypes,
} from './childProps'
export { collectFontsFromLoadedCompStyles, getCompCss, getCompFonts } from './compStyles'
export { required } from './createPropKeys'
export {
  type BuiltClass,
  type ComponentDefinition,
  componentClass,
  defineComponent,
  defineMixin,
} from './defineComponent'
export { endClick } from './endClick'
export { gesturesMixin } from './gestures'
export type { ContentArea, InlineContent, MeshRenderer } from './inlineContent'
export { idOf, keys } from './keys'
export { animatableMixin } from './mixins/animatable'
export { baseComp, compActionMixin } from './mixins/baseComp'
export { fixedPositionContainerMixin, inlineContentMixin, overflowWrapperMixin } from './mixins/containers'
export { createChildComponentMixin } from './mixins/createChildComponent'
export { customSkinBasedComp } from './mixins/customSkinBasedComp'
export {
  compStateMixin,
  INPUT_FOCUS_BEHAVIORS,
  inputFocusMixin,
  validatableMixin,
  validatableWithSyncMixin,
} from './mixins/fieldState'
export { intervalsMixin } from './mixins/intervals'
export { type MenuItem, mobileDropDownMenuMixin } from './mixins/menuItems'
export { runTimeCompData } from './mixins/ownData'
export { scrollMixin } from './mixins/siteCode'
export { drawWithPlugins, registerRenderPlugin, skinBasedComp } from './mixins/skinBasedComp'
export { skinInfoMixin, textScaleMixin } from './mixins/skinInfo'
export { timeoutsMixin } from './mixins/timers'
export { letRest, modalLayerMixin } from './modalLayer'
export { type ComponentExtension, type ComponentRegistration, compRegistrar, rowsOf } from './registrar'
export type { SkinProperties } from './renderSkin'
export { skinsMap } from './skinsMap'
export { ALL_STOPS, cyclicTabbingMixin, getTabbaleElements } from './tabbing'
