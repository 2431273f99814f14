// Names that the reporting service and its senders share, and the errors for wrong calls.
export const biLoggerConstants = {
  /** The version of this logger, sent with every event. */
  LoggerVersion: '2.0.875',
  DefaultBrand: 'quv',
  BrandToHostMap: { quv: 'quv', bramlo: 'bramlo' },
  /** From the names of context values to their names in an event. */
  EventContextMap: {
    msid: '_msid',
    clientId: '_client_id',
    uuid: '_uuid',
    visitorId: '_visitorId',
    siteMemberId: '_siteMemberId',
    brandId: '_brandId',
    ms: '_ms',
  },
  DefaultCommonConfig: { brand: 'quv' },
} as const

export const PublishMethods = { Auto: 'auto', PostMessage: 'postMessage' } as const
export type PublishMethod = (typeof PublishMethods)[keyof typeof PublishMethods]
export const EventCategories = { Essential: 'essential', Functional: 'functional', Analytics: 'analytics' } as const

class AssertionError extends Error {
  override name = 'AssertionError'
}
export class APINotSupportedError extends Error {
  override name = 'APINotSupportedError'
}

export function ok(condition: unknown, message: string): asserts condition {
  if (!condition) throw new AssertionError(message)
}
export const defined = (value: unknown, message: string): void => ok(value !== undefined && value !== null, message)
