// Measures when the page could answer without delay, and how long it was blocked before.

import { whenDocumentReady } from '../../../helpers/visitor/documentWaits'
import { observe } from '../pageLoad/observe'
import { quietTimer } from './quietTimer'
import type { Fields, Part } from './records'
import { isScript, watchResources } from './resources'
import type { PerfMeasureSettings } from './settings'

type Task = Pick<PerformanceEntry, 'startTime' | 'duration'>
interface Given {
  /** The record with the time of the first paint. */
  paint: Part
  firstInput: Part
  settings: PerfMeasureSettings
}

/** Tasks are noticed when they take more milliseconds than this. */
const UNNOTICED = 50

export async function measureInteractive({ paint, firstInput, settings }: Given): Part {
  const fcp = (await paint)['fcp'] as number
  const tasks: Task[] = []
  /** The end of the last request for code or data. */
  let quietFrom = fcp
  let isNetworkQuiet = false

  /** Returns whether any of the files counts. */
  function addFiles(entries: readonly PerformanceResourceTiming[]): boolean {
    const own = entries.filter(entry => ['fetch', 'xmlhttprequest'].includes(entry.initiatorType) || isScript(entry))
    quietFrom = Math.max(quietFrom, ...own.map(({ startTime, duration }) => startTime + duration))
    return own.length > 0
  }
  const addTasks = (found: readonly Task[]): void =>
    void tasks.push(...found.filter(({ startTime }) => startTime >= fcp))

  const limit = await new Promise<number>(resolve => {
    const tasksEnd = quietTimer(settings.taskDelta, () => stop(Infinity))
    const networkEnd = quietTimer(settings.resourceDebounce, () => {
      isNetworkQuiet = true
      files.end()
      tasksEnd.restart()
    })
    const longTasks = watchLongTasks(settings, found => {
      addTasks(found)
      if (isNetworkQuiet) tasksEnd.restart()
    })
    const files = watchResources(settings, entries => {
      if (isNetworkQuiet || !addFiles(entries)) return
      void whenDocumentReady().then(time => {
        quietFrom = Math.max(quietFrom, time)
        if (!isNetworkQuiet) networkEnd.restart()
      })
    })
    networkEnd.restart()
    function stop(result: number): void {
      for (const timer of [tasksEnd, networkEnd]) timer.stop()
      // The first input may have come before the measurement began.
      if (!isNetworkQuiet) addFiles(files.end())
      addTasks(longTasks.end())
      resolve(result)
    }
    // After the first input, tasks may be answers to the visitor, so they don't count.
    firstInput.then(
      ({ startTime, delay }) => stop((startTime as number) + (delay as number)),
      () => {},
    )
  })
  return { ...busyTimes(tasks, { fcp, quietFrom, limit, gap: settings.taskDelta }), ...pageSize() }
}

/** The page counts as interactive after the last task before a long enough pause. */
export function busyTimes(
  tasks: readonly Task[],
  { fcp, quietFrom, limit, gap }: Record<'fcp' | 'quietFrom' | 'limit' | 'gap', number>,
): Record<'tti' | 'tbt', number> {
  let [busyUntil, lastEnd] = [quietFrom, 0]
  for (const { startTime, duration } of tasks) {
    if (startTime > busyUntil + gap) break
    lastEnd = startTime + duration
    busyUntil = Math.max(busyUntil, lastEnd)
  }
  const tti = Math.max(fcp, Math.min(lastEnd, limit))
  const after = tasks.findIndex(({ startTime }) => startTime > tti)
  const before = after < 0 ? tasks : tasks.slice(0, after)
  return { tti: Math.round(tti), tbt: Math.round(before.reduce((sum, { duration }) => sum + duration - UNNOTICED, 0)) }
}

function pageSize(): Fields {
  const { scrollHeight, offsetHeight } = document.body
  const screen = Math.max(offsetHeight, innerHeight)
  return {
    iframes: document.querySelectorAll('iframe').length,
    ...(screen > 0 && { screens: Math.round(scrollHeight / screen) }),
  }
}

/** Where the browser doesn't report long tasks, a delay between two frames counts as one. */
function watchLongTasks({ longTask }: PerfMeasureSettings, hear: (tasks: Task[]) => void): { end(): Task[] } {
  const observer = observe('longtask', hear)
  if (observer) {
    return {
      end() {
        const rest = observer.takeRecords()
        observer.disconnect()
        return rest
      },
    }
  }
  let last = performance.now()
  let frame = requestAnimationFrame(function look(now) {
    if (now - last >= longTask) hear([{ startTime: last, duration: now - last }])
    last = now
    frame = requestAnimationFrame(look)
  })
  return {
    end() {
      cancelAnimationFrame(frame)
      return []
    },
  }
}
