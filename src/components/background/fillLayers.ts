// What lies behind the content of popups and media containers.
import { createElement, type VNode } from 'preact'
import { defineMixin, keys } from '../../componentsCore'
import { getColor } from '../../helpers/look/colors'
import { pictureProps } from './picture'

const parameter = (name: string, defaultValue: unknown) => ({ name, defaultValue })
/** How a behaviour commands a background video. */
export const fillBehaviors = {
  play: { methodName: 'playMedia', params: [parameter('time', -1)] },
  playPreview: { methodName: 'playPreview' },
  pause: { methodName: 'pauseMedia', params: [parameter('time', -1)] },
  stop: { methodName: 'stopMedia' },
}
export const mediaPlayerBehaviors = {
  togglePlay: { methodName: 'togglePlayMedia' },
  play: { methodName: 'playMedia', params: [parameter('time', -1)] },
  playPreview: { methodName: 'previewMedia' },
  pause: { methodName: 'pauseMedia', params: [parameter('time', -1)] },
  stop: { methodName: 'stopMedia' },
  setVolume: { methodName: 'setMediaVolume', params: ['volume'] },
  mute: { methodName: 'muteMedia' },
  unMute: { methodName: 'unMuteMedia' },
  seek: { methodName: 'seekMedia', params: ['time'] },
  seekStart: { methodName: 'startSeekMedia' },
  seekEnd: { methodName: 'endSeekMedia', params: ['time'] },
  enterFullScreen: { methodName: 'enterFullscreen' },
  exitFullScreen: { methodName: 'exitFullscreen' },
}

const defaultMediaStyle = { position: 'absolute', left: 0, right: 0, top: 0, bottom: 0 }

export const fillLayersMixin = defineMixin({
  propTypes: {
    id: keys.Component.id, compDesign: keys.Component.compDesign, compData: keys.Component.compData,
    colorsMap: keys.Theme.colorsMap,
  },
  /** Colour, picture and overlay. Videos join them with the media players. */
  createFillLayers({ bgStyle, onClick }: { bgStyle?: object | false; onClick?: (() => void) | undefined } = {}): VNode {
    const { id, compDesign, compData, colorsMap = [] } = this.props
    const background = compDesign?.background ?? compData?.background ?? {}
    const colorOf = (color: string | undefined, opacity?: number) => (color ? getColor(colorsMap, color, opacity) : undefined)
    const style = {
      ...defaultMediaStyle, ...bgStyle, pointerEvents: 'auto',
      backgroundColor: colorOf(background.color, background.colorOpacity),
    }
    const overlay = colorOf(background.colorOverlay, background.colorOverlayOpacity)
    const { parentConst: tag, ...picture }: Record<string, any> = pictureProps(background.mediaRef, background) ?? {}
    return createElement(
      'div',
      { id: `${id}backdrop`, key: 'backdrop', style, onClick } as object,
      tag && createElement(tag, picture),
      overlay && createElement('div', { style: { ...defaultMediaStyle, backgroundColor: overlay } } as object),
    )
  },
})
