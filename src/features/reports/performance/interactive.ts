// When the page began to answer at once, and how long it kept visitors waiting before.
import { observe } from '../pageLoad/observe'
import type { Fields, Part } from './records'
import { isScript, watchResources } from './resources'
import type { PerfMeasureSettings } from './settings'
import { quietTimer, whenDocumentReady } from './waits'

export type Task = Pick<PerformanceEntry, 'startTime' | 'duration'>
interface Given {
  /** Has the time of the first paint. */
  paint: Part
  firstInput: Part
  settings: PerfMeasureSettings
}

/** Beyond this nobody waits without noticing. */
const UNNOTICED = 50

export async function measureInteractive({ paint, firstInput, settings }: Given): Part {
  const fcp = (await paint)['fcp'] as number
  const tasks: Task[] = []
  /** Until then the page was still asking for code and data. */
  let quietFrom = fcp
  let isNetworkQuiet = false

  /** Tells whether any of them counts. */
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
      // The first input may have come before anybody measured.
      if (!isNetworkQuiet) addFiles(files.end())
      addTasks(longTasks.end())
      resolve(result)
    }
    // From then on it is the visitor who keeps the page busy.
    firstInput.then(({ startTime, delay }) => stop((startTime as number) + (delay as number)), () => {})
  })
  return { ...busyTimes(tasks, { fcp, quietFrom, limit, gap: settings.taskDelta }), ...pageSize() }
}

/** The last task before a long enough pause ends the waiting. */
export function busyTimes(
  tasks: readonly Task[], { fcp, quietFrom, limit, gap }: Record<'fcp' | 'quietFrom' | 'limit' | 'gap', number>,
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

/** Where the browser doesn't tell, a late frame does. */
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
