// What operations events are made of, and who takes them.
import { ConsentPolicyAccessor, factory, getHost, type Fields, type FactoryLogger } from '../../biLogger'
import { mayUseChannel } from '../../../../helpers/visitor/consent'
import { parseJson } from '../../../../helpers/records'
import type { PresetRecord } from './presets'

export interface BiLoggerFactory {
  logger(): FactoryLogger
}
export interface ReporterOptions {
  biLoggerFactory?: BiLoggerFactory | undefined
  /** Where the reporting service is. */
  baseUrl?: string | undefined
  useBatch?: boolean | undefined
}

export class SuvaroReporter {
  readonly biLoggerFactory: BiLoggerFactory
  private readonly logger: FactoryLogger

  constructor(readonly preset: PresetRecord, { biLoggerFactory, baseUrl, useBatch }: ReporterOptions) {
    this.biLoggerFactory = biLoggerFactory ?? factory({ useBatch: useBatch !== false, ...(baseUrl && { host: baseUrl }) })
    this.logger = this.biLoggerFactory.logger()
  }

  report(fields: Fields, endpoint = this.preset.nonPersistentEndpoint): Promise<void> | null {
    return Object.keys(fields).length ? this.logger.log(fields, { endpoint, category: 'essential' }) : null
  }
  flush(): Promise<void> {
    return this.logger.flush()
  }
}

/** Where it happened. What is empty stays out. */
export const appContext = (context: Fields): Fields => Object.fromEntries(Object.entries(context).filter(([, value]) => value))

export type CustomParams = string | Fields

/** Callers tell more than what must be: only with the visitor's consent. */
export function customFields(own: CustomParams, given: CustomParams = {}): Fields {
  const all = { ...recordOf(own), ...recordOf(given) }
  if (!Object.keys(all).length || !mayUseChannel(new ConsentPolicyAccessor().getCurrentConsentPolicy(), 'events')) return {}
  return { customParams: JSON.stringify(all) }
}
const recordOf = (params: CustomParams): Fields => (typeof params === 'string' ? (parseJson(params) as Fields) : params)

/** Where reports go, as it stands in the addresses of requests. */
export const reportHost = (): string => getHost()
