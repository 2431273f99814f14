// Lets the program around the viewer, such as an editor, keep the site record in its own store, and see who reads it.
import type { Path } from './paths'

export interface ObservableDataHandlers {
  getByPath(site: object, path: Path, ...flags: boolean[]): unknown
  setByPath(site: object, path: Path, value: unknown): void
  getObservableByPath(site: object, path: Path): unknown
  mergeByPath(site: object, path: Path, record: object): void
  pushByPath(site: object, index: number, list: unknown[], item: unknown, path: Path): void
  removeByPath(site: object, path: Path): void
  getKeysByPath(site: object, path: Path, flag: boolean): string[]
  getItemInPath?(site: object, path: Path): unknown
}

const bySite = new WeakMap<object, ObservableDataHandlers>()
export const handlersOf = (site: unknown): ObservableDataHandlers | undefined => bySite.get(site as object)

export const observableDataHandlers = {
  /** This must happen before anybody asks for the record's data access. */
  setObservableDataHandlers: (site: object, handlers: ObservableDataHandlers): void => void bySite.set(site, handlers),
}
