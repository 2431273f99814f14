// The data for a player's controls. Their properties contain the player's id.
import { mapValues, type Read } from '../../model-runtime'
import type { DataItem } from '../../page/records'
import { callbacks, isMobileView, items } from '../../view-model/input/inputModel'
import type { ComponentProps } from '../../view-model/props/rows'
import { compDesign, compProp } from '../../view-model/structure/component'
import { neighbour } from '../../view-model/structure/neighbours'
import { compTypes } from '../../view-model/structure/structure'
import type { PlaybackState, PlayerState } from '../media/players'

export interface ControlsData {
  playerId: string
  disableAudio: boolean
  hasAudio: boolean
  /** Whether a click on the video pauses it. */
  canPause: boolean
  allowReplay: boolean
  /** Whether the video plays on hover. */
  playerInHoverInteraction: boolean
  /** The address of the small preview video. */
  storyboardUrl?: string
  videoAspectRatio?: number
}
interface Interaction {
  click?: string
  rollIn?: string
  allowReplay?: boolean
}

const states = items('MediaAspect/playbackState')
/** The id of the controls' player. */
const playerId = (id: string, $: Read): string => neighbour(compProp(id, $)['playerId'] ?? '', id, $)
const playerOf = (id: string, $: Read): PlayerState => $(states, playerId(id, $)) ?? {}
/** While the visitor seeks in a playing video, the controls still show it as playing. */
const shownAs: Partial<Record<PlaybackState, PlaybackState>> = { seek_playing: 'playing' }

const controlsData = mapValues(compTypes, (_, id, $): ControlsData => {
  const player = playerId(id, $)
  const { disableAudio = false, playerInteraction } = compProp(player, $)
  const { click, rollIn, allowReplay } = (playerInteraction ?? {}) as Interaction
  const { hasAudio, qualities } = (compDesign(player, $)?.['background']?.mediaRef ?? {}) as Partial<DataItem>
  const storyboard = (qualities as DataItem[] | undefined)?.find(({ quality }) => quality === 'storyboard')
  return {
    playerId: player,
    disableAudio,
    hasAudio: hasAudio !== false,
    canPause: click === 'toggle',
    allowReplay: allowReplay !== false,
    playerInHoverInteraction: rollIn !== 'none' && !$(isMobileView),
    ...(storyboard && {
      storyboardUrl: storyboard['url'],
      videoAspectRatio: storyboard['width'] / storyboard['height'],
    }),
  }
})
/** Whether the visitor or the owner wants it to play, even if it is paused now. */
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
