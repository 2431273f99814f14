// The browser's side of `elements.browser.test.ts`: starts the custom elements and fills the page with them.
import { handOverBi, type ImageInfo, startCustomElements } from '.'

const reports: unknown[] = []

export function start(siteMetaData = {}): void {
  Object.assign(window, {
    serviceTopology: { mediaRootUrl: '/media/', staticMediaUrl: '/media' },
    rendererModel: { runningExperiments: {}, clientSpecMap: { 7: { instance: 'signed' } }, siteMetaData },
  })
  startCustomElements(window)
}

export const defineFrames = (): void => window.customElementsPackage!.defineQuvIframe()

export function report(): unknown[] {
  const biData = {
    getPageId: () => 'home',
    getPageNumber: () => 1,
    getPageLoadStart: () => 0,
    getNetworkPageLoadStart: () => 0,
  }
  handOverBi(window, biData, ({ eventId }, { upscaleMethod, targetWidth, compId, pageId }) => {
    reports.push({ eventId, upscaleMethod, targetWidth, compId, pageId })
  })
  return reports
}

const quoted = (value: unknown): string => JSON.stringify(value).replaceAll('"', '&quot;')
export const infoOf = (uri: string, more: Partial<ImageInfo['imageData']> = {}): string =>
  quoted({ imageData: { uri, width: 2000, height: 1000, ...more } })

export const photo = (uri: string, style: string, inside = '<img>', more = ''): string =>
  `<quv-image id="${uri}" style="display:block;${style}" data-image-info="${infoOf(uri)}" ${more}>${inside}</quv-image>`

export function show(...markup: string[]): void {
  document.body.innerHTML = `<style>body { margin: 0 }</style>${markup.join('')}`
}
export const styleOf = (id: string, inside = ''): string =>
  document.querySelector(`[id="${id}"] ${inside}`)!.getAttribute('style')!

/** Adds buttons with labels of these widths to a menu. The last one is the "more" button. */
export function fillMenu(menu: string, widths: number[]): void {
  const buttons = widths.map((width, at) => {
    const id = menu + (at < widths.length - 1 ? at : '__more__')
    const label = `<p style="width:${width}px;margin:0"></p>`
    return `<li id="${id}" data-listposition="center" style="display:inline-block">${label}</li>`
  })
  const list = `<div id="${menu}dropWrapper"><ul id="${menu}moreContainer"></ul></div>`
  document.getElementById(menu)!.innerHTML =
    `<ul id="${menu}itemsContainer" style="margin:0;padding:0">${buttons.join('')}</ul>${list}`
}
/** The `data-listposition` and the width of each visible button. */
export const placesInMenu = (menu: string): string[] =>
  [...document.querySelectorAll<HTMLElement>(`#${menu} li`)].flatMap(button =>
    getComputedStyle(button).visibility === 'visible' ? `${button.dataset['listposition']} ${button.offsetWidth}` : [],
  )
