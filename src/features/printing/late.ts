// Makes room on paper. At the end of each sheet, a picture or line that doesn't fit moves to the next one, so a long text
// gets longer. What stands below it has a fixed place, and would be printed over its end. On paper, the longest part of
// the page pushes the rest down. An open popup or picture is printed alone. What stays in the window is printed once or
// not at all: on each sheet, it would cover what is there.
import { maxBy } from 'es-toolkit'
import { addSheet } from '../../helpers/look/addSheet'
import { layers } from '../../helpers/look/layers'
import { own } from '../../helpers/records'
import { effect } from '../../view-model/input/inputModel'
import { part } from '../../view-model/joints'

/** Shorter parts lose so little at the end of a sheet that the gaps on the page take it. */
const LONG = 600

/** As a layer that fills the window, the popup would be on each sheet of the page, and end with the sheet. */
const popupAlone =
  '#masterPage{display:none !important}#SITE_CONTAINER{margin-top:0 !important}' +
  '#POPUPS_ROOT{position:static !important;height:auto !important;overflow:visible !important}'

/** In its place in the window, an open picture would be cut off by the sheet, and cover each sheet of the page. */
const pictureAlone =
  '#masterPage{display:none !important}' +
  '#imageZoomComp,#imageZoomComp *{position:static !important;width:auto !important;height:auto !important;' +
  'margin:0 !important;background:none !important;color:#000 !important}' +
  '#imageZoomComp img{max-width:100% !important;max-height:85vh !important}' +
  // Its buttons.
  '#imageZoomComp :has([id$=itemsContainer])>:not([id$=itemsContainer],:has([id$=itemsContainer])){display:none !important}'

/**
 * The browser lays out responsive sites anew for the sheet, and so it does with what is as wide as the window. But pictures
 * have the size that they had there.
 */
const photosInFrames =
  ':is([data-is-responsive=true]>*>quv-image,[id$=backdropmediaimage])>img[style*=object-fit]' +
  '{width:100% !important;height:100% !important}'

/** What is printed alone begins below the banner of free sites. */
const bannerAbove = '#QUV_ADS{position:static !important}'

/** Nobody can scroll a wide table on paper. The sheet often has room for it beside a phone's page. */
const wholeTables = '#SITE_PAGES [id]:has(>table){overflow:visible !important}'

/** Nobody taps on paper. The bar of phones would cover the last line of each sheet. */
const noActions = '[data-has-actions]{display:none !important}'

/**
 * On paper nothing scrolls, so a background that stays in the window just fills its container. Firefox repeats the page's
 * own one on each sheet, and from the second sheet on it draws it over the page, unless the layer itself says otherwise.
 * Its shadow covers windows that are scrolled sideways, and would be a dark line at the edge of each sheet.
 */
const backgrounds = `
  #SITE_BACKGROUND, #SITE_BACKGROUND > * { z-index: -1 !important; box-shadow: none !important; }
  quv-bg-media {
    position: absolute !important; top: 0 !important; left: 0 !important;
    width: 100% !important; height: 100% !important; translate: none !important;
  }`

/**
 * To save ink, browsers print no colours behind a text, and make a light text darker. But its picture is printed, and the
 * text was made for both.
 */
const textsOnPictures = `
  :has(> [id$=background] quv-image, > [id$=container] > [id$=background] quv-image) { print-color-adjust: exact }`

/**
 * At the end of a sheet, browsers move a picture to the next one, while its frame stays. So most of it would be cut off.
 * A photo that is one piece with its frame continues on the next sheet, and so does the picture behind a box.
 */
const photos =
  ':is([data-exact-height][style*="height:"]:not([style*="auto"]),[id$=backdropmediaimage]) { contain: size }'

function begin(): void {
  addSheet(document, backgrounds + textsOnPictures + photos, { media: 'print' })
  addEventListener('beforeprint', () => {
    const sheet = addSheet(document, rulesOf(document), { media: 'print' })
    addEventListener('afterprint', () => sheet.remove(), { once: true })
  })
}

