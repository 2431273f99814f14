// What all components with a video share: they register as players, follow their visibility, and obey site code.
import { createElement, type VNode } from 'preact'
import { componentClass, defineMixin } from '../../componentsCore'
import type { Sight } from '../viewport'
import type { MediaEvent } from './playback'
import type { MediaAspect } from './players'
import { type MediaAPI, type VideoProps, VideoSurface } from './VideoSurface'

interface Behavior {
  name?: string
  params?: Readonly<Record<string, unknown>>
}
/** Subscribes to the behaviors that site code, controls and the page request from the component. */
export type Listen = (listener: ((behaviors: Readonly<Record<string, Behavior>>) => void) | undefined) => void

interface OwnerProps extends Omit<VideoProps, 'tell' | 'setMediaAPI' | 'contexts'> {
  /** The id of the component with the video. */
  ownerId: string
  aspect: MediaAspect
  listen: Listen
  /**
   * Whether videos may start by themselves. Not in the editor, and not if the visitor wants less motion or less data.
   */
  mayStart: boolean
}
interface Owner {
  playerType: string
  /** Called when the video becomes visible or hidden. */
  followSight(isSeen: boolean): void
  behave(name: string, params: Readonly<Record<string, any>>): void
  tell(event: MediaEvent): void
  /** The function that controls the video, once it exists. */
  command?: MediaAPI | null
  sight?: { isInView?: boolean; isPageHidden?: boolean }
}

const Surface = componentClass(VideoSurface)

export const videoOwner = defineMixin({
  given: {} as OwnerProps,
  members: {} as Owner,

  componentDidMount() {
    const { aspect, listen, media, ownerId } = this.props
    aspect.initFeatureDetections()
    aspect.registerPlayer(ownerId, {
      playerType: this.playerType,
      mediaData: media,
      services: { viewport: { callback: this.onViewportChange }, visibility: { callback: this.onVisibilityChange } },
    })
    listen(behaviors => Object.values(behaviors).forEach(({ name = '', params = {} }) => this.behave(name, params)))
  },
  componentWillUnmount() {
    this.props.listen(undefined)
    this.props.aspect.unregisterPlayer(this.props.ownerId)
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
