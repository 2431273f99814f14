// Connects our custom elements to the viewer. Either can load first, so each leaves its part in a global for the other.
import type { PageBiData, ReportBI } from './services'
import type { CustomElementsPackage } from './start'

export interface ElementsWindow {
  customElementsPackage?: CustomElementsPackage
  customElementsBi?: [PageBiData, ReportBI]
}

declare global {
  interface Window extends ElementsWindow {}
}

/** Lets the viewer send the elements' reports: first those that have been waiting, then all later ones. */
export function handOverBi(page: ElementsWindow, biData: PageBiData, reportBI: ReportBI): void {
  page.customElementsBi = [biData, reportBI]
  page.customElementsPackage?.setServices.bi(biData, reportBI)
}
