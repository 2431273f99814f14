// The size of the window and its listeners, and whether the page is visible.
import { viewportContent } from '../../helpers/visitor/viewportTag'
import { value } from '../../model-runtime'
import { feature } from '../../view-model/feature'
import { detectedBrowser, isMobileDevice, isTouchDevice, windowObject } from '../../view-model/input/browser'
import { isOpen } from '../../view-model/input/experiments'
import { isMobileView, type ViewerSite } from '../../view-model/input/inputModel'
import { effectiveRenderFlags } from '../../view-model/site/renderFlags'
import { isPortrait, type Size } from '../../view-model/site/screen'
import { isResponsive, queryValue, siteWidth } from '../../view-model/site/site'
import { tellEach } from '../../view-model/tellEach'

/** While the window is being resized, the size is updated only once in so many milliseconds. */
const RESIZE_PAUSE = 500

/**
 * Both methods are optional, so a component may be registered for a kind and still not react to
 * it.
 */
interface NotifiedComponent {
  onResize?(size: Size): void
  onOrientationChange?(orientation: string): void
}
type Kind = 'resize' | 'orientation'

/**
 * Only the keys of the record count as registrations; the values stored under them aren't looked
 * at. A registered id whose component has no reference at the moment is passed over.
 */
function notify(site: ViewerSite, kind: Kind, tell: (component: NotifiedComponent) => void): void {
  const wanted = site.$model.ScreenDimensionsAspect.compsToNotify[kind]
  const components = site.$model.ComponentsRenderAspect.compRefs as
    | Record<string, NotifiedComponent | undefined>
    | undefined
  tellEach(site, Object.keys(wanted), id => components?.[id] && tell(components[id]))
}

function updateScreenSize(site: ViewerSite): void {
  const window = site.$read(windowObject)
  const element = window?.document.documentElement
  // Without a window there is nothing to measure, and the state keeps its zeros.
  if (!window || !element) return
  // The client size leaves out the scroll bars, while the inner size stored beside it includes
  // them. Components are told the former.
  const windowSize = { width: element.clientWidth, height: element.clientHeight }
  const counter = site.$model.ScreenDimensionsAspect.resizeCounter
  site.$runInBatch(() => {
    site.setScreenDimensions({ windowSize, innerDimensions: { width: window.innerWidth, height: window.innerHeight } })
    site.setResizeCounter(counter + 1)
    // The counter starts at -1, so the first measurement, made by `init`, raises it to 0 and tells
    // nobody. The next one finds 0, raises it to 1 and calls the components.
    if (counter >= 0) notify(site, 'resize', component => component.onResize?.(windowSize))
  })
}

/** Classes of the body that tell the page's style sheets the device and browser. */
const marks = value($ => {
  const isMobile = $(isMobileView)
  const { os, browser } = $(detectedBrowser)
  // Only values that are exactly true become classes: { chrome: true, version: 120 } would give
  // just 'device-chrome'. Where both records share a name, the browser's value wins.
  const facts = Object.entries({ ...os, ...browser }).flatMap(([name, isSo]) =>
    isSo === true ? [`device-${name}`] : [],
  )
  return {
    onPage: {
      'device-mobile-optimized': isMobile,
      ...($(isMobileDevice) && Object.fromEntries(facts.map(name => [name, true]))),
    },
    onBody: {
      'device-mobile-optimized': isMobile,
      'device-mobile-non-optimized': !isMobile && $(isTouchDevice),
      'qa-mode': queryValue($, 'isqa') === 'true',
    },
    isWithoutLayout: Boolean($(isOpen, 'sv_noSpecificCompLayout')),
  }
})
function markPage(site: ViewerSite): void {
  const page = site.$read(windowObject)?.document
  if (!page?.body) return
  const { onPage, onBody, isWithoutLayout } = site.$read(marks)
  // With its second argument `toggle` sets or removes a class instead of flipping it, so running
  // this again with the same marks changes nothing.
  for (const [name, isSo] of Object.entries(onPage)) page.documentElement.classList.toggle(name, isSo)
  for (const [name, isSo] of Object.entries(onBody)) page.body.classList.toggle(name, isSo)
  // This attribute shows elements that were hidden because they need scripts.
  if (!isWithoutLayout) page.body.setAttribute('data-js-loaded', 'true')
}