function rulesOf(document: Document): string {
  if (document.querySelector('#imageZoomComp [id$=itemsContainer]')) return pictureAlone + bannerAbove
  if (document.getElementById('POPUPS_ROOT')?.clientHeight)
    return [popupAlone, ...frameOnce(document), bannerAbove].join('')
  const page = document.getElementById('masterPage')
  return [
    ...rulesFor(page),
    ...galleriesWhole(page),
    ...frameOnce(document),
    ...pinnedOnce(document),
    photosInFrames,
    wholeTables,
    noActions,
  ].join('')
}

/** On paper, a header that sticks would stand where the visitor has scrolled, over the text there. */
const once: Readonly<Record<string, Record<string, string>>> = {
  fixed: { position: 'absolute' },
  sticky: { position: 'relative', inset: 'auto' },
}
const frameOnce = (document: Document): string[] =>
  [...document.querySelectorAll('#SITE_CONTAINER :is(header[id],footer[id],#QUV_ADS)')].flatMap(part => {
    const styles = once[getComputedStyle(part).position]
    // A margin keeps the header below the banner of free sites. On paper, the site around it already begins there.
    return styles ? rule(part, { ...styles, 'margin-top': 0 }) : []
  })

/**
 * The page fills the sheet, so what stood beside it in the window would cover its text. That is a button, a menu or a chat
 * mostly, of no use on paper. Words and the pages of applications are printed once. A box that sticks would stand as far
 * from its place as the visitor has scrolled, mostly outside its section. On responsive sites, only the style sheet tells.
 */
const pinnedOnce = (document: Document): string[] =>
  [...document.querySelectorAll<HTMLElement>(`#SITE_CONTAINER [id]:not(${keptInPlace})`)].flatMap(part => {
    const { position, visibility } = getComputedStyle(part)
    const isPinned = position === 'fixed' || isInLayer(part)
    // Beside the page, a closed drawer would make the browser shrink all of it.
    if (isPinned && (visibility === 'hidden' || !isForPaper(part))) return rule(part, { display: 'none' })
    return own(once, position) ? rule(part, once[position]!) : []
  })
/** The last of these has what the visitor has opened over the page. */
const keptInPlace =
  ':is(header,footer,#POPUPS_ROOT,quv-bg-media),:is(header,footer,#SITE_BACKGROUND,#aspectCompsContainer) *'
/** With grids, what is pinned is in a layer, which begins with its rules. */
const isInLayer = ({ parentElement: layer }: HTMLElement): boolean =>
  layer?.firstElementChild?.id === `${layer?.id}-style`
const isForPaper = (part: HTMLElement): boolean =>
  Number(getComputedStyle(part).zIndex) >= layers.fullPages ||
  !!part.querySelector(':is(p,h1,h2,h3,h4,h5,h6,li:not(:has(a))):not(a *,button *)')

function rulesFor(page: HTMLElement | null): string[] {
  const parts = [...(page?.querySelectorAll<HTMLElement>('[id][style*="height"]') ?? [])]
  const grown = parts.filter(({ style, offsetHeight }) => style.height === 'auto' && offsetHeight > LONG)
  const lists = new Map(parts.map(one => [one, newRowsOf(one, siteWidthOf(page))] as const).filter(([, more]) => more))
  const longest = maxBy([...lists.keys()], one => one.offsetHeight) ?? maxBy(grown, one => one.offsetHeight)
  if (!page || !longest) return []
  lists.delete(longest)
  const rules = [`#${page.id}{height:auto !important}`, ...rulesForOthers(lists, page)]
  // The places around the longest part are measured with the room that the other lists get.
  const sheet = addSheet(document, rules.slice(1).join(''))
  for (let part = longest; part !== page; part = part.parentElement!) {
    rules.push(...rulesAround(part, part.parentElement!))
  }
  sheet.remove()
  return rules
}

/** Moves what stands below these lists by the height of their new rows, and makes what is around them higher. */
function rulesForOthers(lists: ReadonlyMap<HTMLElement, number>, page: HTMLElement): string[] {
  const [higher, lower] = [new Map<HTMLElement, number>(), new Map<HTMLElement, number>()]
  const add = (to: Map<HTMLElement, number>, one: HTMLElement, more: number) => to.set(one, (to.get(one) ?? 0) + more)
  for (const [list, more] of lists) {
    for (let part = list; part !== page; part = part.parentElement!) {
      // Without a height of its own, a box follows what is in it or around it.
      if (part === list || part.style.height.endsWith('px')) add(higher, part, more)
      for (const one of partsBelow(part, part.parentElement!)) add(lower, one, more)
    }
  }
  return [
    ...[...higher].map(([one, more]) => rule(one, { height: `${one.offsetHeight + more}px` })),
    ...[...lower].map(([one, more]) => rule(one, { 'margin-top': `${more}px` })),
  ]
}

