// Each prop that our components can ask for has a row that works it out. A key without one doesn't compile here, and the error
// names it. Keys that still wait for their feature stand among the planned ones, which no component can name.
import type { lateKeys } from '../componentsCore/latePropKeys'
import type { PropValues } from '../componentsCore/propKeys'
import type { ValuesById } from '../componentsCore/createPropKeys'
import type { EarlyTables } from '../view-model/props'
import type * as features from './features'

type Names = 'siteProps' | 'componentProps'
type RowsIn<Tables> = { [N in Names & keyof Tables]: keyof Tables[N] }[Names & keyof Tables]
type Features = typeof features
type RowsOfFeatures = {
  [N in keyof Features]: Features[N] extends { readonly props?: () => Promise<infer Tables> } ? RowsIn<Tables> : never
}[keyof Features]
type Row = RowsIn<EarlyTables> | RowsIn<typeof import('../view-model/props/other')> | RowsOfFeatures

/** A feature hands these to its own component. The last two are the editor's. */
export type HandedOver =
  | `ResponsiveStylesRenderer.${'layoutCss' | 'layoutDsOverrides'}`
  | `PinnedRoot${'BeforeHeader' | 'BeforePagesContainer' | 'BeforeFooter' | 'After'}.zIndex`
  | 'compFactoryRuntimeState' | 'Mobile.mobileZoom'

type NoneOf<Missing extends never> = Missing
export type PropsWithoutRow = NoneOf<Exclude<keyof PropValues | keyof ValuesById<typeof lateKeys>, Row | HandedOver>>
