// Only one film or sound is heard at a time: who starts another one, or turns its sound on, ends the one before.
import { value } from '../../model-runtime'
import { effect, input, kept, type ViewerSite } from '../../view-model/input/inputModel'
import { handleBehavior } from '../../view-model/structure/behaviors'
import { type PlayerState, playerStates } from './players'

const sound = input('AudioAspect/currentPlayingComp')
/** A film that only rests while it is out of sight counts, too. It would go on by itself. */
const isHeard = ({ previousPlaybackState, muted }: PlayerState): boolean =>
  previousPlaybackState === 'playing' && muted === false
/** Those behind other content start by themselves, so they end nothing. */
const isBehind = ({ playerType }: PlayerState): boolean => playerType === 'mediaContainer'

const heard = value($ => {
  const films = Object.entries($(playerStates) ?? {}).filter(([, state]) => isHeard(state))
  const idsOf = (behind: boolean): string[] => films.filter(([, state]) => isBehind(state) === behind).map(([id]) => id)
  return { chosen: [...idsOf(false), ...[$(sound) || []].flat()], behind: idsOf(true) }
})

const heardBefore = kept((): { ids: readonly string[] } => ({ ids: [] }))
export const oneAtATime = effect(endOthers, $ => [$(heard)])
function endOthers(
  this: ViewerSite,
  { chosen, behind }: { chosen: readonly string[]; behind: readonly string[] },
): void {
  const before = this.$read(heardBefore)
  const latest = chosen.find(id => !before.ids.includes(id))
  before.ids = chosen
  if (latest)
    for (const id of chosen) {
      if (id === latest) continue
      if (id === this.$read(sound)) this.updatePlayingComp('')
      else this.$read(handleBehavior)({ type: 'comp', targetId: id, name: 'pause' })
    }
  // Nobody could start these again, so they go on in silence, also where they begin while a sound plays.
  if (chosen.length) for (const targetId of behind) this.$read(handleBehavior)({ type: 'comp', targetId, name: 'mute' })
}
