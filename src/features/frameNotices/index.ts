// Tells applications in frames when the shared configuration or the visitor's session changes.
import type { ApplicationEvent, ToApplications } from '../../frames/protocol'
import { feature } from '../../view-model/feature'
import type { ViewerSite } from '../../view-model/input/inputModel'
import { tellEach } from '../../view-model/tellEach'
import * as configModel from './configModel'
import * as sessionModel from './sessionModel'

/** The component that contains an application's frame. */
export interface FrameComponent {
  sendPostMessage?(message: ApplicationEvent): void
}
export type Frames = Readonly<Record<string, FrameComponent | undefined>>

/** Tells an application of an event that it wants to hear of. */
export const tellEvent = <Type extends keyof ToApplications>(
  component: FrameComponent | undefined,
  eventType: Type,
  params: ToApplications[Type],
): void => component?.sendPostMessage?.({ intent: 'addEventListener', eventType, params })

/** Tells them of an event. If one of them fails, the others still hear of it. */
export function tellFrames<Type extends keyof ToApplications>(
  site: ViewerSite,
  frames: Frames,
  eventType: Type,
  params: ToApplications[Type],
): void {
  tellEach(site, Object.values(frames), frame => tellEvent(frame, eventType, params))
}

export const commonConfig = feature({
  state: { commonConfigRegisteredComps: {} as Frames },
  setters: { setCommonConfigRegisteredComp: 'commonConfigRegisteredComps/*' },
  functions: {
    registerToCommonConfigUpdated(compId: string, frame: FrameComponent): void {
      this.setCommonConfigRegisteredComp(compId, frame)
    },
    unRegisterToCommonConfigUpdated(compId: string): void {
      this.setCommonConfigRegisteredComp(compId, undefined)
    },
    commonConfigUpdated(config: object, frames: Frames): void {
      tellFrames(this, frames, 'COMMON_CONFIG_UPDATE', { ...config })
    },
  },
  model: configModel,
})

export const session = feature({
  state: { svSessionChangedRegisteredComps: {} as Frames, /** The one that was told last. */ currentSvSession: '' },
  setters: {
    setSvSessionChangedRegisteredComp: 'svSessionChangedRegisteredComps/*',
    setCurrentSvSession: 'currentSvSession',
  },
  functions: {
    registerToSessionChanged(compId: string, frame: FrameComponent): void {
      this.setSvSessionChangedRegisteredComp(compId, frame)
    },
    unRegisterToSessionChanged(compId: string): void {
      this.setSvSessionChangedRegisteredComp(compId, undefined)
    },
    sendSessionChangedIfNeeded(userSession: string): void {
      const { svSessionChangedRegisteredComps: frames, currentSvSession } = this.$model.Session
      if (userSession === currentSvSession) return
      tellFrames(this, frames, 'SESSION_CHANGED', { userSession })
      this.setCurrentSvSession(userSession)
    },
  },
  model: sessionModel,
})
