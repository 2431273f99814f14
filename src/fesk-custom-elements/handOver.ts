// The page's elements and the viewer load on their own. Whoever comes second finds what the other left on the page.
import type { PageBiData, ReportBI } from './services'
import type { CustomElementsPackage } from './start'

export interface ElementsWindow {
  customElementsPackage?: CustomElementsPackage
  customElementsBi?: [PageBiData, ReportBI]
}

/** From now on the elements' reports go through the viewer, those that waited first. */
export function handOverBi(page: ElementsWindow, biData: PageBiData, reportBI: ReportBI): void {
  page.customElementsBi = [biData, reportBI]
  page.customElementsPackage?.setServices.bi(biData, reportBI)
}
