// Tells applications where their frames are while the page scrolls. All frames are measured at once, so that the browser
// computes the layout a single time, and only while somebody listens.
import { throttle } from 'es-toolkit'
import type { ViewerSite } from '../../view-model/input/inputModel'
import { effectiveRenderFlags } from '../../view-model/site/renderFlags'
import { screenSize } from '../../view-model/site/screen'
import { tellEach } from '../../view-model/tellEach'
import { tellEvent } from '../frameNotices'
import type { Sender } from './accept'
import { type Frame, isSeen } from './frame'

/** Milliseconds between two reports. The last place is always told. */
const PAUSE = 250

interface Hub {
  frames: Set<Frame>
  end(): void
}
const hubs = new WeakMap<ViewerSite, Hub>()

function startHub(site: ViewerSite): Hub {
  const frames = new Set<Frame>()
  const report = throttle(() => tellPlaces(site, [...frames]), PAUSE)
  const listener = { props: { id: 'frames of applications' }, onScroll: () => report() }
  site.$call('registerToScroll', listener)
  return {
    frames,
    end() {
      report.cancel()
      site.$call('unregisterToScroll', listener)
    },
  }
}

export function tellPlaces(site: ViewerSite, frames: readonly Frame[]): void {
  const { x: scrollLeft, y: scrollTop } = site.$model.WindowScrollAspect.position
  const { width: documentWidth, height: documentHeight } = site.$read(screenSize)
  const scale = site.$read(effectiveRenderFlags).siteScale ?? 1
  const places = frames
    .filter(frame => isSeen(site.$read, frame))
    .map(({ component }) => ({ component, box: component.getIframe()?.getBoundingClientRect() }))
  tellEach(site, places, ({ component, box }) => {
    if (!box) return
    const place = { x: box.left + scrollLeft, y: box.top + scrollTop, width: box.width, height: box.height, scale }
    const params = { ...place, scrollTop, scrollLeft, documentHeight, documentWidth }
    tellEvent(component, 'SCROLL', params)
  })
}

export function hearScrolling({ site, frame }: Sender): () => void {
  const hub = hubs.get(site) ?? startHub(site)
  hubs.set(site, hub)
  hub.frames.add(frame)
  return () => {
    hub.frames.delete(frame)
    if (hub.frames.size) return
    hub.end()
    hubs.delete(site)
  }
}
