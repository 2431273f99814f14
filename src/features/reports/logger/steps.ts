// The viewer's steps on their way to the logger of operations, which comes late.
import type { PageWindow } from '../../../page/globals'
import { whenLeaving } from '../whenLeaving'
import { lateService, type LateService } from './lateService'
import type { Operations } from './operations/viewerOperations'
import { isEnd, sendStepsInShort, type Step } from './stepsInShort'

export interface Steps extends LateService<Operations> {
  take(operation: Step['operation'], given: [name?: any, options?: any]): void
}

/** A page that never stands is told of as well. */
const PATIENCE = 15_000

export function createSteps(window: PageWindow): Steps {
  const service = lateService(async () => (await import('./operations/viewerOperations')).openOperations(window))
  const opened = window.suvaro?.apps?.['fesk-viewer']?.startLoadTime ?? 0
  const starts = new Map<string, number>()
  // The logger works this one out itself.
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
      // What has left already counts for those that follow: they may end what it began.
      service.tell(({ at }) =>
        at(step.time, logger => void logger[operation](...given), { isSent: !unsent.delete(step) }),
      )
    },
  }
}

/** On the server they are there from the start. */
export const stepsOnServer = (operations: Operations): Steps => {
  const tell: Steps['tell'] = act => act(operations)
  return {
    tell,
    load() {},
    take: (operation, given) => operations.at(performance.now(), logger => void logger[operation](...given)),
  }
}
