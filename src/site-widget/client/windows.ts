// What the visitor's windows know of each other.
import { newId } from '../../helpers/newId'

const WINDOW = 'quv.chat.window'
/** The same for all pages that are opened in this window. Where the browser refuses this storage, all count as one. */
export function findWindowId(): string {
  try {
    const id = sessionStorage.getItem(WINDOW) ?? newId()
    sessionStorage.setItem(WINDOW, id)
    return id
  } catch {
    return ''
  }
}

/** The browser's locks. Pages that came by http have none, and frames of other sites may not use them. */
export async function findLocks(): Promise<LockManager | undefined> {
  const { locks } = navigator
  return (await locks?.query().catch(() => undefined)) && locks
}

export interface Tasks {
  /** This page works on something until it ends. */
  begin(name: string): void
  /** Calls back as soon as no page works on it. */
  whenLeft(name: string, act: () => void): void
}
export const tasks: Tasks = {
  begin: name => void findLocks().then(locks => locks?.request(name, () => new Promise(() => {}))),
  whenLeft: (name, act) => void findLocks().then(locks => (locks ? locks.request(name, act) : act())),
}
