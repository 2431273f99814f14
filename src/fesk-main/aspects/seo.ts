// What search engines and social services read of the page. The work is done by a late part of the view model.
import type { Aspect } from '../../model-runtime'
import type { FeskInstance } from '../../view-model'
import { latePart } from '../../view-model/lateParts'
import { siteLanguageCode } from '../../view-model/site/languages'
import { primaryPageId } from '../../view-model/site/site'

/** Applications, site code and components call these whenever they like, with what they have to say of the page. */
const changes = [
  'setRunTimePageTitle', 'setRunTimePageDescription', 'setRunTimeCanonical', 'setRunTimeIndexable', 'setRunTimeMetaTags', 'setRunTimeLinks',
  'setRunTimeSchema', 'setRunTimeSchemaFromFetcher', 'setRunTimeSeoTags', 'resetRunTimeSeoTags',
] as const

const later = (name: (typeof changes)[number]) =>
  async function (this: FeskInstance, ...said: unknown[]): Promise<unknown> {
    // The visitor may have gone on when the part arrives.
    const pageId = this.$read(primaryPageId)
    await this.$call('loadPart', 'seo')
    const change = latePart(this.$read, 'seo')?.seoChanges[name] as ((...args: unknown[]) => unknown) | undefined
    return change?.(this, pageId, ...said)
  }

export const seoAspect: Aspect<FeskInstance> = {
  name: 'SeoAspect',
  defaultModel: {
    overrides: {}, payload: {}, asNewPage: {}, siteMetadataChangedRegisteredComps: {}, tpaData: {}, fetchTpaDataStatus: 'INITIAL',
    seoReturnedStatusCode: null, ssrData: {}, debugInfo: {},
  },
  functionLibrary: {
    ...Object.fromEntries(changes.map(name => [name, later(name)])),
    registerToSiteMetadataChange(this: FeskInstance, id: string, component: unknown): void {
      this.setMetadataChangedRegisteredComp(id, component)
    },
    unRegisterToSiteMetadataChange(this: FeskInstance, id: string): void {
      this.setMetadataChangedRegisteredComp(id, undefined)
    },
  },
  init(instance) {
    // What the server wrote is in the language that the visitor came with.
    instance.$watch(siteLanguageCode, () => instance.setSeoSsrData(null))
  },
}
