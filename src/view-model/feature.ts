// Declares a feature. `fesk-main/features.ts` lists them all.
//
//   export const popups = feature({
//     state: { popupIdToRender: null as string | null },
//     setters: { setPopupIdToRender: 'popupIdToRender' },
//     functions: { closePopup(): void { this.setPopupIdToRender(null) } },
//     wanted: ($): boolean => $(popupPageId) !== undefined,
//     late: () => import('./late'),
//   })
//
// All code can call a feature's setters and functions by name, and is checked against their types. So functions must
// declare their return types: types that TypeScript works out itself would depend on each other in a circle.
import type { Feature, FeatureContext, FeatureFunctions, Read, SetterPaths } from '../model-runtime'
import type { ViewerSite } from './input/inputModel'

type Rest = Omit<Feature, 'state' | 'setters' | 'functions' | 'init' | 'wanted' | 'props' | 'late' | 'model'>
/** Only the module's existence is checked here: its types would depend on those of the feature in a circle. */
type Module = () => Promise<object>
type Given<S, T, F, P, L> = Rest & {
  state?: S
  setters?: T
  functions?: F & ThisType<ViewerSite>
  props?: P
  late?: L
  model?: object
  wanted?: ($: Read) => any
  init?(site: ViewerSite, context: FeatureContext): void
}

export const feature = <
  S extends object | undefined = undefined,
  const T extends SetterPaths = {},
  F extends FeatureFunctions = {},
  P extends Module = never,
  L extends Module = never,
>(
  record: Given<S, T, F, P, L>,
) =>
  record as Rest &
    Pick<Feature, 'init'> & {
      readonly state: S
      readonly setters: T
      readonly functions: F
      readonly props?: P
      readonly late?: L
    }
