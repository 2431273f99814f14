// The channel to a worker, or to the hidden frame that holds one in the editor's preview.

export interface Channel {
  readonly sendMessage: (message: object, moved?: readonly Transferable[]) => void
  /** Hears the worker, also what it has said before. The returned function ends that. */
  readonly listen: (hear: (message: MessageEvent) => void) => () => void
  /** Hears of errors that nobody in the worker has caught, also of earlier ones. */
  readonly onFault: (hear: (error: Error) => void) => void
}

/** What is told waits until somebody listens. */
export function line<T>() {
  const hearers = new Set<(told: T) => void>()
  const early: T[] = []
  return {
    tell(told: T): void {
      if (!hearers.size) early.push(told)
      for (const hear of hearers) hear(told)
    },
    listen(hear: (told: T) => void): () => void {
      hearers.add(hear)
      early.splice(0).forEach(hear)
      return () => void hearers.delete(hear)
    },
  }
}
