// Formatted text, and what other components of text share with it.
import { rowsOf, type ComponentRegistration } from '../../componentsCore'
import { WRichText } from './RichText'

export { textCompMixin } from './RichText'
export { markupOf, type TextSource } from './markup'

export const textComponents: readonly ComponentRegistration[] = rowsOf([WRichText])
