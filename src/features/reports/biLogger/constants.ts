// Names that the reporting service and all its senders share, and what senders get wrong.

export const biLoggerConstants = {
  /** Every event names the version of its sender. */
  LoggerVersion: '2.0.875',
  DefaultBrand: 'quv',
  BrandToHostMap: { quv: 'quv', bramlo: 'bramlo' },
  /** What a sender knows of its surroundings, by the names that the service has for it. */
  EventContextMap: {
    msid: '_msid', clientId: '_client_id', uuid: '_uuid', visitorId: '_visitorId', siteMemberId: '_siteMemberId',
    brandId: '_brandId',
    ms: '_ms',
  },
  DefaultCommonConfig: { brand: 'quv' },
} as const

export const PublishMethods = { Auto: 'auto', PostMessage: 'postMessage' } as const
export type PublishMethod = (typeof PublishMethods)[keyof typeof PublishMethods]
export const EventCategories = { Essential: 'essential', Functional: 'functional', Analytics: 'analytics' } as const

export class AssertionError extends Error {
  override name = 'AssertionError'
}
export class APINotSupportedError extends Error {
  override name = 'APINotSupportedError'
}

export function ok(condition: unknown, message: string): asserts condition {
  if (!condition) throw new AssertionError(message)
}
export const defined = (value: unknown, message: string): void => ok(value !== undefined && value !== null, message)
