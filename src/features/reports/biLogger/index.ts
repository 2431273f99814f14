// The reporting service's logger, for the viewer and for the programs in its frames.
import { BiLoggerFactory } from './factory'
import type { PublisherOptions } from './publishers'

export const factory = (options?: PublisherOptions): BiLoggerFactory => new BiLoggerFactory(options)
export { BiLoggerFactory as Factory, resolveLogArgs, type FactoryLogger } from './factory'
export { manager } from './manager'
export type { BiLogger } from './logger'
export { EventCategories, PublishMethods } from './constants'
export { setHost, getHost, type Fields, type PublisherOptions, type SendContext } from './publishers'
export { ConsentPolicyAccessor, getCommonConfigValue } from './consent'
export { hasBeaconSend, sendBeacon } from './transports'
