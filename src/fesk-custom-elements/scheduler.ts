// Reads and writes of the document, batched: in each frame all reads run before all writes, so the browser lays the page
// out once. A frame comes after the layout that follows a render, and so the elements measure boxes that stand.

type Task = () => void
export interface Scheduler {
  /** However often it is asked for, a task runs once in a frame. */
  measure(task: Task): void
  mutate(task: Task): void
  clear(task: Task): void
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
    // A page in the background gets no frames, and should be ready when the visitor turns to it.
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
  }
}

/** What a task adds to its own list runs in the same round. */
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
