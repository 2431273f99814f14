// What search engines read of the page.
import { value } from '../model-runtime'
import { input } from './inputModel'

/** The status that the page answers with. */
export const seoStatusCode = value($ => ($(input('SeoAspect'))?.seoReturnedStatusCode as number | undefined) ?? null)
