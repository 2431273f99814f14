// What the host needs from outside: the network, code that comes later, a log, a clock. Tests bring their own.
import type { ViewerLogger } from '../features/reports/host'

export type BodyType = 'json' | 'text' | 'arrayBuffer' | 'blob'
export interface RequestOptions extends RequestInit {
  /** The caller reads answers of failure itself. */
  allowErrors?: boolean
}
/** Fails with the response itself when that is no success. */
export type FetchFunction = (address: string, options?: RequestOptions | null, type?: BodyType) => Promise<unknown>

export interface ModuleLoader {
  /** Never fails for want of a module: what nobody provides is an empty one, and the console tells once. */
  load(name: string): Promise<unknown>
  /** One that has been loaded before. */
  loaded(name: string): unknown
  addressOf(name: string): string | undefined
}

export interface HostServices {
  fetch: FetchFunction
  loader: ModuleLoader
  logger: ViewerLogger
  wait(milliseconds: number): Promise<void>
  /** Leaves the site. */
  openAddress(address: string): void
}
type Clock = Pick<HostServices, 'wait'>

/** What somebody will want soon is asked for now. Who asks later gets this answer, unless it was a failure. */
export function withEarlyAnswers(fetch: FetchFunction) {
  const answers = new Map<string, Promise<unknown>>()
  return {
    askEarly(addresses: readonly string[]): void {
      for (const address of addresses.filter(address => !answers.has(address))) {
        const answer = fetch(address)
        answers.set(address, answer)
        answer.catch(() => answers.delete(address))
      }
    },
    fetch: ((address, options, type) => (options ? undefined : answers.get(address)) ?? fetch(address, options, type)) as FetchFunction,
  }
}

const RETRY_AFTER = 1000

/** What fails is asked for once more. */
export async function twice<T>(ask: () => Promise<T>, { wait }: Clock): Promise<T> {
  try {
    return await ask()
  } catch {
    await wait(RETRY_AFTER)
    return ask()
  }
}

/** What is late counts as failed. */
export const inTime = <T>(result: Promise<T>, limit: number, { wait }: Clock): Promise<T> => {
  const late = wait(limit).then(() => Promise.reject(new Error(`There was no answer within ${limit / 1000} seconds.`)))
  return Promise.race([result, late])
}

/** Logs how long a step takes. One that fails has no end. */
export async function measured<T>(
  logger: Pick<ViewerLogger, 'interactionStarted' | 'interactionEnded'>,
  name: string,
  step: () => Promise<T>,
): Promise<T> {
  logger.interactionStarted(name)
  const result = await step()
  logger.interactionEnded(name)
  return result
}

/** A failed answer as an error that says what happened. */
export const errorOf = (failure: unknown): unknown =>
  failure instanceof Response
    ? new Error(`Fetch failed. Status: ${failure.status}. Reason: ${failure.statusText}.`)
    : failure
