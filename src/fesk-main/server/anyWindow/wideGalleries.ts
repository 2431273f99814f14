// Galleries that are as wide as the window. Their layouters give each picture a place in pixels, which on the server
// would be right for one window only.
import type { ImageInfo } from '../../../fesk-custom-elements'
import { resizedAddress } from '../../../helpers/pictures/resized'
import { attempt, componentOf, layoutersOf } from '../../../layout/components'
import { startMeasures } from '../../../layout/measures'
import { isStretchedHorizontally } from '../../../layout/place'
import type { LayoutRequest } from '../../../layout/run'
import { useDesign } from '../../../layout/sizes'
import { following, followingWindow, USUAL_WINDOW, WIDE_WINDOW } from './following'
import { foreseenWidth } from './foreseenWidth'

/** Margins keep a picture that is shown whole in the middle of its frame. */
const down = ['top', 'height', 'marginTop', 'marginBottom'] as const
const sides = [...down, 'left', 'width', 'marginLeft', 'marginRight'] as const
type Lengths = Partial<Record<(typeof sides)[number], number>>

export function fillWideGalleries(request: LayoutRequest): void {
  const { site, document } = request
  if (site.isMobileView) return
  for (const gallery of document.querySelectorAll<HTMLElement>('[id][data-width-diff]')) {
    if (isStretchedHorizontally(site.node(gallery.id)?.layout ?? {})) fill(gallery, request)
  }
}

function fill(gallery: HTMLElement, request: LayoutRequest): void {
  const usual = lengthsIn(USUAL_WINDOW, gallery, request)
  const wide = lengthsIn(WIDE_WINDOW, gallery, request)
  const both = (element: Element, side: keyof Lengths) =>
    [usual.get(element)?.[side] ?? 0, wide.get(element)?.[side] ?? 0] as const
  const follows = (element: Element, side: keyof Lengths): boolean => {
    const [from, to] = both(element, side)
    return from !== to
  }
  if (!follows(gallery, 'width')) return
  for (const element of gallery.querySelectorAll<HTMLElement>('[style]')) {
    // What is in a picture's frame is as wide as the frame.
    let frame = element.parentElement!
    while (!follows(frame, 'width')) frame = frame.parentElement!
    for (const side of sides.filter(side => follows(element, side))) {
      element.style[side] = down.some(it => it === side)
        ? followingWindow(both(element, side), request.site.siteWidth)
        : following(both(element, side), both(frame, 'width'), '100%')
    }
  }
  for (const picture of gallery.querySelectorAll<HTMLElement>('quv-image')) {
    let frame: Element = picture
    while (frame !== gallery && !usual.get(frame)?.height) frame = frame.parentElement!
    if (follows(frame, 'width')) showEnough(picture, usual.get(frame)!)
  }
  // The viewer gives pictures their size. Until then they fill the elements around them, which can have a border.
  for (const { style } of gallery.querySelectorAll<HTMLElement>('quv-image')) style.width = '100%'
  for (const { style } of gallery.querySelectorAll<HTMLElement>('quv-image img')) style.width = style.height = '100%'
}

/** By how much frames are wider or narrower in other windows than in the usual one. */
const CHANGE = 1.5

/**
 * The server's address is that of a picture cut to its frame in the site's width. A wider frame would show it too near,
 * until the right one comes. So the browser gets all that any window will show, and cuts it itself. With a focal point,
 * it couldn't.
 */
function showEnough(element: HTMLElement, { width = 0, height = 0 }: Lengths): void {
  const image = element.querySelector('img')
  const address = image?.getAttribute('src')
  const info = JSON.parse(element.dataset['imageInfo'] ?? '{}') as Partial<ImageInfo>
  const { uri, focalPoint, crop, ...size } = info.imageData ?? {}
  const whole = crop ?? size
  if (!image || !uri || !address?.includes(uri) || info.displayMode !== 'fill' || focalPoint) return
  if (!whole.width || !whole.height) return
  const factor = Math.max(width / whole.width, height / whole.height)
  const src = resizedAddress(address, {
    ...info,
    imageData: info.imageData!,
    containerWidth: Math.round(Math.min(whole.width * factor, width * CHANGE)),
    containerHeight: Math.round(Math.min(whole.height * factor, height * CHANGE)),
  })
  if (!src) return
  image.setAttribute('src', src)
  // The viewer asks for another size anyway, so sharp screens needn't load this one in full.
  image.removeAttribute('srcset')
}

/** Lays the gallery out for a window, and reads the styles of all that is in it. */
function lengthsIn(windowWidth: number, gallery: HTMLElement, request: LayoutRequest): Map<Element, Lengths> {
  const { site } = request
  const measures = startMeasures()
  const widthOf = (node: Parameters<typeof foreseenWidth>[0]) => foreseenWidth(node, site, windowWidth)
  const run = { ...request, site: { ...site, widthOf }, measures, known: new Map() }
  const component = componentOf(site.node(gallery.id)!, run)!
  const own = layoutersOf(component.type, run)
  useDesign(component, own, measures)
  for (const { measure, patch } of own.all) attempt(gallery.id, () => patch?.(component, measure?.(component)), run)
  const inside = [...gallery.querySelectorAll<HTMLElement>('[style]')].map(element => {
    const set = sides.filter(side => /^[\d.-]+px$/.test(element.style[side]))
    return [element, Object.fromEntries(set.map(side => [side, Number.parseFloat(element.style[side])]))] as const
  })
  // Some looks have their arrows beside the pictures.
  const room = measures.width[gallery.id]! - Number(gallery.dataset['widthDiff'])
  return new Map<Element, Lengths>([[gallery, { width: room }], ...inside])
}