/**
 * Only an explicit `false` hides the overflow. A missing flag gives the empty string, which
 * removes the inline style and leaves the matter to the style sheets.
 */
const overflow = value($ => ($(effectiveRenderFlags)['allowSiteOverflow'] === false ? 'hidden' : ''))
/** Popups write this style, too, so it is only written when it changes. */
function limitOverflow(site: ViewerSite): void {
  const body = site.$read(windowObject)?.document?.body
  if (body && body.style.overflow !== site.$read(overflow)) body.style.overflow = site.$read(overflow)
}

const viewport = value($ =>
  viewportContent({
    isMobileView: $(isMobileView),
    isTouchDevice: $(isTouchDevice),
    isResponsive: $(isResponsive),
    siteWidth: $(siteWidth),
  }),
)
/** Updates the viewport tag, so that tablets show the page's whole width. The server may have written another one. */
function fitViewport(site: ViewerSite): void {
  const tag = site.$read(windowObject)?.document?.querySelector?.('meta[name="viewport"]')
  const content = site.$read(viewport)
  // A page without the tag doesn't get one, and an equal content isn't written again.
  if (tag && tag.getAttribute('content') !== content) tag.setAttribute('content', content)
}

export const screen = feature({
  state: {
    dimensions: { windowSize: { width: 0, height: 0 }, innerDimensions: { width: 0, height: 0 } },
    compsToNotify: { resize: {}, orientation: {} } as Record<Kind, Record<string, unknown>>,
    resizeCounter: -1,
  },
  setters: {
    setScreenDimensions: 'dimensions',
    setCompToNotifyOnEvent: 'compsToNotify/*/*',
    setResizeCounter: 'resizeCounter',
  },
  // Measures first, then pairs each watcher with a direct call, so that the page is right from the
  // start and not only after the first change.
  init(instance, { eventsManager }) {
    // True while a timer is pending. Resize events at 0, 100 and 450 ms lead to one update at
    // about 500 ms, which reads the size of that moment, so the last size isn't lost. An event at
    // 600 ms starts the next timer.
    let isWaiting = false
    const update = (): void => {
      // Reset before measuring, so that an error thrown there can't block later updates.
      isWaiting = false
      updateScreenSize(instance)
    }
    eventsManager.on('windowResize', () => {
      if (!isWaiting) setTimeout(update, RESIZE_PAUSE)
      isWaiting = true
    })
    instance.$watch(isPortrait, () => {
      const orientation = instance.$read(isPortrait) ? 'portrait' : 'landscape'
      notify(instance, 'orientation', component => component.onOrientationChange?.(orientation))
    })
    updateScreenSize(instance)
    instance.$watch(marks, () => markPage(instance))
    markPage(instance)
    instance.$watch(overflow, () => limitOverflow(instance))
    limitOverflow(instance)
    instance.$watch(viewport, () => fitViewport(instance))
    fitViewport(instance)
  },
})

/** Whether the page is hidden, for example in a background tab. */
export const visibility = feature({
  state: { state: { hidden: false } },
  setters: { setDocumentHidden: 'state/hidden' },
  init(instance, { eventsManager }) {
    // Stores the state and also returns it as the event's payload. As the argument is evaluated
    // before `emit` runs, listeners already find the new value in the state.
    const update = () => {
      const hidden = Boolean(instance.$read(windowObject)?.document?.hidden)
      instance.setDocumentHidden(hidden)
      return { hidden }
    }
    // The initial state is only stored; no event is emitted for it.
    update()
    eventsManager.on('__visibilityChange__', () => eventsManager.emit('visibilityChange', update()))
  },
})
