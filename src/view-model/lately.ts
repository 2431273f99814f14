// Lets a feature offer functions whose code is loaded with the first call.
import type { ViewerSite } from './input/inputModel'

/**
 * `const lately = latelyFrom(() => import('./late'))`, then `open: lately((late, site, id: string) => late.open(site,
 * id))`. Calls are carried out in their order.
 */
export function latelyFrom<P>(load: () => Promise<P>) {
  let loading: Promise<P> | undefined
  const forget = (error: unknown): never => {
    loading = undefined
    throw error
  }
  return <A extends unknown[]>(act: (late: P, site: ViewerSite, ...args: A) => unknown) =>
    async function (this: ViewerSite, ...args: A): Promise<any> {
      return act(await (loading ??= load().catch(forget)), this, ...args)
    }
}

const answerLoads: (() => Promise<unknown>)[] = []
/** Loads the code of all functions made with `answersFrom`. The start calls this once the page stands. */
export const loadAnswers = (): Promise<unknown> => Promise.allSettled(answerLoads.map(load => load()))

type Functions = Readonly<Record<string, (this: ViewerSite, ...args: any[]) => unknown>>
/**
 * Functions that only answer the visitor, such as the way to the next page. Showing a page doesn't need their code, so
 * it is loaded right after. Earlier calls wait for it, and if it can't be loaded, the function of the same name in
 * `instead` runs.
 *
 *   const answers = answersFrom(() => import('./answers'))
 *   … functions: { ...answers('navigateTo') }
 */
export function answersFrom<P extends object>(load: () => Promise<P>, instead: Functions = {}) {
  let answers: P | undefined
  const loaded = async (): Promise<P> => (answers ??= await load().catch(load))
  answerLoads.push(loaded)
  const answer = (name: string) =>
    function (this: ViewerSite, ...args: unknown[]): unknown {
      const act = (all: object): unknown => (all as Functions)[name]!.apply(this, args)
      if (answers) return act(answers)
      loaded().then(act, error => {
        this.$call(
          'captureError',
          new Error('The code that answers the visitor could not be loaded.', { cause: error }),
        )
        instead[name]?.apply(this, args)
      })
    }
  return <N extends keyof P & string>(...names: N[]): Pick<P, N> =>
    Object.fromEntries(names.map(name => [name, answer(name)])) as unknown as Pick<P, N>
}
