// Variants of components: rules that move, rotate or hide them, and other styles on hover.
import { isFilled } from '../../helpers/records'
import type { Read } from '../../model-runtime'
import { siteData } from '../../view-model/data/data'
import { feature } from '../../view-model/feature'
import { isResponsive } from '../../view-model/site/site'

const hasEffects = ($: Read): boolean =>
  isFilled($(siteData.transformations_data)) || isFilled($(siteData.transitions_data))
const hasVariants = ($: Read): boolean =>
  Object.values($(siteData.theme_data) ?? {}).some(style => style.type === 'VariantRelation')

export const variants = feature({
  wanted: ($): boolean => !$(isResponsive) && (hasEffects($) || hasVariants($)),
  isAwaited: true,
  late: () => import('./late'),
})
