// The services that the host gets from outside: network, module loader, log and clock. Tests pass their own.
import type { ViewerLogger } from '../features/reports/host'

export type BodyType = 'json' | 'text' | 'arrayBuffer' | 'blob'
export interface RequestOptions extends RequestInit {
  /** Resolve with failed responses too: the caller handles them itself. */
  allowErrors?: boolean
}
/** Rejects with the response itself if its status is an error. */
export type FetchFunction = (address: string, options?: RequestOptions | null, type?: BodyType) => Promise<unknown>

export interface ModuleLoader {
  /** Loads a module. An unknown name gives an empty module, and one warning in the console. */
  load(name: string): Promise<unknown>
  /** Returns a module that has been loaded before. */
  loaded(name: string): unknown
  addressOf(name: string): string | undefined
}

export interface HostServices {
  fetch: FetchFunction
  loader: ModuleLoader
  logger: ViewerLogger
  wait(milliseconds: number): Promise<void>
  /** Opens an address outside the site, in place of the page. A redirect also takes its place in the history. */
  openAddress(address: string, isRedirect?: boolean): void
  /** Called on the server in place of following a router's redirect. The browser then asks for the other address. */
  onSsrRouteRedirect?(redirect: Redirect): void
}
export interface Redirect {
  /** The whole address. */
  redirectUrl: string
  status: number
  message: string
}
type Clock = Pick<HostServices, 'wait'>

/** Lets addresses be requested before they are needed. A later `fetch` of one gets that answer, unless it failed. */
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
    fetch: ((address, options, type) =>
      (options ? undefined : answers.get(address)) ?? fetch(address, options, type)) as FetchFunction,
  }
}

const RETRY_AFTER = 1000

/** Asks a second time if the first time fails. */
export async function twice<T>(ask: () => Promise<T>, { wait }: Clock): Promise<T> {
  try {
    return await ask()
  } catch {
    await wait(RETRY_AFTER)
    return ask()
  }
}

/** Fails if there is no result within `limit` milliseconds. */
export const inTime = <T>(result: Promise<T>, limit: number, { wait }: Clock): Promise<T> => {
  const late = wait(limit).then(() => Promise.reject(new Error(`There was no answer within ${limit / 1000} seconds.`)))
  return Promise.race([result, late])
}

/** Logs the start and end of a step. A step that fails logs no end. */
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

/** Whether the server says that there is no such thing. */
export const isGone = (failure: unknown): boolean => failure instanceof Response && [404, 410].includes(failure.status)

/** Turns a failed response into an error that says what happened. */
export const errorOf = (failure: unknown): unknown =>
  failure instanceof Response
    ? new Error(`Fetch failed. Status: ${failure.status}. Reason: ${failure.statusText}.`)
    : failure
