// Tells applications in frames when the shared configuration or the visitor's session changes.
import { feature } from '../../view-model/feature'
import * as configModel from './configModel'
import * as sessionModel from './sessionModel'

/** The component that contains an application's frame. */
export interface FrameComponent {
  sendPostMessage?(message: { intent: string; eventType: string; params: unknown }): void
}
export type Frames = Readonly<Record<string, FrameComponent | undefined>>

export function tellFrames(frames: Frames, eventType: string, params: unknown): void {
  for (const frame of Object.values(frames)) frame?.sendPostMessage?.({ intent: 'addEventListener', eventType, params })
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
    commonConfigUpdated: (config: object, frames: Frames): void =>
      tellFrames(frames, 'COMMON_CONFIG_UPDATE', { ...config }),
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
      tellFrames(frames, 'SESSION_CHANGED', { userSession })
      this.setCurrentSvSession(userSession)
    },
  },
  model: sessionModel,
})
