// Errors of the core that the reporting service knows by their numbers.
import { mapValues } from 'es-toolkit'
import type { BiEventDefinition } from './gate'

const definitions = {
  NULL_SITE_ERROR: { errorCode: 112000, severity: 'error', params: { p1: 'errorMsg', p2: 'modules' } },
  SINGLE_PAGE_RETRIEVAL_ATTEMPT_FAILED: {
    errorCode: 111020,
    severity: 'warning',
    params: { p1: 'hostname', p2: 'pageId', p3: 'url', p4: 'responseStatusCode' },
  },
  ALL_PAGE_RETRIEVAL_ATTEMPTS_FAILED: { errorCode: 111021, severity: 'fatal', params: { p1: 'pageId' } },
  FAILED_TO_FETCH_TRANSLATIONS: {
    errorCode: 614151,
    severity: 'fatal',
    params: { p1: 'language', p2: 'url', p3: 'response', p4: 'context' },
  },
} satisfies Record<string, BiEventDefinition>

export const coreErrors = mapValues(
  definitions,
  (definition, errorName): BiEventDefinition => ({ ...definition, errorName, packageName: 'core' }),
)
