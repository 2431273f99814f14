// The element `quv-iframe` starts loading its iframe once the element is defined, and reports that an app's iframe
// starts.
import { safeFrameAddress } from '../helpers/addresses/safeAddress'
import { frameStartFields } from '../helpers/frameReports'
import type { BaseElement } from './element'
import type { ReportDefinition, Services } from './services'

const APP_IFRAME_START_LOADING: ReportDefinition = { eventId: 642, src: 42, params: frameStartFields }

/** Addresses of applications have gaps, which the viewer fills with what belongs to the visitor. Then it starts them. */
const hasGaps = (address: string): boolean => /\$\{|%7B%7B/.test(address)

export function createFrameElement(Element: BaseElement, { scheduler, biService }: Services) {
  return class QuvIframe extends Element {
    static readonly observedAttributes = ['data-src']

    override attributeChangedCallback(_: string, _before: string | null, now: string | null): void {
      if (now) this.reLayout()
    }

    override layOut(): void {
      const frame = this.querySelector('iframe')
      const address = safeFrameAddress(frame?.dataset['src'])
      if (!frame || !address || hasGaps(address)) return
      if (address !== frame.getAttribute('src')) scheduler.mutate(() => this.start(frame, address))
    }

    private start(frame: HTMLIFrameElement, address: string): void {
      const { isTpa, widgetId, appDefinitionId } = this.dataset
      frame.src = address
      frame.dataset['src'] = ''
      this.dataset['src'] = ''
      if (isTpa !== 'true') return
      const facts = { compId: frame.name, isQuvTPA: true, widgetId, appDefinitionId }
      biService.reportTpaBiEvent({ reportDef: APP_IFRAME_START_LOADING, params: {}, ...facts })
    }
  }
}
