// What is sent with an error to the error service, and which errors are never sent.
import { currentPolicy, mayUseChannel } from '../../../helpers/visitor/consent'
import type { ErrorContext } from '../../../model-runtime'
import type { ReportingWindow } from './siteContext'
import type { LoggerParams } from './viewerLogger'

/** The text that stands for the service's own grouping. */
const DEFAULT_GROUP = '{{ default }}'

/** Translates a caller's tags, extras and groups into those of the service. */
export function reportedContext({
  tags = {},
  extras = {},
  level = 'error',
  groupErrorsBy = 'tags',
}: ErrorContext = {}) {
  const texts = Object.entries(tags).map(([name, value]) => [name, String(value)] as const)
  const groups = texts.map(([name, value]) => ({ tags: name, values: value })[groupErrorsBy])
  return {
    tags: Object.fromEntries(texts),
    extra: extras,
    level,
    fingerprint: groups.length ? [DEFAULT_GROUP, ...groups] : [],
  }
}

/** What `enrichError` hung on the error, or on the one that led to it. */
export function paramsOf(error: unknown): Partial<LoggerParams> {
  const { loggerParams, cause } = (error ?? {}) as { loggerParams?: LoggerParams; cause?: unknown }
  return loggerParams ?? (cause ? paramsOf(cause) : {})
}

export const isMuted = (window: ReportingWindow): boolean =>
  /[?&](?:isqa|suppressbi)=true/.test(window.location.search) || !mayUseChannel(currentPolicy(window), 'errors')

const foreignMessages = [
  "play() failed because the user didn't interact with the document first",
  'The play() request was interrupted by a call to pause()',
  '_AutofillCallbackHandler',
  'webkit.messageHandlers',
]
/**
 * Errors that aren't ours: playback that the browser forbids, the visitor's browser extensions, and the scripts that apps
 * put into the pages which they show. On iPhones, those bear the page's own address.
 */
export function isNoise(error: unknown, file = ''): boolean {
  const message = String((error as Error | undefined)?.message ?? '')
  return foreignMessages.some(text => message.includes(text)) || /^(?:[\w-]*extension|iabjs):/.test(file)
}
