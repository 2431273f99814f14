// The layers behind a component's content, from the bottom up: a colour, a picture, and an overlay. Their ids begin with
// the component's, so movements find them.
import { mapValues } from 'es-toolkit'
import { createElement, type VNode } from 'preact'
import { getColor, getHexColor, isThemeColor } from '../../helpers/look/colors'
import { isFilterExists } from '../../helpers/markup/svgFilters'
import { filterOf, getCssStyleForFilterUse, getFilterComponent, reference } from '../media/filters'
import { covers, pictureProps, type Background, type LayerTransform } from './picture'

export interface Backdrop {
  /** Of the component. */
  id: string
  background: Background
  colors: readonly string[]
  style?: object | false | undefined
  /** What the picture leaves free above and below, on phones. */
  padding?: { top?: number; bottom?: number } | undefined
  onClick?: (() => void) | undefined
  /** Lies over the picture that stands in for it. */
  video?: VNode | null | undefined
}

const div = (props: object, ...children: (VNode | null | undefined)[]): VNode => createElement('div', props, ...children) as VNode

export function createBackdrop({ id: ownerId, background, colors, style, padding, onClick, video }: Backdrop): VNode {
  const id = `${ownerId}backdrop`
  const layers = [mediaLayer(id, background, colors, video), overlayLayer(id, background, colors)]
  return div(
    { id, key: 'backdrop', onClick, style: { ...covers, left: 0, overflow: 'hidden', pointerEvents: 'auto', ...style } },
    colorLayer(id, background, colors),
    ...(padding?.top || padding?.bottom ? [div(paddedProps(id, padding), ...layers)] : layers),
  )
}

const paddedProps = (id: string, { top = 0, bottom = 0 }: NonNullable<Backdrop['padding']>): object => ({
  id: `${id}mediaPadding`, key: 'padding', style: { ...covers, top, bottom, height: `calc(100% - ${top + bottom}px)`, overflow: 'hidden' },
})

/** Any number is the opacity. All else makes up the transform. */
function transformed(layer: LayerTransform | null | undefined): object {
  const { opacity, ...functions } = layer ?? {}
  const transform = Object.entries(functions).map(([name, amount]) => `${name}(${amount})`).join(' ')
  return { ...(typeof opacity === 'number' && { opacity }), ...(transform && { transform }) }
}

const isVideo = (type = ''): boolean => type === 'QuvVideo' || type === 'Video'

function colorLayer(id: string, { color, colorOpacity, mediaRef, underlay }: Background, colors: readonly string[]): VNode | undefined {
  if (!color || isVideo(mediaRef?.type)) return undefined
  const backgroundColor = getColor(colors, color, colorOpacity)
  return div({ id: `${id}bgcolor`, key: 'color', style: { ...covers, backgroundColor, ...transformed(underlay) } })
}

function mediaLayer(id: string, background: Background, colors: readonly string[], video?: VNode | null): VNode | undefined {
  const picture = pictureProps(background.mediaRef, background)
  if (!picture && !video) return undefined
  const imageId = `${id}mediaimage`
  const filter = filterIn(imageId, background, colors)
  return div(
    { id: `${id}media`, key: 'media', style: { ...covers, ...transformed(background.media), ...filter?.style } },
    picture && layerOf(picture, { id: imageId }, filter?.definition), video,
  )
}
const layerOf = ({ parentConst, ...props }: { parentConst: string }, more: object, ...children: (VNode | undefined)[]): VNode =>
  createElement(parentConst, { ...props, ...more } as object, ...children) as VNode

/** A filter may name colours of the theme. */
function filterIn(id: string, { filterEffect }: Background, colors: readonly string[]) {
  const { name, params } = filterOf(filterEffect)
  if (!isFilterExists(name)) return undefined
  const resolved = mapValues(params, amount => (
    typeof amount === 'string' && isThemeColor(amount) ? getHexColor(colors, amount) : amount
  )) as typeof params
  const filterId = reference(`${id}_${name}`)
  return { definition: getFilterComponent(filterId, name, resolved), style: getCssStyleForFilterUse(filterId) }
}

function overlayLayer(id: string, background: Background, colors: readonly string[]): VNode | undefined {
  const { colorOverlay, colorOverlayOpacity, imageOverlay, mediaRef, showOverlayForMediaType = 'QuvVideo', overlay } = background
  const { blendMode: mixBlendMode, opacity } = background.overlayBlending ?? {}
  const isShown = mediaRef && ['all', mediaRef.type].includes(showOverlayForMediaType)
  if (!isShown || !(colorOverlay || imageOverlay)) return undefined
  const pattern = imageOverlay && pictureProps({ ...imageOverlay, type: 'Image' }, { fittingType: 'tile', alignType: 'top_left' })
  const { parentConst = '', style, ...props } = pattern ?? {}
  return div(
    {
      id: `${id}overlay`, key: 'overlay',
      style: {
        ...covers, ...(colorOverlay && { backgroundColor: getColor(colors, colorOverlay, colorOverlayOpacity) }),
        ...(mixBlendMode && { mixBlendMode }), ...transformed(overlay),
      },
    },
    pattern && createElement(
      parentConst, { ...props, id: `${id}overlayoverlay`, style: { ...style, ...(mixBlendMode && { opacity }) } } as object,
    ) as VNode,
  )
}
