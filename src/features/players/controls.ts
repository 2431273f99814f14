// What the controls of a player know of it. Their properties name it.
import { mapValues, type Read } from '../../model-runtime'
import type { DataItem } from '../../page/records'
import { callbacks, isMobileView, items } from '../../view-model/input/inputModel'
import type { ComponentProps } from '../../view-model/props/rows'
import { compDesign, compProp } from '../../view-model/structure/component'
import { templateIdOf } from '../../view-model/structure/repeaters'
import { compTypes, structure } from '../../view-model/structure/structure'
import type { PlaybackState, PlayerState } from '../media/players'

export interface ControlsData {
  playerId: string
  disableAudio: boolean
  hasAudio: boolean
  /** By a click on the video. */
  canPause: boolean
  allowReplay: boolean
  /** The video plays while the pointer is over it. */
  playerInHoverInteraction: boolean
  /** A small copy of the video, to look for a place in. */
  storyboardUrl?: string
  videoAspectRatio?: number
}
interface Interaction {
  click?: string
  rollIn?: string
  allowReplay?: boolean
}

const states = items('MediaAspect/playbackState')
/** In a repeater each copy of the controls has a copy of the player. */
function playerId(id: string, $: Read): string {
  const named: string = compProp(id, $)['playerId'] ?? ''
  const copy = named + id.slice(templateIdOf(id).length)
  return $(structure, copy) ? copy : named
}
const playerOf = (id: string, $: Read): PlayerState => $(states, playerId(id, $)) ?? {}
/** Nobody sees that a playing video stands still while the visitor looks for a place in it. */
const shownAs: Partial<Record<PlaybackState, PlaybackState>> = { seek_playing: 'playing' }

const controlsData = mapValues(compTypes, (_, id, $): ControlsData => {
  const player = playerId(id, $)
  const { disableAudio = false, playerInteraction } = compProp(player, $)
  const { click, rollIn, allowReplay } = (playerInteraction ?? {}) as Interaction
  const { hasAudio, qualities } = (compDesign(player, $)?.['background']?.mediaRef ?? {}) as Partial<DataItem>
  const storyboard = (qualities as DataItem[] | undefined)?.find(({ quality }) => quality === 'storyboard')
  return {
    playerId: player, disableAudio, hasAudio: hasAudio !== false, canPause: click === 'toggle',
    allowReplay: allowReplay !== false,
    playerInHoverInteraction: rollIn !== 'none' && !$(isMobileView),
    ...(storyboard && {
      storyboardUrl: storyboard['url'],
      videoAspectRatio: storyboard['width'] / storyboard['height'],
    }),
  }
})
/** Whether the visitor or the owner wants it to play, also while it can't. */
const isMeantToPlay = callbacks((site, id): boolean => playerOf(id, site.$read).previousPlaybackState === 'playing')

export const controlProps = {
  'Media.fullscreen': (id, $) => playerOf(id, $).fullscreen,
  'Media.volume': (id, $) => playerOf(id, $).volume,
  'Media.muted': (id, $) => playerOf(id, $).muted,
  'Media.playbackState': (id, $) => {
    const { playbackState = '' } = playerOf(id, $)
    return shownAs[playbackState] ?? playbackState
  },
  'Media.getIsPlaybackPlayIntent': isMeantToPlay,
  'Media.controlsData': controlsData,
} satisfies ComponentProps
