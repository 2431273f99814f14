// Places the items of galleries, and gives their pictures the room that frames and texts leave.
import { createElement, type VNode } from 'preact'
import { type SkinProperties, skinsMap } from '../../src/componentsCore'
import { renderParam } from '../../src/componentsCore/skin-utils/compile'
import type { SkinDefinition, SkinNode } from '../../src/componentsCore/skin-utils/format'
import { getDisplayerDifferences, heightOfTexts, themeFont } from '../../src/features/galleries/differences'
import { picture } from './contents'

export interface Box {
  width: number
  height: number
}

/**
 * Takes the leading number and drops its sign: "-8px" gives 8. Where there is none, as in
 * undefined or "auto", the result is 0, so a missing export takes no room.
 */
const wholeNumber = (value: unknown): number => Math.abs(Number.parseInt(String(value), 10)) || 0
const noTheme = { color: [], font: [] }
/**
 * Without chosen values and without a theme, only what the skin itself defines can count.
 */
const paramOf = (skin: SkinDefinition, name: string): number => wholeNumber(renderParam(name, skin, {}, noTheme)?.value)

const GAP = 10
const threeInRow = (width: number, height: number) => {
  // Three items have two gaps between them: a width of 520 gives (520 - 20) / 3, rounded to 167,
  // and the items start at 0, 177 and 354.
  const itemWidth = Math.round((width - 2 * GAP) / 3)
  return [0, 1, 2].map(at => ({ left: at * (itemWidth + GAP), top: 0, width: itemWidth, height }))
}

/** Items as an application puts them into a grid. The grid's skin has rules for their classes. */
export const applicationItems = (styleId: string, { width, height }: Box): VNode<any>[] =>
  threeInRow(width, height).map((box, at) => {
    // The 60 pixels taken off leave room for the text below the picture.
    const frame = { class: `${styleId}_pic`, style: { position: 'relative', height: height - 60 } }
    const item = { class: `${styleId}_galleryDisplayer`, style: { position: 'absolute', ...box } }
    return createElement('div', item, createElement('div', frame, picture(at)), 'Stoneware jug')
  })

/**
 * In a node, index 1 is the part's name and the children start at index 4. Strings are plain text
 * and have no name.
 */
const partsIn = (nodes: readonly (SkinNode | string)[]): string[] =>
  nodes.flatMap(node => (typeof node === 'string' ? [] : [node[1] ?? '', ...partsIn(node.slice(4) as SkinNode[])]))

/** The skin of a gallery's items, the part that contains them, and their places. */
export function itemsIn({ react, exports }: SkinDefinition, { width, height }: Box) {
  const parts = partsIn(react)
  // An export that is also a part in the skin's own tree is drawn there already, so only one
  // outside the tree can be the repeated item.
  const name = ['imageItem', 'img'].find(name => name in exports && !parts.includes(name)) ?? ''
  const holder = ['images', 'itemsContainer'].find(name => parts.includes(name))
  const item = exports[name]
  // Callers must expect undefined: a gallery may have no item with a skin, or no part to hold it.
  if (typeof item !== 'object' || !holder) return undefined
  const taken = wholeNumber(exports['widthDiff']) + wholeNumber(exports['itemContainerTotalOffset'])
  const places = threeInRow(width - taken, height - wholeNumber(exports['heightDiff']))
  // The item's skin must be registered by now, which main.ts does before it renders.
  return { name, skin: skinsMap.get(item.skin)!, holder, places }
}

/** The props that an item's component gives to its parts. */
export function itemParts(
  skin: SkinDefinition,
  { width, height }: Box,
  fonts: readonly string[] = [],
  at = 0,
): SkinProperties {
  const { params, exports } = skin
  const frame = (side: string): number => {
    const name = `imageWrapper${side}`
    // A side of the frame may be a parameter or a plain export, and the parameter goes first.
    return name in params ? paramOf(skin, name) : wholeNumber(exports[name])
  }
  const [imgHeightDiff, topPadding, font] = ['imgHeightDiff', 'topPadding', 'fnt'].map(name =>
    renderParam(name, skin, {}, noTheme),
  )
  const textHeight = heightOfTexts(skin, 2, themeFont(font, fonts))
  const { widthDiff, heightDiff } = getDisplayerDifferences(skin, { imgHeightDiff, topPadding }, false, textHeight)
  const wrapper = { width: width - widthDiff, height: height - heightDiff }
  // The picture gets what the frame leaves: a wrapper 200 wide with 5 on each side gives 190.
  const inner = {
    width: wrapper.width - frame('Left') - frame('Right'),
    height: wrapper.height - frame('Top') - frame('Bottom'),
  }
  return {
    '': skin.react.length ? {} : { children: picture(at) },
    imageWrapper: { style: wrapper },
    image: { style: { position: 'relative', overflow: 'hidden', ...inner }, addChildren: picture(at) },
    link: { style: { position: 'absolute', top: 0, left: 0, width: '100%', height: '100%' } },
  }
}
