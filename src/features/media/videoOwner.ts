// What whoever shows a video has in common: it is a player that hears when the visitor sees it, and that obeys site
// code.
import { createElement, type VNode } from 'preact'
import { componentClass, defineMixin } from '../../componentsCore'
import type { Sight } from '../viewport'
import type { MediaEvent } from './playback'
import type { MediaAspect } from './players'
import { VideoSurface, type MediaAPI, type VideoProps } from './VideoSurface'

interface Behavior {
  name?: string
  params?: Readonly<Record<string, unknown>>
}
/** What site code, controls and the page's owner want the component to do. */
export type Listen = (listener: ((behaviors: Readonly<Record<string, Behavior>>) => void) | undefined) => void

export interface OwnerProps extends Omit<VideoProps, 'tell' | 'setMediaAPI' | 'contexts'> {
  /** The component that it belongs to. */
  ownerId: string
  aspect: MediaAspect
  listen: Listen
  /** Not in the editor, and not where the visitor wants nothing to move or to load by itself. */
  mayStart: boolean
}
interface Owner {
  playerType: string
  /** When he comes to see it, and when he can't any more. */
  followSight(isSeen: boolean): void
  behave(name: string, params: Readonly<Record<string, any>>): void
  tell(event: MediaEvent): void
  /** Commands the video, once it is there. */
  command?: MediaAPI | null
  sight?: { isInView?: boolean; isPageHidden?: boolean }
}

const Surface = componentClass(VideoSurface)

export const videoOwner = defineMixin({
  given: {} as OwnerProps,
  members: {} as Owner,

  componentDidMount() {
    const { aspect, listen, media } = this.props
    aspect.initFeatureDetections()
    aspect.registerPlayer({
      playerType: this.playerType, mediaData: media,
      services: { viewport: { callback: this.onViewportChange }, visibility: { callback: this.onVisibilityChange } },
    })
    listen(behaviors => Object.values(behaviors).forEach(({ name = '', params = {} }) => this.behave(name, params)))
  },
  componentWillUnmount() {
    this.props.listen(undefined)
    this.props.aspect.unregisterPlayer()
  },

  isSeen(): boolean {
    return Boolean(this.sight?.isInView && !this.sight.isPageHidden)
  },
  onViewportChange({ visible }: Sight) {
    this.sight = { ...this.sight, isInView: visible }
    this.followSight(this.isSeen())
  },
  onVisibilityChange({ hidden }: { hidden: boolean }) {
    this.sight = { ...this.sight, isPageHidden: hidden }
    this.followSight(this.isSeen())
  },
  setMediaAPI(command: MediaAPI | null) {
    this.command = command
  },

  render(): VNode {
    const { aspect, listen, mayStart, ownerId, ...video } = this.props
    return createElement(Surface, {
      ...video,
      tell: this.tell,
      setMediaAPI: this.setMediaAPI,
      contexts: aspect.webglContexts,
    }) as VNode
  },
})
