import { input } from '../../view-model/input/inputModel'
import type { ComponentProps } from '../../view-model/props/rows'

const answers = input('SeoAspect/tpaData')

export const componentProps = {
  /** The markup that the application offers for search engines. */
  'TPA.seoHtmlContent': (id, $) => $(answers)[id]?.compData?.html,
} satisfies ComponentProps
