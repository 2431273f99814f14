// Stands in for components without a frame, such as widgets in the page. They can't be told anything, or change their size.
import type { FrameComponent } from './frame'

export const noFrame: FrameComponent = {
  getIframe: () => undefined,
  sendPostMessage() {},
  setAppIsAlive() {},
  resizeWindow() {},
  startListen: (_key, end) => end(),
  stopListen() {},
  isCompListensTo: () => false,
}

const hasFrame = (component: Partial<FrameComponent> | undefined): component is FrameComponent =>
  component?.startListen !== undefined
export const frameOrNone = (component: Partial<FrameComponent> | undefined): FrameComponent =>
  hasFrame(component) ? component : noFrame
