// The component for formatted text, and what other text components share with it.
import { rowsOf, type ComponentRegistration } from '../../componentsCore'
import { WRichText } from './RichText'

export { textCompMixin } from './RichText'
export { markupOf, type TextSource } from './markup'

export const textComponents: readonly ComponentRegistration[] = rowsOf([WRichText])
