// Draws skins and checks whether their picture or content is inside the frame.
import { createSkinCss, renderParam } from '../componentsCore/skin-utils/compile'
import type { SkinDefinition, SkinNode } from '../componentsCore/skin-utils/format'
import { areaSkins } from './areas/everyday'
import { otherAreaSkins } from './areas/others'
import { buttonSkins } from './buttons/everyday'
import { otherButtonSkins } from './buttons/others'
import { comboBoxSkins } from './fields/comboBoxes'
import { listSkins } from './fields/lists'
import { otherFieldSkins } from './fields/others'
import { matrixItems } from './galleries/matrixItems'
import { pageSkins } from './pages/everyday'
import { otherPageSkins } from './pages/others'
import { imageSkins, photoSkins } from './photos/everyday'
import { framedPhotoSkins } from './photos/framed'
import { stripSkins } from './strips/everyday'
import { otherStripSkins } from './strips/others'
import { soundSkins } from './videos/sounds'

const theme = { color: Array.from({ length: 50 }, () => '#336699'), font: [] }

/** Draws the skin in a box of 300 by 260 pixels, and returns the places of the box and of the part. */
function show(
  skin: SkinDefinition,
  part: string,
  styles: Record<string, string> = {},
  attributes = '',
): readonly [frame: DOMRect, inner: DOMRect] {
  const draw = ([tag, name, suffixes, , ...inner]: SkinNode): string => {
    const classes = [`p${name}`, ...suffixes.map(suffix => `p${suffix}`)].join(' ')
    const children = inner.map(node => draw(node as SkinNode)).join('')
    const mark = name === part ? '<i></i>' : ''
    return `<${tag} class="${classes}" style="${styles[name ?? ''] ?? ''}">${children}${mark}</${tag}>`
  }
  // The pictures of the frames aren't served here.
  const css = createSkinCss({ skin, params: {}, theme, prefix: 'p' }, child => imageSkins[child]).replace(
    /url\([^)]*\)/g,
    'none',
  )
  document.body.innerHTML =
    `<style>${css} i{display:block;height:9px}</style><div class="p" ${attributes} style="position:absolute;` +
    `left:50px;top:50px;width:300px;height:260px;${styles[''] ?? ''}">${skin.react.map(draw).join('')}</div>`
  const boxOf = (selector: string): DOMRect => document.querySelector(selector)!.getBoundingClientRect()
  return [boxOf('.p'), boxOf(`.p${part}`)]
}

/** Whether the part is inside the box. */
function holds(...sample: Parameters<typeof show>): boolean {
  const [frame, inner] = show(...sample)
  return (
    inner.width > 0 &&
    inner.left >= frame.left &&
    inner.top >= frame.top &&
    inner.right <= frame.right &&
    inner.bottom <= frame.bottom
  )
}

const number = (value: unknown): number => Number.parseInt(String(value), 10) || 0

const photos = Object.entries({ ...photoSkins, ...framedPhotoSkins })
/** The size that the photo component would set for the picture. */
function pictureSize(skin: SkinDefinition): Record<string, string> {
  const padding = (side: string): number =>
    number(renderParam(`contentPadding${side}`, skin, {}, theme)?.value) + number(skin.exports[`contentPadding${side}`])
  const size = `width:${300 - padding('Left') - padding('Right')}px;height:${260 - padding('Top') - padding('Bottom')}px`
  return { link: size, img: size }
}

/** The photo skins whose picture is larger than its frame. */
export const photosThatOverflow = (): string[] =>
  photos.flatMap(([name, skin]) => (holds(skin, 'img', pictureSize(skin)) ? [] : name))

/** The photo skins with a frame that makes the page wider when the photo stands at its edge. */
export const photosThatWiden = (): string[] =>
  photos.flatMap(([name, skin]) => {
    show(skin, 'img', pictureSize(skin))
    document.querySelector<HTMLElement>('.p')!.style.left = 'calc(100vw - 300px)'
    const { scrollWidth, clientWidth } = document.scrollingElement!
    return scrollWidth > clientWidth ? name : []
  })

/** The skins of gallery items whose long texts lie over what is around the item. */
export const itemsThatSpill = (): string[] =>
  Object.entries(matrixItems).flatMap(([name, skin]) => {
    show(skin, 'title')
    document.querySelector<HTMLElement>('.p')!.style.inset = 'auto 0 0 auto'
    const { scrollWidth, scrollHeight } = document.scrollingElement!
    for (const text of document.querySelectorAll('.ptitle,.pdescription'))
      text.textContent = `${'long '.repeat(99)}${'x'.repeat(99)}`
    const { scrollWidth: width, scrollHeight: height } = document.scrollingElement!
    return width > scrollWidth || height > scrollHeight ? name : []
  })

