// The element `quv-iframe` starts loading its iframe once the element is defined, and reports that an app's iframe
// starts.
import type { BaseElement } from './element'
import type { ReportDefinition, Services } from './services'
import { startFrames } from './startFrames'

const APP_IFRAME_START_LOADING: ReportDefinition = {
  eventId: 642,
  src: 42,
  params: {
    widget_id: 'widgetId',
    widget_name: 'widgetName',
    instance_id: 'compId',
    appId: 'appDefinitionId',
    loading_time: 'loadingTime',
    pid: 'pageId',
    pn: 'pageNo',
    iss: 'ssr',
    tts: 'totalLoadingTime',
    external_app_id: 'externalAppDefinitionId',
    external_widget_id: 'externalWidgetId',
    lazy_load: 'lazyLoad',
  },
}

export function createFrameElement(Element: BaseElement, { scheduler, biService }: Services) {
  return class QuvIframe extends Element {
    static readonly observedAttributes = ['data-src']

    override connectedCallback(): void {
      super.connectedCallback()
      // A new address can come with a new iframe.
      this.observeChildren(this, true)
    }
    override attributeChangedCallback(_: string, _before: string | null, now: string | null): void {
      if (now) this.reLayout()
    }

    override layOut(): void {
      const frame = this.querySelector('iframe')
      if (frame?.dataset['src']) scheduler.mutate(() => this.start(frame))
    }

    private start(frame: HTMLIFrameElement): void {
      const { consentPolicyManager: consent, rendererModel } = window
      const applications = rendererModel.clientSpecMap
      startFrames([frame], { document, isLazy: false, consent, applications, tell: () => this.report(frame) })
      this.dataset['src'] = ''
    }
    private report({ name: compId }: HTMLIFrameElement): void {
      const { isTpa, widgetId, appDefinitionId } = this.dataset
      if (isTpa !== 'true') return
      const facts = { compId, isQuvTPA: true, widgetId, appDefinitionId }
      biService.reportTpaBiEvent({ reportDef: APP_IFRAME_START_LOADING, params: {}, ...facts })
    }
  }
}
