// Sends a report so that its failure never breaks the code that makes it.
import { attempt } from 'es-toolkit'

export function attemptReport<T>(send: () => T): T | undefined {
  const [error, result] = attempt(send)
  if (error) tellLoss(error)
  return result instanceof Promise ? (result.catch(tellLoss) as T) : (result ?? undefined)
}

const tellLoss = (error: unknown): void => console.warn('A report was lost.', error)
