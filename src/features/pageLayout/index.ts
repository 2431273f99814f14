// The state of the layout: components that must be laid out again, and the measures of the last run.
import type { Anchors } from '../../layout/anchors/anchor'
import type { Layouter } from '../../layout/layouter'
import type { MeasureMap } from '../../layout/measures'
import type { ServerLayout } from '../../layout/run'
import { mergeRecords } from '../../model-runtime'
import { feature } from '../../view-model/feature'
import { windowObject } from '../../view-model/input/browser'
import type { ViewerSite } from '../../view-model/input/inputModel'
import { sharedBy } from '../../view-model/joints'
import { isInSSR, isResponsive } from '../../view-model/site/site'
import { type ElementLayout, layoutElementWith, layoutOfElement } from './elementLayouts'

export { layoutElementWith, layoutOfElement }

interface LaidOutComponent {
  componentDidLayout?(): void
  componentDidLayoutAnimations?(): void
  refs?: Record<string, unknown>
}

function tellLaidOut(site: ViewerSite, components: Record<string, unknown> | undefined): void {
  for (const component of Object.values(components ?? {}) as (LaidOutComponent | undefined)[]) {
    try {
      component?.componentDidLayout?.()
      component?.componentDidLayoutAnimations?.()
    } catch (error) {
      site.$call('captureError', new Error('A component failed after it was laid out.', { cause: error }))
    }
    if (component?.refs) tellLaidOut(site, component.refs)
  }
}

export const pageLayout = feature({
  state: {
    /** Components that were drawn since the last run, or have requested a new layout. */
    pendingReLayoutComps: {} as Record<string, boolean>,
    measureMap: undefined as MeasureMap | undefined,
    /** The layouters of the last run. Some load later than their components. */
    lastLayouters: undefined as readonly Layouter[] | undefined,
    /** The number of finished runs. */
    layoutCounter: 0,
    /** The components that the last run has placed. */
    reLayoutedComps: {} as Record<string, true>,
    fontLoaded: false,
    windowResized: false,
    fullLayoutNeeded: true,
    /** Components that the editor's user is dragging. The layout doesn't move them. */
    lockedCompsForEnforceAnchors: undefined as Record<string, unknown> | undefined,
    isGeneratingAnchors: true,
    /** The anchors by view and page, from before the drag began. */
    lastAnchors: {} as Record<string, Record<string, Anchors>>,
    isEnforcingAnchors: true,
  },
  setters: {
    setPendingReLayoutComps: 'pendingReLayoutComps',
    markPendingReLayout: 'pendingReLayoutComps/*',
    setMeasureMap: 'measureMap',
    setLastLayouters: 'lastLayouters',
    setLayoutCounter: 'layoutCounter',
    setReLayoutedComps: 'reLayoutedComps',
    setFontLoaded: 'fontLoaded',
    setWindowResized: 'windowResized',
    setFullLayoutNeeded: 'fullLayoutNeeded',
    setLockedCompsForEnforceAnchors: 'lockedCompsForEnforceAnchors',
    setIsGeneratingAnchors: 'isGeneratingAnchors',
    setLastAnchors: 'lastAnchors/*',
    setIsEnforcingAnchors: 'isEnforcingAnchors',
  },
  functions: {
    async registerReLayoutPendingForComp(...ids: string[]): Promise<void> {
      // The first layout after the server's markup has been adopted measures all that has changed.
      if (this.$whenFree()) await this.$whenFree()
      const pending = this.$model.LayoutAspect.pendingReLayoutComps
      // Nothing changes if all components are already waiting, which is common.
      if (ids.every(id => pending[id])) return
      const all = mergeRecords(pending)
      ids.forEach(id => (all[id] = true))
      this.setPendingReLayoutComps(all)
    },
    /** Registers a layout function for a single element. */
    registerLayoutFuncForNode(element: Element, layout: ElementLayout): void {
      layoutElementWith(element, layout)
    },
    /** Lays out the server's markup with designed sizes. */
    layOutOnServer(document: Document, layOutPage: ServerLayout): void {
      const part = sharedBy(this.$read, 'LayoutAspect')
      part?.layOutMarkup(this, document, layOutPage)
    },
    triggerComponentDidLayout(_counter: number): void {
      tellLaidOut(this, this.$model.ComponentsRenderAspect.compRefs)
    },
  },
  /** On responsive sites, the browser does the whole layout. */
  wanted: ($): boolean => !$(isResponsive) && ($(isInSSR) || $(windowObject) !== undefined),
  isAwaited: true,
  late: () => import('./late'),
  init(instance, { eventsManager }) {
    eventsManager.on('fontLoad', async () => {
      const isLaidOut = (): boolean => instance.$model.LayoutAspect.measureMap !== undefined
      const wasLaidOut = isLaidOut()
      // A change now would have all of the server's markup adopted in one task. The first run after that measures all.
      await instance.$whenFree()
      if (wasLaidOut || !isLaidOut()) instance.setFontLoaded(true)
    })
  },
})
