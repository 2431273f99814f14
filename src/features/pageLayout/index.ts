// Who must be laid out again, and what the last run found. The engine comes with the page's documents.
import type { Anchors } from '../../layout/anchors/anchor'
import type { Layouter, TextHeight } from '../../layout/layouter'
import type { MeasureMap } from '../../layout/measures'
import { mergeRecords } from '../../model-runtime'
import { feature } from '../../view-model/feature'
import { windowObject } from '../../view-model/input/browser'
import type { ViewerSite } from '../../view-model/input/inputModel'
import { partOf } from '../../view-model/joints'
import { isInSSR, isResponsive } from '../../view-model/site/site'
import { layoutElementWith, type ElementLayout } from './elementLayouts'

export { layoutElementWith }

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
    /** They were drawn since the last run, or asked for a new place. */
    pendingReLayoutComps: {} as Record<string, boolean>,
    measureMap: undefined as MeasureMap | undefined,
    /** What the last run knew of how types are laid out. Some of it comes later than the components. */
    lastLayouters: undefined as readonly Layouter[] | undefined,
    /** How many runs have ended. */
    layoutCounter: 0,
    /** Whose place the last run decided. */
    reLayoutedComps: {} as Record<string, true>,
    fontLoaded: false,
    windowResized: false,
    fullLayoutNeeded: true,
    /** The editor holds these where they are while their owner drags them. */
    lockedCompsForEnforceAnchors: undefined as Record<string, unknown> | undefined,
    isGeneratingAnchors: true,
    /** By view and page, from before the editor held anything. */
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
    registerReLayoutPendingForComp(...ids: string[]): void {
      const pending = this.$model.LayoutAspect.pendingReLayoutComps
      // Most are drawn again before the run that they wait for.
      if (ids.every(id => pending[id])) return
      const all = mergeRecords(pending)
      ids.forEach(id => (all[id] = true))
      this.setPendingReLayoutComps(all)
    },
    /** For components that measure themselves. */
    registerLayoutFuncForNode(element: Element, layout: ElementLayout): void {
      layoutElementWith(element, layout)
    },
    /** Nobody measures there: things make room for designed sizes, and for texts whose height can be computed. */
    layOutOnServer(document: Document, textHeight?: TextHeight): void {
      const part = partOf<typeof import('./late')>(this.$read, 'LayoutAspect')
      part?.layOutMarkup(this, document, textHeight)
    },
    triggerComponentDidLayout(_counter: number): void {
      tellLaidOut(this, this.$model.ComponentsRenderAspect.compRefs)
    },
  },
  /** Responsive sites leave it all to the browser. */
  wanted: ($): boolean => $(isInSSR) || (!$(isResponsive) && $(windowObject) !== undefined),
  isAwaited: true,
  late: () => import('./late'),
  init(instance, { eventsManager }) {
    eventsManager.on('fontLoad', () => instance.setFontLoaded(true))
  },
})
