// The reporting service's logger, for the viewer and for the programs in its frames.
import { BiLoggerFactory } from './factory'
import type { PublisherOptions } from './publishers'

export const factory = (options?: PublisherOptions): BiLoggerFactory => new BiLoggerFactory(options)
export { ConsentPolicyAccessor, getCommonConfigValue } from './consent'
export { EventCategories, PublishMethods } from './constants'
export { BiLoggerFactory as Factory, type FactoryLogger, resolveLogArgs } from './factory'
export type { BiLogger } from './logger'
export { manager } from './manager'
export { type Fields, getHost, type PublisherOptions, type SendContext, setHost } from './publishers'
export { hasBeaconSend, sendBeacon } from './transports'
