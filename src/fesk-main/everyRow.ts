// Checks at compile time that each prop key of our components has a row in the view model. The error names the keys
// without one. Planned keys are not checked, because no component of ours can use them.
import type { ValuesById } from '../componentsCore/createPropKeys'
import type { lateKeys } from '../componentsCore/latePropKeys'
import type { PropValues } from '../componentsCore/propKeys'
import type { EarlyTables } from '../view-model/props'
import type * as features from './features'

type Names = 'siteProps' | 'componentProps'
type RowsIn<Tables> = { [N in Names & keyof Tables]: keyof Tables[N] }[Names & keyof Tables]
type Features = typeof features
type RowsOfFeatures = {
  [N in keyof Features]: Features[N] extends { readonly props?: () => Promise<infer Tables> } ? RowsIn<Tables> : never
}[keyof Features]
type Row = RowsIn<EarlyTables> | RowsIn<typeof import('../view-model/props/other')> | RowsOfFeatures

/** Keys without a row: features pass these props to their components. The last two are only set by the editor. */
export type HandedOver =
  | `ResponsiveStylesRenderer.${'layoutCss' | 'layoutDsOverrides'}`
  | `PinnedRoot${'BeforeHeader' | 'BeforePagesContainer' | 'BeforeFooter' | 'After'}.zIndex`
  | 'compFactoryRuntimeState'
  | 'Mobile.mobileZoom'

type NoneOf<Missing extends never> = Missing
export type PropsWithoutRow = NoneOf<Exclude<keyof PropValues | keyof ValuesById<typeof lateKeys>, Row | HandedOver>>
