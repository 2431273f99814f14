// Does one job after the other. While the line is bad, it tries the first one again, with growing pauses.
import { RequestFailure } from '../server/http'

interface Options<Job> {
  /** The first job that waits. Who has done or refused one takes it away. */
  next(): Job | undefined
  act(job: Job): Promise<void>
  /** Another try wouldn't help. */
  refuse(job: Job, reason: unknown): void
}

/** Milliseconds until the next attempt, from the first on. */
const PAUSES = [1000, 2000, 5000, 10_000, 30_000]

export function createWorker<Job>({ next, act, refuse }: Options<Job>) {
  let isWorking = false
  let failures = 0
  let timer: ReturnType<typeof setTimeout> | undefined

  async function work(): Promise<void> {
    clearTimeout(timer)
    if (isWorking) return
    isWorking = true
    try {
      for (let job = next(); job; job = next()) {
        try {
          await act(job)
          failures = 0
        } catch (reason) {
          if (reason instanceof RequestFailure && reason.isPassing) {
            timer = setTimeout(work, PAUSES[Math.min(failures++, PAUSES.length - 1)])
            return
          }
          refuse(job, reason)
        }
      }
    } finally {
      isWorking = false
    }
  }
  return {
    work,
    /** The line may be back: tries again at once. */
    hurry(): void {
      failures = 0
      void work()
    },
    stop: () => clearTimeout(timer),
  }
}
