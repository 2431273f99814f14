// The parts of an operations event, and the loggers that send it.
import { reportableData } from '../../../../helpers/addresses/reportableData'
import { parseJson } from '../../../../helpers/records'
import { mayUseChannel, type ReportChannel } from '../../../../helpers/visitor/consent'
import { ConsentPolicyAccessor, type FactoryLogger, type Fields, factory, getHost } from '../../biLogger'
import type { PresetRecord } from './presets'

interface BiLoggerFactory {
  logger(): FactoryLogger
}
export interface ReporterOptions {
  biLoggerFactory?: BiLoggerFactory | undefined
  /** The address of the reporting service. */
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

/** The context values that aren't empty. */
export const appContext = (context: Fields): Fields =>
  Object.fromEntries(Object.entries(context).filter(([, value]) => value))

export type CustomParams = string | Fields

/** Additional values from callers. They are sent only with the visitor's consent. */
export function customFields(own: CustomParams, given: CustomParams = {}): Fields {
  const all = { ...recordOf(own), ...recordOf(given) }
  return Object.keys(all).length && mayUse('events') ? { customParams: JSON.stringify(reportableData(all)) } : {}
}
const recordOf = (params: CustomParams): Fields => (typeof params === 'string' ? (parseJson(params) as Fields) : params)

/** The reporting service's host, to leave its requests out of measurements. */
export const reportHost = (): string => getHost()
