// Frames around a picture, sized as the photo component does it.
import { createSkinCss, renderParam } from '../componentsCore/skin-utils/compile'
import type { SkinNode } from '../componentsCore/skin-utils/format'
import { imageSkins } from './media'
import { photoSkins } from './photos'

const photo = { width: 300, height: 260 }
const theme = { color: Array.from({ length: 50 }, () => '#336699'), font: [] }
/**
 * Text such as 12px gives 12, and a missing value gives 0, so a side without padding takes no
 * room.
 */
const number = (value: unknown): number => Number.parseInt(String(value), 10) || 0

/** The photos whose picture stands out of its frame. */
export function leftTheirFrames(): string[] {
  return Object.entries(photoSkins).flatMap(([name, skin]) => {
    // A skin may give its room as a parameter, as an export or as both, so the two are added.
    // Exports of 10px on three sides and 20px at the bottom, without parameters, leave a picture
    // of 280 by 230.
    const padding = (side: string): number =>
      number(renderParam(`contentPadding${side}`, skin, {}, theme)?.value) + number(skin.exports[`contentPadding${side}`])
    const width = photo.width - padding('Left') - padding('Right')
    const height = photo.height - padding('Top') - padding('Bottom')
    const draw = ([tag, part, suffixes, , ...inner]: SkinNode): string => {
      // Only the link and the picture get this size. It is an inline style, so a skin's rule needs
      // !important to win over it.
      const style = part === 'link' || part === 'img' ? `width:${width}px;height:${height}px` : ''
      return `<${tag} class="p${part} ${suffixes.map(suffix => `p${suffix}`).join(' ')}" style="${style}">${inner.map(node => draw(node as SkinNode)).join('')}</${tag}>`
    }
    // Nobody serves the pictures of the frames here.
    const css = createSkinCss({ skin, params: {}, theme, prefix: 'p' }, child => imageSkins[child]).replace(/url\([^)]*\)/g, 'none')
    document.body.innerHTML = `<style>${css}</style><div class="p" style="position:absolute;left:50px;top:50px;width:300px;height:260px">${skin.react.map(draw).join('')}</div>`
    const frame = document.querySelector('.p')!.getBoundingClientRect()
    const picture = document.querySelector('.pimg')!.getBoundingClientRect()
    // Edges may touch: a picture exactly as large as its frame counts as inside.
    const isInside = picture.left >= frame.left && picture.top >= frame.top && picture.right <= frame.right && picture.bottom <= frame.bottom
    return isInside ? [] : name
  })
}
