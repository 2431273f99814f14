// The layers behind a component's content, from the bottom up: a colour, a picture or video, and an overlay. Their ids
// begin with the component's id, so that animations find them.
import { mapValues } from 'es-toolkit'
import { createElement, type VNode } from 'preact'
import { getColor, getHexColor, isThemeColor } from '../../helpers/look/colors'
import type { FilterParams } from '../../helpers/markup/svgFilters'
import { isShownByImage } from '../../helpers/pictures'
import { filterOf, getCssStyleForFilterUse, getFilterComponent, getValidFilterName, reference } from '../media/filters'
import { layoutProps } from '../media/Image'
import { getImageComponents } from '../media/imageElements'
import { type Background, covers, type LayerTransform, pictureIn, pictureProps } from './picture'

interface Backdrop {
  /** The component's id. */
  id: string
  background: Background
  colors: readonly string[]
  style?: object | false | undefined
  corners?: string | undefined
  /** The space above and below the picture, on phones. */
  padding?: { top?: number; bottom?: number } | undefined
  onClick?: ((event: MouseEvent) => void) | undefined
  /** A video, which covers the picture as soon as it plays. */
  video?: VNode | null | undefined
  /** Set if the picture stays in place in the window while the component scrolls. */
  windowEffect?: string | undefined
  /** The id of the component's page. */
  rootId?: string | null | undefined
}

const div = (props: object, ...children: (VNode | null | undefined)[]): VNode =>
  createElement('div', props, ...children) as VNode

export function createBackdrop(backdrop: Backdrop): VNode {
  const { id: ownerId, background, colors, style, corners, padding, onClick, windowEffect } = backdrop
  const id = `${ownerId}backdrop`
  const layers = [mediaLayer(id, backdrop), overlayLayer(id, background, colors)]
  // `overflow` doesn't cut a picture that is fixed in the window, but `clipPath` does.
  const look = {
    overflow: 'hidden',
    pointerEvents: 'auto',
    ...(windowEffect && { clipPath: corners ? `inset(0 round ${corners})` : 'inset(0)', pointerEvents: 'none' }),
  }
  return div(
    { id, key: 'backdrop', onClick, style: { ...covers, left: 0, ...look, ...style } },
    colorLayer(id, background, colors),
    ...(padding?.top || padding?.bottom ? [div(paddedProps(id, padding), ...layers)] : layers),
  )
}

const paddedProps = (id: string, { top = 0, bottom = 0 }: NonNullable<Backdrop['padding']>): object => ({
  id: `${id}mediaPadding`,
  key: 'padding',
  style: { ...covers, top, bottom, height: `calc(100% - ${top + bottom}px)`, overflow: 'hidden' },
})

/** The style for the opacity and the transform functions of a layer. */
function transformed(layer: LayerTransform | null | undefined): object {
  const { opacity, ...functions } = layer ?? {}
  const transform = Object.entries(functions)
    .map(([name, amount]) => `${name}(${amount})`)
    .join(' ')
  return { ...(typeof opacity === 'number' && { opacity }), ...(transform && { transform }) }
}

const isVideo = (type = ''): boolean => type === 'QuvVideo' || type === 'Video'

function colorLayer(
  id: string,
  { color, colorOpacity, mediaRef, underlay }: Background,
  colors: readonly string[],
): VNode | undefined {
  if (!color || isVideo(mediaRef?.type)) return undefined
  const backgroundColor = getColor(colors, color, colorOpacity)
  return div({ id: `${id}bgcolor`, key: 'color', style: { ...covers, backgroundColor, ...transformed(underlay) } })
}

function mediaLayer(id: string, backdrop: Backdrop): VNode | undefined {
  const { id: ownerId, background, colors, video, windowEffect, rootId } = backdrop
  const imageId = `${id}mediaimage`
  const picture = pictureLayer(imageId, backdrop)
  if (!picture && !video) return undefined
  const filter = filterIn(imageId, background, colors)
  const props = { id: `${id}media`, key: 'media' }
  const style = { ...covers, ...transformed(background.media), ...filter?.style }
  const content = [picture, filter?.definition, video]
  if (!windowEffect) return div({ ...props, style }, ...content)
  const place = {
    'data-container-id': ownerId,
    'data-page-id': rootId,
    'data-effect': windowEffect,
    style: { ...style, position: 'fixed', left: 0 },
  }
  return createElement('quv-bg-media', { ...props, ...place } as object, ...content) as VNode
}

/** The same elements as those of a photo. Only tiles need a CSS background, which isn't printed. */
function pictureLayer(id: string, { id: containerId, background, windowEffect }: Backdrop): VNode | undefined {
  const { mediaRef, fittingType: displayMode, alignType } = background
  const imageData = pictureIn(mediaRef)
  if (!imageData) return undefined
  if (!isShownByImage(displayMode)) return layerOf(pictureProps(mediaRef, background)!, { id })
  const image = { id, imageData, containerId, displayMode, alignType }
  const { tagName, ...attributes } = layoutProps(image)
  const look = {
    ...attributes,
    id,
    'data-has-bg-scroll-effect': Boolean(windowEffect),
    // Who selects text beside the content would drag the picture away.
    style: { ...covers, display: 'block', opacity: imageData.opacity, pointerEvents: 'none' },
  }
  return createElement(tagName as string, look as object, ...getImageComponents(image)) as VNode
}
const layerOf = ({ parentConst, ...props }: { parentConst: string }, more: object): VNode =>
  createElement(parentConst, { ...props, ...more } as object) as VNode

/** The filter of the picture. Its parameters may be colours of the theme. */
function filterIn(id: string, { filterEffect }: Background, colors: readonly string[]) {
  const name = getValidFilterName(filterEffect)
  if (!name) return undefined
  const resolved = mapValues(filterOf(filterEffect).params, amount =>
    typeof amount === 'string' && isThemeColor(amount) ? getHexColor(colors, amount) : amount,
  ) as FilterParams
  const filterId = reference(`${id}_${name}`)
  return { definition: getFilterComponent(filterId, name, resolved), style: getCssStyleForFilterUse(filterId) }
}

function overlayLayer(id: string, background: Background, colors: readonly string[]): VNode | undefined {
  const {
    colorOverlay,
    colorOverlayOpacity,
    imageOverlay,
    mediaRef,
    showOverlayForMediaType = 'QuvVideo',
    overlay,
  } = background
  const { blendMode: mixBlendMode, opacity } = background.overlayBlending ?? {}
  const isShown = mediaRef && ['all', mediaRef.type].includes(showOverlayForMediaType)
  if (!isShown || !(colorOverlay || imageOverlay)) return undefined
  const pattern =
    imageOverlay && pictureProps({ ...imageOverlay, type: 'Image' }, { fittingType: 'tile', alignType: 'top_left' })
  return div(
    {
      id: `${id}overlay`,
      key: 'overlay',
      style: {
        ...covers,
        ...(colorOverlay && { backgroundColor: getColor(colors, colorOverlay, colorOverlayOpacity) }),
        ...(mixBlendMode && { mixBlendMode }),
        ...transformed(overlay),
      },
    },
    pattern &&
      layerOf(pattern, { id: `${id}overlayoverlay`, style: { ...pattern.style, ...(mixBlendMode && { opacity }) } }),
  )
}