const boxes = Object.entries({ ...areaSkins, ...otherAreaSkins, ...stripSkins, ...otherStripSkins }).filter(
  ([, skin]) => JSON.stringify(skin.react).includes('inlineContent'),
)

/** The skins of boxes and strips whose content is outside of them, with absolute layout or in the flow. */
export const boxesThatLoseContent = (): string[] =>
  boxes.flatMap(([name, skin]) => {
    const isRight = (isPlaced: boolean) =>
      holds(skin, 'inlineContent', {}, `data-is-open="true" data-is-absolute-layout="${isPlaced}"`)
    return isRight(true) && isRight(false) ? [] : name
  })

/** The skins of boxes and strips that aren't as high as their content in a grid. */
export const boxesThatCollapse = (): string[] =>
  boxes.flatMap(([name, skin]) => {
    const styles = { '': 'height:auto', inlineContent: 'position:relative;height:400px' }
    const [frame, inner] = show(skin, 'inlineContent', styles, 'data-is-open="true" data-is-absolute-layout="false"')
    return frame.bottom >= inner.bottom && frame.height >= 400 ? [] : name
  })

/** The skins of drop-down lists that are wider than their box when an option is long. */
export const listsThatWiden = (): string[] =>
  Object.entries({ ...comboBoxSkins, ...listSkins }).flatMap(([name, skin]) => {
    show(skin, 'collection')
    const list = document.querySelector('select')!
    list.add(new Option('One that goes on '.repeat(9)))
    return list.offsetWidth > document.querySelector<HTMLElement>('.p')!.offsetWidth ? name : []
  })

/** The skins of fields whose message takes clicks meant for what is below it, though nobody sees it. */
export const hiddenMessagesInTheWay = (): string[] =>
  Object.entries(otherFieldSkins).flatMap(([name, skin]) => {
    const part = ['message', 'errorMessage'].find(part => JSON.stringify(skin.react).includes(`["p","${part}"`))
    if (!part) return []
    const [, { x, y, width, height }] = show(skin, part)
    const isHidden = getComputedStyle(document.querySelector(`.p${part}`)!).opacity === '0'
    return isHidden && document.elementFromPoint(x + width / 2, y + height / 2)?.closest(`.p${part}`) ? name : []
  })

/** The skins of buttons with a link that doesn't get a click on the button's face, beside the label. */
export const buttonsWithDeadFaces = (): string[] =>
  Object.entries({ ...buttonSkins, ...otherButtonSkins }).flatMap(([name, skin]) => {
    if (!JSON.stringify(skin.react).includes('"link"')) return []
    const [{ x, y, width, height }] = show(skin, 'label', {}, 'data-state="shouldUseFlex center" data-disabled="false"')
    const isDead = [0.2, 0.8].some(
      at => !document.elementFromPoint(x + width * at, y + height * 0.6)?.closest('.plink'),
    )
    return isDead ? name : []
  })

/** The skins of pages that make the window scroll sideways, or whose box isn't as wide as the site. */
export const pagesOutOfPlace = (): string[] =>
  Object.entries({ ...pageSkins, ...otherPageSkins }).flatMap(([name, skin]) => {
    if (!name.includes('.page.')) return []
    // A page is as wide as the window, and its component gives the box the site's width.
    const site = 'left:0;top:0;width:100%'
    show(skin, 'bg', { '': site, bg: 'width:300px;margin-left:calc((100% - 300px) / 2)' })
    const { scrollWidth, clientWidth } = document.scrollingElement!
    const painted = [...document.querySelectorAll('.pbg,.pbg *')].map(node => node.getBoundingClientRect().width)
    // Some have a thin border around it.
    return scrollWidth > clientWidth || Math.max(...painted) > 304 ? name : []
  })

/** The skins of small sound players that cut off their button, their title or the line below it. */
export const soundsCutOff = (): string[] =>
  Object.entries(soundSkins).flatMap(([name, skin]) => {
    const showsAll = (width: number, height: number, parts: string): boolean => {
      // Here the line is a text field, which has an edge.
      show(skin, 'play', { progress: 'border:0;padding:0' })
      const root = document.querySelector<HTMLElement>('.p')!
      Object.assign(root.style, { width: `${width}px`, height: `${height}px` })
      const frame = root.getBoundingClientRect()
      document.querySelector('.ptitle')!.textContent = 'Rain'
      return [...document.querySelectorAll(parts)].every(part => {
        const { left, right, top, bottom } = part.getBoundingClientRect()
        return left >= frame.left && right <= frame.right && top >= frame.top && bottom <= frame.bottom
      })
    }
    return showsAll(50, 50, '.pplay') && showsAll(165, 40, '.pplay,.ptitle,.pprogress') ? [] : name
  })
