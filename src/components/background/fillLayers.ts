// What lies behind the content of popups, boxes, strips and their columns.
import type { VNode } from 'preact'
import { defineMixin, keys } from '../../componentsCore'
import { createBackdrop } from './layers'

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

export const fillLayersMixin = defineMixin({
  propTypes: {
    id: keys.Component.id, compDesign: keys.Component.compDesign, compData: keys.Component.compData,
    compProp: keys.Component.compProp, colorsMap: keys.Theme.colorsMap, isMobileView: keys.isMobileView,
  },
  /** Videos show their poster until the media players are there. */
  createFillLayers({ bgStyle, onClick }: { bgStyle?: object | false; onClick?: (() => void) | undefined } = {}): VNode {
    const { id, compDesign, compData, compProp, colorsMap, isMobileView } = this.props
    return createBackdrop({
      id, onClick, style: bgStyle, colors: colorsMap ?? [],
      background: compDesign?.background ?? compData?.background ?? {},
      padding: isMobileView ? compProp?.mediaBackgroundPadding : undefined,
    })
  },
})