/** A sheet is about as wide as the site. */
const siteWidthOf = (page: HTMLElement | null): number =>
  Number(page?.querySelector<HTMLElement>('[data-site-width]')?.dataset['siteWidth'])

/**
 * The pictures of a gallery across a wide window have places in pixels. The last ones would lie beside the sheet. A slide
 * is as wide as its gallery, and becomes smaller with it.
 */
const galleriesWhole = (page: HTMLElement | null): string[] =>
  [...(page?.querySelectorAll<HTMLElement>('[id][data-width-diff]:not([data-width-diff] *)') ?? [])]
    .filter(({ offsetWidth }) => offsetWidth > siteWidthOf(page))
    .map(one => rule(one, { zoom: siteWidthOf(page) / one.offsetWidth }, '>*'))

/**
 * A list that breaks its rows where the window ends can get more of them on paper. The last ones would lie behind what is
 * below. Returns the height of the new ones.
 */
function newRowsOf(list: HTMLElement, sheetWidth: number): number {
  const cards = [...list.querySelectorAll(':scope>[style*=auto-fit]>*')].map(card => card.getBoundingClientRect())
  const [first, second] = cards
  if (!first || !second || first.top !== second.top) return 0
  const step = Math.abs(second.left - first.left)
  const inRow = Math.max(1, Math.floor((sheetWidth + step - first.width) / step))
  const more = Math.ceil(cards.length / inRow) - new Set(cards.map(({ top }) => top)).size
  const gap = Number.parseFloat(getComputedStyle(list.firstElementChild!).rowGap) || 0
  return Math.max(0, more) * (Math.max(...cards.map(({ height }) => height)) + gap)
}

/** The part takes room in its box, and what stands below it keeps its distance from the box's lower edge. */
function rulesAround(part: HTMLElement, box: HTMLElement): string[] {
  // With a least height, browsers give a grid too little room on the next sheet. The block around it can have one.
  if (part.id.endsWith('-gridContainer'))
    return [rule(part, { 'min-height': 0 }), rule(box, { 'min-height': getComputedStyle(part).minHeight })]
  // Where grids place the parts, they make room by themselves.
  if (!isPlaced(part)) return part.style.height.endsWith('px') ? [rule(part, { height: 'auto' })] : []
  const outer = box.getBoundingClientRect()
  const inner = part.getBoundingClientRect()
  // What is in a block keeps its margins inside.
  const display = getComputedStyle(part).display === 'block' && { display: 'flow-root' }
  return [
    rule(part, { position: 'relative', ...display, top: 0, margin: '0', height: 'auto' }),
    // Sheets end within this room, but not within a padding: the whole page would begin on the second sheet.
    rule(box, { ...room, height: `${inner.top - outer.top}px` }, '::before'),
    rule(box, { ...room, height: `${outer.bottom - inner.bottom}px` }, '::after'),
    rule(box, { padding: '0' }),
    ...partsBelow(part, box).map(one =>
      rule(one, { top: 'auto', bottom: `${outer.bottom - one.getBoundingClientRect().bottom}px` }),
    ),
  ]
}

function partsBelow(part: HTMLElement, box: HTMLElement): HTMLElement[] {
  const { bottom } = part.getBoundingClientRect()
  const others = ([...box.children] as HTMLElement[]).filter(one => one !== part && isPlaced(one))
  return others.filter(one => one.getBoundingClientRect().top >= bottom - 1)
}

const room = { content: "''", display: 'block' }
const isPlaced = (element: Element): boolean => getComputedStyle(element).position === 'absolute'
const rule = ({ id }: Element, styles: Record<string, string | number>, pseudo = ''): string =>
  `#${CSS.escape(id)}${pseudo}{${Object.entries(styles)
    .map(([name, value]) => `${name}:${value} !important`)
    .join(';')}}`

export default part({ effects: [effect(begin, () => [])] })
