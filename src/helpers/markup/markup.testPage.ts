// Shows filtered texts and cleaned drawings in a page, and reports what the browser makes of them.
import { getColor } from '../look/colors'
import { filterHeadHtml, type HeadFilterOptions } from './headHtml'
import { filterHtml } from './html'
import { purifySvg, svgStringToStoreData } from './readShape'
import { tagChange } from './tagChange'

export const clean = purifySvg
export const cleanUpload = (markup: string) => purifySvg(markup, 'ugc')
export const read = svgStringToStoreData
export const colors = (texts: string[]) => texts.map(text => getColor([], text))
export const filter = (markup: string, options?: HeadFilterOptions) => filterHeadHtml(markup, options)

/** The same change of each element: with what is remembered of its tag, and on the parsed text. */
export function changed(markup: string): [remembered: string, parsed: string] {
  const apply = ({ style }: HTMLElement): void => void (style.fontSize &&= '9px')
  const change = tagChange(apply)
  filterHtml(markup, {}, [], change)
  const each = (content: DocumentFragment): void => content.querySelectorAll<HTMLElement>('*').forEach(apply)
  return [filterHtml(markup, {}, [], change), filterHtml(markup, {}, [each])]
}

/** Whether a text is changed by what is remembered of its tags. Parsing takes twenty times as long. */
export const isRemembered = (markup: string): boolean => tagChange(() => {}).byTags(markup) !== undefined

/** Shows each text in the page, and returns those that ran a script. */
export async function hostileTexts(texts: string[], options?: HeadFilterOptions): Promise<string[]> {
  const harmful = new Set<string>()
  for (const text of texts) {
    Object.assign(window, { run: () => harmful.add(text) })
    document.body.innerHTML = filterHeadHtml(text, options)
    for (const element of document.querySelectorAll('body *')) {
      element.dispatchEvent(new MouseEvent('mouseover', { bubbles: true }))
      if (element instanceof HTMLAnchorElement && element.protocol === 'javascript:') harmful.add(text)
    }
    await new Promise(resolve => setTimeout(resolve, 20))
  }
  return [...harmful]
}

/** Shows all drawings in one page. Returns the fill of each one's first path, and the text colour of the page. */
export async function colorsInPage(drawings: string[]): Promise<string[]> {
  const cleaned = await Promise.all(drawings.map(drawing => purifySvg(drawing)))
  document.body.innerHTML = cleaned.map(result => ('svg' in result ? result.svg : '')).join('')
  // The component that shows a drawing gives it an id of its own.
  for (const svg of document.querySelectorAll('svg')) svg.removeAttribute('id')
  const paths = [...document.querySelectorAll('svg')].map(svg => svg.querySelector('path')!)
  return [...paths.map(path => getComputedStyle(path).fill), getComputedStyle(document.body).color]
}

/** The opacity of a drawing and of the page, which both have keyframes with the same name. */
export async function opacitiesWith(drawing: string): Promise<Record<string, string>> {
  const cleaned = (await purifySvg(drawing)) as { svg: string }
  const rules = '@keyframes fade{to{opacity:.25}} p{animation:fade 1s -1s both}'
  document.body.innerHTML = `<style>${rules}</style><p>x</p>${cleaned.svg}`
  const opacityOf = (selector: string) => getComputedStyle(document.querySelector(selector)!).opacity
  return { drawing: opacityOf('path'), page: opacityOf('p') }
}

/** What the animations of a drawing have made of its path, and where its link leads then. */
export async function afterAnimations(drawing: string) {
  const { svg } = (await purifySvg(drawing)) as { svg: string }
  document.body.innerHTML = svg
  document.querySelector('svg')!.setCurrentTime(9)
  const { opacity, fill } = getComputedStyle(document.querySelector('path')!)
  return { opacity, fill, leadsTo: document.querySelector<SVGAElement>('svg a')?.href.animVal }
}

/** The foreign addresses that the page requests while it shows the drawings. */
export async function requestsOf(drawings: string[]): Promise<string[]> {
  performance.clearResourceTimings()
  for (const drawing of drawings) {
    const cleaned = await purifySvg(drawing)
    document.body.innerHTML = 'svg' in cleaned ? cleaned.svg : ''
    document.querySelector('svg')?.setCurrentTime(1)
    await new Promise(resolve => requestAnimationFrame(() => setTimeout(resolve)))
  }
  return performance
    .getEntriesByType('resource')
    .map(({ name }) => name)
    .filter(name => name.includes('evil'))
}

/** The colours of 20 by 20 pixel drawings in the middle of their left and right halves, in hex with opacity. */
export const colorsOf = (drawings: Record<string, string>): Promise<Record<string, string>> =>
  Promise.all(Object.entries(drawings).map(async ([name, drawing]) => [name, await colorsIn(drawing)])).then(
    Object.fromEntries,
  )

async function colorsIn(drawing: string): Promise<string> {
  const image = new Image()
  const svg = `<svg xmlns="http://www.w3.org/2000/svg" width="20" height="20">${drawing}</svg>`
  image.src = `data:image/svg+xml,${encodeURIComponent(svg)}`
  await image.decode()
  const canvas = new OffscreenCanvas(20, 20).getContext('2d', { willReadFrequently: true })!
  canvas.drawImage(image, 0, 0)
  const hex = (part: number): string => part.toString(16).padStart(2, '0')
  const colorAt = (x: number): string => [...canvas.getImageData(x, 10, 1, 1).data].map(hex).join('')
  return `${colorAt(5)} ${colorAt(15)}`
}
