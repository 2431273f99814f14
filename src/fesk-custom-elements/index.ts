// The elements that show pictures. `main.ts` is the script that defines them.
export type * from './contract'
export { handOverBi } from './handOver'
export type { PageBiData, ReportBI, ReportDefinition } from './services'
export { startCustomElements } from './start'
