// Tells applications where their frames are while the page scrolls. All frames are measured at once, so that the browser
// computes the layout a single time, and only while somebody listens.
import { throttle } from 'es-toolkit'
import { kept, type ViewerSite } from '../../view-model/input/inputModel'
import { effectiveRenderFlags } from '../../view-model/site/renderFlags'
import { screenSize } from '../../view-model/site/screen'
import { compData } from '../../view-model/structure/component'
import { tellEach } from '../../view-model/tellEach'
import { tellEvent } from '../frameNotices'
import type { Position } from '../scrolling'
import type { Sender } from './accept'
import { type Frame, isSeen } from './frame'

/** Milliseconds between two reports. The last place is always told. */
const PAUSE = 250

interface Hub {
  frames: Set<Frame>
  end(): void
}
/** What is in a popup scrolls with it, and all else with the window. */
type Scroller = 'Popup' | ''
const hubs = kept(() => new Map<Scroller, Hub>())

function startHub(site: ViewerSite, scroller: Scroller): Hub {
  const frames = new Set<Frame>()
  const report = throttle((position: Position) => tellPlaces(site, [...frames], position), PAUSE)
  const listener = { props: { id: 'frames of applications' }, onScroll: report }
  site.$call(`registerTo${scroller}Scroll`, listener)
  return {
    frames,
    end() {
      report.cancel()
      site.$call(`unregisterTo${scroller}Scroll`, listener)
    },
  }
}

export function tellPlaces(
  site: ViewerSite,
  frames: readonly Frame[],
  { x: scrollLeft, y: scrollTop }: Position,
): void {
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
  const scroller = compData(frame.pageId ?? '', site.$read)?.['isPopup'] ? 'Popup' : ''
  const started = site.$read(hubs)
  const hub = started.get(scroller) ?? startHub(site, scroller)
  started.set(scroller, hub)
  hub.frames.add(frame)
  return () => {
    hub.frames.delete(frame)
    if (hub.frames.size) return
    hub.end()
    started.delete(scroller)
  }
}
