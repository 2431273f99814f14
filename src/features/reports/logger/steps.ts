// Keeps the viewer's steps until the logger for operations has loaded.
import { whenLeaving } from '../whenLeaving'
import { type LateService, lateService } from './lateService'
import type { Operations } from './operations/viewerOperations'
import { isEnd, type Step, sendStepsInShort } from './stepsInShort'

interface Steps extends LateService<Operations> {
  take(operation: Step['operation'], given: [name?: any, options?: any]): void
}

/** Milliseconds after which the logger loads even if the page never becomes usable. */
const PATIENCE = 15_000

export function createSteps(window: Window): Steps {
  const service = lateService(async () => (await import('./operations/viewerOperations')).openOperations(window))
  const opened = window.suvaro?.apps?.['fesk-viewer']?.startLoadTime ?? 0
  const starts = new Map<string, number>()
  // The logger adds this phase itself, so it is only sent if the visitor leaves before that.
  const parsed: Step = {
    operation: 'appLoadingPhaseFinish',
    name: 'code-parsing-phase',
    time: performance.now(),
    start: opened,
  }
  const unsent = new Set([parsed])
  service.tell(() => void unsent.delete(parsed))
  window.setTimeout(service.load, PATIENCE)
  whenLeaving(window, () => {
    sendStepsInShort(window, [...unsent])
    unsent.clear()
  })
  return {
    ...service,
    take(operation, given) {
      const [name = ''] = given
      const step: Step = { operation, name, time: performance.now(), start: starts.get(name) ?? opened }
      if (!isEnd(operation)) starts.set(name, step.time)
      unsent.add(step)
      // Steps that were sent already are told to the logger too, because later ones may end them.
      service.tell(({ at }) =>
        at(step.time, logger => void logger[operation](...given), { isSent: !unsent.delete(step) }),
      )
    },
  }
}

/** On the server the logger is there from the start, so nothing waits. */
export const stepsOnServer = (operations: Operations): Steps => {
  const tell: Steps['tell'] = act => act(operations)
  return {
    tell,
    load() {},
    take: (operation, given) => operations.at(performance.now(), logger => void logger[operation](...given)),
  }
}
