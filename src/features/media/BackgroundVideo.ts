// The video behind a component's content. It plays while the visitor can see it, and rests when he can't.
import { createElement, type VNode } from 'preact'
import { componentClass, defineComponent } from '../../componentsCore'
import type { Sight } from '../viewport'
import { stateAfter, type MediaEvent } from './playback'
import type { MediaAspect } from './players'
import { VideoSurface, type MediaAPI, type VideoProps } from './VideoSurface'

/** What site code and the page's owner may have it do. */
export type Listen = (listener: ((behaviors: Readonly<Record<string, { name?: string }>>) => void) | undefined) => void

export interface BackgroundVideoProps extends Omit<VideoProps, 'tell' | 'setMediaAPI'> {
  aspect: MediaAspect
  listen: Listen
  /** Not in the editor, and not where the visitor wants nothing to move or to load by itself. */
  mayStart: boolean
}

const Surface = componentClass(VideoSurface)

export const BackgroundVideo = defineComponent({
  displayName: 'BackgroundVideo',
  given: {} as BackgroundVideoProps,
  members: {} as { isInView?: boolean; isPageHidden?: boolean; command?: MediaAPI | null },

  componentDidMount() {
    const { aspect, listen, media } = this.props
    aspect.initFeatureDetections()
    aspect.registerPlayer({
      playerType: 'mediaContainer', mediaData: media,
      services: { viewport: { callback: this.onViewportChange }, visibility: { callback: this.onVisibilityChange } },
    })
    listen(behaviors => Object.values(behaviors).forEach(({ name }) => this.behave(name)))
  },
  componentDidUpdate(before) {
    const { media, mayStart } = this.props
    const [did, does] = [before, this.props].map(props => props.mayStart && Boolean(props.media.autoplay))
    if (did === does) return
    if (does) this.autoplay()
    else if (!mayStart || !media.autoplay) this.command?.('pause')
  },
  componentWillUnmount() {
    this.props.listen(undefined)
    this.props.aspect.unregisterPlayer()
  },

  onViewportChange({ visible }: Sight) {
    this.isInView = visible
    this.followSight()
  },
  onVisibilityChange({ hidden }: { hidden: boolean }) {
    this.isPageHidden = hidden
    this.followSight()
  },
  followSight(): void {
    if (!this.isInView || this.isPageHidden) return this.command?.('pause')
    const { previousPlaybackState, playbackState = 'loading' } = this.props.aspect.getData()
    if (previousPlaybackState === 'playing') this.command?.('play')
    else if (playbackState === 'loading' || playbackState === 'ready') this.autoplay()
  },
  autoplay(): void {
    if (this.isInView && this.props.mayStart && this.props.media.autoplay) this.play()
  },
  play(): void {
    this.props.aspect.updatePlayerState({ previousPlaybackState: 'playing' })
    this.command?.('play')
  },
  behave(name: string | undefined): void {
    if (name === 'play') this.play()
    else if (name === 'playPreview') this.command?.('play')
    else if (name === 'pause' || name === 'stop') this.command?.(name)
  },

  tell(event: MediaEvent) {
    this.props.aspect.updatePlayerState(stateAfter(event))
  },
  setMediaAPI(command: MediaAPI | null) {
    this.command = command
  },

  render(): VNode {
    const { aspect, listen, mayStart, ...video } = this.props
    return createElement(Surface, { ...video, tell: this.tell, setMediaAPI: this.setMediaAPI }) as VNode
  },
})
