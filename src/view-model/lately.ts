// Lets a feature offer functions whose code is loaded with the first call.
import { askAgain, patiently, whileVisitorWaits } from '../helpers/visitor/patience'
import { windowObject } from './input/browser'
import { kept, type ViewerSite } from './input/inputModel'

function reportLack(site: ViewerSite, cause: unknown): void {
  site.$call('captureError', new Error('The code of a function that was called could not be loaded.', { cause }))
}

/** Loads code that a call needs. The call waits for it, however long that takes. */
export const codeFor = <P>(site: ViewerSite, load: () => Promise<P>, isMissed = true): Promise<P> =>
  patiently(site.$read(windowObject), load, { isMissed, failed: cause => reportLack(site, cause) })

/**
 * `const lately = latelyFrom(() => import('./late'))`, then `open: lately((late, site, id: string) => late.open(site,
 * id))`. Calls are carried out in their order. The visitor is told if the code can't be loaded, unless he wouldn't miss
 * it.
 */
export function latelyFrom<P>(load: () => Promise<P>, isMissed = true) {
  const code = kept(site => codeFor(site, load, isMissed))
  return <A extends unknown[]>(act: (late: P, site: ViewerSite, ...args: A) => unknown) =>
    async function (this: ViewerSite, ...args: A): Promise<any> {
      const window = this.$read(windowObject)
      // Who calls again wants it now.
      if (window && isMissed) askAgain(window)
      return act(await this.$read(code), this, ...args)
    }
}

const answerLoads: ((window?: Window) => Promise<unknown>)[] = []
/** Loads the code of all functions made with `answersFrom`. The start calls this once the page stands. */
export const loadAnswers = (window?: Window): Promise<unknown> => Promise.all(answerLoads.map(load => load(window)))

type Functions = Readonly<Record<string, (this: ViewerSite, ...args: any[]) => unknown>>
/**
 * Functions that only answer the visitor, such as the way to the next page. Showing a page doesn't need their code, so
 * it is loaded right after. Earlier calls wait for it, and if it can't be loaded or takes too long, the function of the
 * same name in `instead` runs.
 *
 *   const answers = answersFrom(() => import('./answers'))
 *   … functions: { ...answers('navigateTo') }
 */
export function answersFrom<P extends object>(load: () => Promise<P>, instead: Functions = {}) {
  let answers: P | undefined
  let arrival: Promise<P> | undefined
  /** Resolves when the first tries have ended, with or without the code. */
  let tries: Promise<void> | undefined
  const firstTries = (window?: Window): Promise<void> =>
    (tries ??= new Promise(ended => {
      arrival = patiently(window, load, { isMissed: true, failed: () => ended() })
      void arrival.then(all => ended(void (answers = all)))
    }))
  answerLoads.push(firstTries)

  async function answerLater(site: ViewerSite, name: string, act: (all: object) => unknown): Promise<void> {
    const end = firstTries(site.$read(windowObject))
    await (instead[name] ? whileVisitorWaits(end) : end)
    if (!answers) reportLack(site, new Error(`It is called ${name}.`))
    if (!answers && instead[name]) act(instead)
    else act(answers ?? (await arrival!))
  }
  const answer = (name: string) =>
    function (this: ViewerSite, ...args: unknown[]): unknown {
      const act = (all: object): unknown => (all as Functions)[name]!.apply(this, args)
      return answers ? act(answers) : void answerLater(this, name, act)
    }
  return <N extends keyof P & string>(...names: N[]): Pick<P, N> =>
    Object.fromEntries(names.map(name => [name, answer(name)])) as unknown as Pick<P, N>
}
