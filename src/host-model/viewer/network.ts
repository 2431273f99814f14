// The library functions for requests and for loading modules. Features and external packages call them by name.
import { reportableAddress } from '../../helpers/addresses/reportable'
import { type BodyType, errorOf, type HostServices, type RequestOptions } from '../services'

type Callback = (result: unknown) => void
interface Action {
  name: string
  detail?: string | undefined
  startedAt: number
}

export function createFetchAndRequireLibrary({ fetch, loader, logger }: HostServices) {
  const reportActionStart = (name: string, detail?: string): Action => ({ name, detail, startedAt: performance.now() })
  const reportActionEnd = ({ name, detail, startedAt }: Action): void =>
    logger.log(name, ...(detail ? [detail] : []), performance.now() - startedAt)

  /** Adds facts about the request to its error. Headers, bodies and queries hold tokens, so they are left out. */
  function enriched(failure: unknown, address: string, method = 'GET', dataType: BodyType): unknown {
    const error = errorOf(failure)
    const failedRequestUrl = address.split('?')[0]!
    logger.enrichError(error, {
      tags: { failedRequestUrl },
      extra: { failedRequest: { url: failedRequestUrl, method, dataType } },
      fingerprint: [failedRequestUrl],
    })
    return error
  }

  return {
    reportActionStart,
    reportActionEnd,

    /**
     * Without `onError` a failure is thrown. `onError` gets it unchanged: a failed response is passed as the response.
     */
    async fetch(
      address: string,
      options?: RequestOptions | null,
      dataType: BodyType = 'json',
      onSuccess?: Callback,
      onError?: Callback,
    ): Promise<void> {
      const action = reportActionStart('fetch', reportableAddress(address))
      let body: unknown
      try {
        body = await fetch(address, options, dataType)
      } catch (failure) {
        if (!onError) throw enriched(failure, address, options?.method, dataType)
        return onError(failure)
      } finally {
        reportActionEnd(action)
      }
      onSuccess?.(body)
    },

    requireFn(name: string, callback?: Callback, onError?: Callback): void {
      const onLoad = (module: unknown): void => callback?.(module || name)
      const onFailure = (error: unknown): void => {
        console.warn('require failure', error)
        onError?.(error)
      }
      loader.load(name).then(onLoad, onFailure)
    },
    requireSync: loader.loaded,
    getRequireUrl: loader.addressOf,
    /** Loads the code of an application. The callback gets the module, or the error. */
    requireTPANativeCode: (address: string, callback: Callback): void =>
      void loader.load(address).then(callback, callback),
    /** A package's version. It is the last part of the package's address. */
    getPackageJsonVersion: (name: string): string | undefined => loader.addressOf(name)?.split('/').at(-1),
  }
}
