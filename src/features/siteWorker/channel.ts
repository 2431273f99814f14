// The channel to a worker, or to the hidden frame that holds one in the editor's preview.

export interface Channel {
  readonly sendMessage: (message: object, moved?: readonly Transferable[]) => void
  /** Hears the worker, also what it has said before. The returned function ends that. */
  readonly listen: (hear: (message: MessageEvent) => void) => () => void
  /** Hears of errors that nobody in the worker has caught, also of earlier ones. */
  readonly onFault: (hear: (error: Error) => void) => void
}

/** Faults that wait until somebody hears them. */
export function faultLine() {
  const told: Error[] = []
  let hear = (error: Error): void => void told.push(error)
  return {
    tell: (error: Error): void => hear(error),
    onFault(hearer: (error: Error) => void): void {
      hear = hearer
      told.splice(0).forEach(hearer)
    },
  }
}
