// Whether the visitor allows an event. A page asks its consent manager, an application's frame the platform's library.
import { isRecord } from '../../../helpers/records'
import { mayReport, mayUseChannel } from '../../../helpers/visitor/consent'
import type { ConsentHeader } from '../../../page/globals'
import type { ConsentCategories } from '../../../page/records'
import { biLoggerConstants } from './constants'
import { globalScope, type Scope } from './environment'

/**
 * The answer comes either as the categories themselves or wrapped in an object with a policy
 * field. getCurrentConsentPolicy of the accessor unwraps the second form, so its callers see plain
 * categories.
 */
type Policy = ConsentCategories | { policy: ConsentCategories }
interface ConsentPolicyAccess {
  getCurrentConsentPolicy(): Policy | undefined
  _getConsentPolicyHeader(): ConsentHeader | undefined
  /** The shared settings may be replaced at any time, so the accessor looks them up again for each question. */
  deleteReference: boolean
}

/**
 * The answer when no source of a policy is found, or when the source returns undefined: a page
 * without consent management mutes nothing.
 */
const allowsAll = { essential: true, functional: true, analytics: true, advertising: true, dataToThirdParty: true }

/**
 * Looks in a fixed order: a policy in the shared settings wins over a consent manager, and the
 * global manager wins over the one in Quv.Utils. Returns undefined if none can answer, which
 * callers treat as full consent.
 */
function findConsentPolicyAccess(scope: Scope = globalScope()): ConsentPolicyAccess | undefined {
  try {
    const { commonConfig, consentPolicyManager, Quv } = scope
    if (isRecord(commonConfig) && commonConfig['consentPolicy']) {
      return {
        getCurrentConsentPolicy: () => commonConfig['consentPolicy'] as ConsentCategories,
        _getConsentPolicyHeader: () => commonConfig['consentPolicyHeader'] as ConsentHeader | undefined,
        deleteReference: true,
      }
    }
    const manager = isRecord(consentPolicyManager) ? consentPolicyManager : Quv?.Utils
    if (typeof manager?.['getCurrentConsentPolicy'] !== 'function') return undefined
    return {
      // Called as a method of the manager, so that it keeps its own this.
      getCurrentConsentPolicy: () => (manager as any).getCurrentConsentPolicy(),
      // This method is optional. A manager without it gives undefined, and the accessor then
      // answers with an empty header.
      _getConsentPolicyHeader: () => (manager as any)._getConsentPolicyHeader?.(),
      deleteReference: false,
    }
  } catch {
    // In a frame from another origin, the access throws.
    return undefined
  }
}

export class ConsentPolicyAccessor {
  private access: ConsentPolicyAccess | undefined

  constructor(private readonly scope?: Scope) {
    this.access = findConsentPolicyAccess(scope)
  }

  getCurrentConsentPolicy(): ConsentCategories {
    // For example, { policy: { analytics: false, ... } } yields the inner object, while a bare {
    // analytics: false, ... } is returned as it is.
    const found = this.read(access => access.getCurrentConsentPolicy()) ?? allowsAll
    return 'policy' in found ? found.policy : found
  }

  getConsentPolicyHeader(): ConsentHeader
  getConsentPolicyHeader(isText: true): string
  getConsentPolicyHeader(isText = false): ConsentHeader | string {
    const header = this.read(access => access._getConsentPolicyHeader()) ?? { 'consent-policy': '' }
    return isText ? header['consent-policy'] : header
  }

  clearReference(): void {
    if (this.access?.deleteReference) this.access = undefined
  }

  /**
   * Looks for a source if none is held, asks it, and only then drops the reference. A failed
   * search leaves the field undefined, so a manager that appears later is found by the next
   * question.
   */
  private read<T>(ask: (access: ConsentPolicyAccess) => T): T | undefined {
    this.access ??= findConsentPolicyAccess(this.scope)
    const answer = this.access && ask(this.access)
    this.clearReference()
    return answer
  }
}

/**
 * Created at the first question, so that importing the module doesn't touch the page.
 */
let shared: ConsentPolicyAccessor | undefined
const currentPolicy = (): ConsentCategories => (shared ??= new ConsentPolicyAccessor()).getCurrentConsentPolicy()

export const shouldMuteNonEssentials = (): boolean => !mayUseChannel(currentPolicy(), 'events')

/**
 * Essential events pass without a look at the policy. Functional and analytics events depend on
 * their own category. Another value, or none, is judged like a non-essential event in general.
 */
export function shouldMuteByCategory(category?: unknown): boolean {
  if (category === 'essential') return false
  return category === 'functional' || category === 'analytics'
    ? !mayReport(currentPolicy(), category)
    : shouldMuteNonEssentials()
}

/** Settings that pages share with the frames in them. */
function getConfigApi(): Scope | null {
  const scope = globalScope()
  return (scope['Quv']?.Utils ?? scope)['commonConfig'] ?? null
}

/**
 * A config of undefined selects the shared settings, but null does not: then only the defaults
 * answer. A config with getAll is read through it. For the key brand, a missing value gives 'quv'.
 */
export function getCommonConfigValue(key: string, config: Scope | null = getConfigApi()): unknown {
  const values = typeof config?.['getAll'] === 'function' ? config['getAll']() : config
  return values?.[key] ?? (biLoggerConstants.DefaultCommonConfig as Scope)[key]
}
