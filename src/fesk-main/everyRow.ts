// The types of all props that the view model has a row for, by their keys. The tables of features come with them.
// Checks at compile time that each key of everyday components has a row, too.
import type { PropValues } from '../componentsCore/propKeys'
import type { Source } from '../model-runtime'
import type { EarlyTables } from '../view-model/props'
import type * as features from './features'

type Union<T> = (T extends unknown ? (one: T) => void : never) extends (all: infer All) => void ? All : never
type Features = typeof features
type TablesOfFeatures = {
  // A feature without props has `unknown` ones here, which would swallow all others.
  [N in keyof Features]: Features[N] extends { readonly props?: () => Promise<infer Tables extends object> }
    ? Tables
    : never
}[keyof Features]
type Tables =
  EarlyTables | typeof import('../view-model/props/other') | TablesOfFeatures | typeof import('../outside/props')

type OfSite<Row> = Row extends Source<infer V> ? Exclude<V, undefined> : unknown
type OfComponent<Row> = Row extends (...args: any[]) => infer V
  ? Exclude<V, undefined>
  : Row extends Source<Record<string, infer V>>
    ? Exclude<V, undefined>
    : unknown
type ValuesIn<T> = (T extends { siteProps: infer Rows } ? { [Key in keyof Rows]: OfSite<Rows[Key]> } : {}) &
  (T extends { componentProps: infer Rows } ? { [Key in keyof Rows]: OfComponent<Rows[Key]> } : {})
type AllValues = Union<Tables extends infer T ? (T extends unknown ? ValuesIn<T> : never) : never>
export type LateValues = Omit<AllValues, keyof PropValues>

/** Keys without a row: features pass these props to their components. The last two are only set by the editor. */
export type HandedOver =
  | `ResponsiveStylesRenderer.${'layoutCss' | 'layoutDsOverrides'}`
  | `PinnedRoot${'BeforeHeader' | 'BeforePagesContainer' | 'BeforeFooter' | 'After'}.zIndex`
  | 'compFactoryRuntimeState'
  | 'Mobile.mobileZoom'

type NoneOf<Missing extends never> = Missing
export type PropsWithoutRow = NoneOf<Exclude<keyof PropValues, keyof AllValues | HandedOver>>
