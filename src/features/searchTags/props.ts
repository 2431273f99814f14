import { input } from '../../view-model/input/inputModel'
import type { ComponentProps } from '../../view-model/props/rows'

const answers = input('SeoAspect/tpaData')

export const componentProps = {
  /** What an application wants search engines to read of its component. */
  'TPA.seoHtmlContent': (id, $) => $(answers)[id]?.compData?.html,
} satisfies ComponentProps
