// What components of packages with a background or a player mix in. The viewer plays their videos itself: it follows
// the visitor, and hears what they want of them.
import { fillLayersMixin } from '../components/background/fillLayers'
import { defineMixin } from '../componentsCore'
import { Backdrop } from './Backdrop'
import { mediaConsts } from './mediaUtilities'
import { viewer } from './viewer'

/** Tells the video of a component what to do. Without a video, nobody hears it. */
function command(id: string, name: string, params: Readonly<Record<string, unknown>> = {}): void {
  const { behaviorsToExecute = {}, behaviorsToExecuteListeners: listeners } = viewer()?.$model.BehaviorsAspect ?? {}
  // What site code wants, the video hears from the viewer. A player that is told twice to change its state keeps it.
  const isHeard = Object.values(behaviorsToExecute).some(one => one?.targetId === id && one.name === name)
  if (!isHeard) listeners?.[id]?.({ [name]: { name, params } as never })
}

const fill = defineMixin({
  mixins: [fillLayersMixin],
  mediaCommandsLogic(name: string, ...params: unknown[]) {
    command(this.props.id, name, { ...params })
  },
  playPreview() {
    command(this.props.id, 'playPreview')
  },
  playMedia(time?: number) {
    command(this.props.id, 'play', { time })
  },
  pauseMedia(time?: number) {
    command(this.props.id, 'pause', { time })
  },
  stopMedia() {
    command(this.props.id, 'stop')
  },
})

const time = { name: 'time', defaultValue: -1 }
const method = (methodName: string, ...params: unknown[]) => ({ methodName, ...(params.length && { params }) })
const playing = { play: method('playMedia', time), pause: method('pauseMedia', time), stop: method('stopMedia') }
const controls = {
  ...playing,
  togglePlay: method('togglePlayMedia'),
  playPreview: method('previewMedia'),
  setVolume: method('setMediaVolume', 'volume'),
  mute: method('muteMedia'),
  unMute: method('unMuteMedia'),
  seek: method('seekMedia', 'time'),
  seekStart: method('startSeekMedia'),
  seekEnd: method('endSeekMedia', 'time'),
  enterFullScreen: method('enterFullscreen'),
  exitFullScreen: method('exitFullscreen'),
}
/** A player's methods, each of which tells its video the behavior that leads to it. */
const commands = Object.fromEntries(
  Object.entries(controls).map(([name, { methodName, params = [] }]) => [
    methodName,
    function (this: { props: { id: string } }, ...given: unknown[]): void {
      const names = params.map(param => (typeof param === 'string' ? param : (param as typeof time).name))
      command(this.props.id, name, Object.fromEntries(names.map((param, at) => [param, given[at]])))
    },
  ]),
)

export const mediaCommon = {
  backdrop: Backdrop,
  defaultMediaStyle: mediaConsts.defaultMediaStyle,
  popupMediaStyle: mediaConsts.popupMediaStyle,
  mediaLogicMixins: { fill, mediaPlayer: { mixins: [fill], ...commands } },
  mediaBehaviors: { fill: { ...playing, playPreview: method('playPreview') }, mediaPlayer: controls },
}
