// Batches access to the document: in each frame, all measuring tasks run before all tasks that change something. That
// way the browser has to lay out the page only once.

type Task = () => void
export interface Scheduler {
  /** Schedules a task that measures. A task that is scheduled several times runs only once per frame. */
  measure(task: Task): void
  /** Schedules a task that changes the document. */
  mutate(task: Task): void
  clear(task: Task): void
  /** Runs everything that waits for the next frame. */
  flush(): void
}

export function createScheduler(): Scheduler {
  const reads = new Set<Task>()
  const writes = new Set<Task>()
  let isWaiting = false

  const flush = (): void => {
    runAll(reads)
    runAll(writes)
    isWaiting = false
    if (reads.size) wait()
  }
  const wait = (): void => {
    if (isWaiting) return
    isWaiting = true
    // Browsers draw no frames for a tab in the background. We use a timer there, so the page is ready when it is
    // opened.
    if (document.hidden) setTimeout(flush)
    else requestAnimationFrame(flush)
  }
  const into = (tasks: Set<Task>) => (task: Task) => {
    tasks.add(task)
    wait()
  }
  return {
    measure: into(reads),
    mutate: into(writes),
    clear: task => {
      reads.delete(task)
      writes.delete(task)
    },
    flush,
  }
}

/** Runs all tasks, including those that are added to the same list meanwhile. */
function runAll(tasks: Set<Task>): void {
  for (const task of tasks) {
    tasks.delete(task)
    try {
      task()
    } catch (error) {
      reportError(error)
    }
  }
}
