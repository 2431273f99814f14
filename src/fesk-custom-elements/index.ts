// What other folders may use of our custom elements. `main.ts` is the script that defines the elements on a page.
export type * from './contract'
export { handOverBi } from './handOver'
export { fitMenu, partsOf } from './menuLayout'
export type { ReportBI } from './services'
export { startCustomElements } from './start'
