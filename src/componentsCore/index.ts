// Everything that components are made with: definitions, mixins, prop keys and skins.
export {
  defineComponent,
  defineMixin,
  componentClass,
  type BuiltClass,
  type ComponentDefinition,
} from './defineComponent'
export { createPropKeys, required } from './createPropKeys'
export { idOf, keys } from './keys'
export {
  compRegistrar,
  createCompRegistrar,
  rowsOf,
  type ComponentExtension,
  type ComponentRegistration,
} from './registrar'
export { skinsMap } from './skinsMap'
export { skinBasedComp, registerRenderPlugin } from './mixins/skinBasedComp'
export { customSkinBasedComp } from './mixins/customSkinBasedComp'
export { DorvoComponent, getRequiredProps } from './classBase'
export { baseComp, compActionMixin } from './mixins/baseComp'
export { animatableMixin } from './mixins/animatable'
export { fixedPositionContainerMixin, inlineContentMixin, overflowWrapperMixin } from './mixins/containers'
export type { ContentArea, InlineContent, MeshRenderer } from './inlineContent'
export { createChildComponentMixin } from './mixins/createChildComponent'
export { mobileDropDownMenuMixin, type ComboBoxItem, type MenuItem } from './mixins/menuItems'
export {
  compStateMixin,
  inputFocusMixin,
  validatableMixin,
  validatableWithSyncMixin,
  INPUT_FOCUS_BEHAVIORS,
} from './mixins/fieldState'
export { runTimeCompData, scrollMixin } from './mixins/siteCode'
export { skinInfoMixin, textScaleMixin } from './mixins/skinInfo'
export { intervalsMixin, timeoutsMixin } from './mixins/timers'
export { addFocusRingClass, cyclicTabbingMixin, getTabbaleElements, keyboardInteractions } from './accessibility'
export { modalLayerMixin } from './modalLayer'
export {
  getChildDorvoTypes,
  getChildStyleDataFromSkinPart,
  getDorvoTypesByDefinition,
  getDorvoTypesFromPropTypes,
} from './childProps'
export { collectFontsFromLoadedCompStyles, getCompCss, getCompFonts } from './compStyles'
export * from './slideShow'
export type { SkinProperties } from './renderSkin'
export { screenWidthStyle } from './rootProps'
