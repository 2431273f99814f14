// The component for formatted text, and what other text components share with it.
import { type ComponentRegistration, rowsOf } from '../../componentsCore'
import { WRichText } from './RichText'

export { markupOf } from './markup'
export { textCompMixin } from './RichText'

export const textComponents: readonly ComponentRegistration[] = rowsOf([WRichText])
