import { input } from '../../view-model/input/inputModel'
import { type ComponentProps, handler, type SiteProps } from '../../view-model/props/rows'

const answers = input('SeoAspect/tpaData')

export const siteProps = { 'JsonLd.renderer': handler('setRunTimeSchemaFromFetcher') } satisfies SiteProps
export const componentProps = {
  /** The markup that the application offers for search engines. */
  'TPA.seoHtmlContent': (id, $) => $(answers)[id]?.compData?.html,
} satisfies ComponentProps
