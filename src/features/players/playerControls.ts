// What all controls share: the props of their player, and the functions that command it.
import { defineMixin, keys, skinBasedComp } from '../../componentsCore'
import { atFirstClick } from '../../componentsCore/lateClicks'
import { controlIcon, type IconName } from './controlIcon'

type Command =
  | 'togglePlay'
  | 'seek'
  | 'seekStart'
  | 'seekEnd'
  | 'setVolume'
  | 'mute'
  | 'unMute'
  | 'enterFullScreen'
  | 'exitFullScreen'

export const playerControls = defineMixin({
  mixins: [skinBasedComp],
  propTypes: {
    icons: keys.VectorImage.svgPropsMapForMediaControls,
    playbackState: keys.Media.playbackState,
    isMeantToPlay: keys.Media.getIsPlaybackPlayIntent,
    controlsData: keys.Media.controlsData,
    handleBehavior: keys.Behaviors.handleBehavior,
    getTranslatedAriaLabel: keys.Accessibility.getTranslatedAriaLabel,
    isResponsive: keys.RendererModel.isResponsive,
  },
  members: {} as { sizes?: ResizeObserver; fitSize?(root: HTMLElement): void },

  /** On responsive sites no layout runs, and the style sheet decides the sizes. */
  componentDidMount() {
    const root: HTMLElement | undefined = this.refs['']
    if (!this.props.isResponsive || !root) return
    this.sizes = new ResizeObserver(() => this.fitSize?.(root))
    for (const element of [root, document.getElementById(this.playerId())]) if (element) this.sizes.observe(element)
  },
  componentWillUnmount() {
    this.sizes?.disconnect()
  },
  playerId(): string {
    return this.props.controlsData.playerId
  },
  tellPlayer(name: Command, params: object = {}) {
    this.props.handleBehavior({ type: 'comp', name, targetId: this.playerId(), params })
  },
  /** A video that is loading in order to play counts as playing. */
  isPlaying(): boolean {
    const { playbackState, isMeantToPlay } = this.props
    return playbackState === 'playing' || (playbackState === 'loading' && isMeantToPlay())
  },
  say(word: string): string {
    return this.props.getTranslatedAriaLabel('AriaLabels', `MediaControls_AriaLabel_${word.replaceAll(' ', '')}`, word)
  },
  button(icon: IconName, label: string, act: (event: MouseEvent) => void): object {
    const { id, icons } = this.props
    return { onClick: atFirstClick(act), 'aria-label': this.say(label), children: controlIcon(id, icon, icons) }
  },
  playButton(): object {
    if (this.isPlaying()) return this.button('pause', 'Pause', this.togglePlay)
    const hasEnded = this.props.playbackState === 'play_ended'
    const button = hasEnded
      ? this.button('replay', 'Play again', this.togglePlay)
      : this.button('play', 'Play', this.togglePlay)
    return { ...button, disabled: hasEnded && !this.props.controlsData.allowReplay }
  },
  togglePlay() {
    this.tellPlayer('togglePlay')
  },
})
