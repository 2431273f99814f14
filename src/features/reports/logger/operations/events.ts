// What operations events are made of, and who takes them.
import { ConsentPolicyAccessor, factory, getHost, type Fields, type FactoryLogger } from '../../biLogger'
import { reportableData } from '../../../../helpers/addresses/reportableData'
import { mayUseChannel, type ReportChannel } from '../../../../helpers/visitor/consent'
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

const mayUse = (channel: ReportChannel): boolean =>
  mayUseChannel(new ConsentPolicyAccessor().getCurrentConsentPolicy(), channel)

export class SuvaroReporter {
  readonly biLoggerFactory: BiLoggerFactory
  private readonly logger: FactoryLogger

  constructor(
    readonly preset: PresetRecord,
    { biLoggerFactory, baseUrl, useBatch }: ReporterOptions,
  ) {
    this.biLoggerFactory =
      biLoggerFactory ?? factory({ useBatch: useBatch !== false, ...(baseUrl && { host: baseUrl }) })
    this.logger = this.biLoggerFactory.logger()
  }

  report(fields: Fields, endpoint = this.preset.nonPersistentEndpoint): Promise<void> | null {
    if (!Object.keys(fields).length || !mayUse('operations')) return null
    return this.logger.log(fields, { endpoint, category: 'essential' })
  }
  flush(): Promise<void> {
    return this.logger.flush()
  }
}

/** Where it happened. What is empty stays out. */
export const appContext = (context: Fields): Fields =>
  Object.fromEntries(Object.entries(context).filter(([, value]) => value))

export type CustomParams = string | Fields

/** Callers tell more than what must be: only with the visitor's consent. */
export function customFields(own: CustomParams, given: CustomParams = {}): Fields {
  const all = { ...recordOf(own), ...recordOf(given) }
  return Object.keys(all).length && mayUse('events') ? { customParams: JSON.stringify(reportableData(all)) } : {}
}
const recordOf = (params: CustomParams): Fields => (typeof params === 'string' ? (parseJson(params) as Fields) : params)

/** Where reports go, as it stands in the addresses of requests. */
export const reportHost = (): string => getHost()
