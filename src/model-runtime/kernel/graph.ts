// The basis of all derived values: cells that remember what they have read, and run again only when that has changed.
//
//   write -> markReaders -> settle -> refresh
//
// A write marks the cells that have read the written value, and all cells that depend on them. Nothing runs yet.
// `settle` then refreshes the cells whose results are needed. A cell first refreshes its inputs, and runs only if one
// of them has really changed.
import { isPlainRecord } from './dictionary'

export const enum State {
  Fresh,
  /** An indirect input was marked. The cell must refresh its inputs to know whether it has to run. */
  Unsure,
  Stale,
}

/** The fact that `reader` has read `input`. Each link is in two lists: the reader's inputs and the input's readers. */
interface Link {
  input: Cell
  reader: Cell
  nextInput: Link | undefined
  previousReader: Link | undefined
  nextReader: Link | undefined
}

/** What the cells of one value or collection share. */
export interface Owner {
  /** Absent for cells that are only written, such as those of the input model. */
  compute?(cell: Cell): unknown
  /** The result while computing fails. Without it, the last good result stays, if there is one. */
  instead?(cell: Cell): unknown
  /** A cell turned stale: queue it, or tell the collection that it belongs to. */
  onStale?(cell: Cell): void
  describe(): string
  /** A record tells the readers of its items itself once it is up to date, so a pass refreshes records first. */
  readonly isRecord?: true
  /**
   * Tells the readers of a record which items changed. The graph calls it after the run has ended: a reader that
   * answers during the run would start it again.
   */
  tell?(): void
  /** How many levels of a new result are compared with the old one. Usually it is one: the items. */
  readonly depth?: number | undefined
  /** The key of the item in which a new result differed from the old one last time. */
  changedKey?: string | undefined
}

export class Cell {
  state: State
  value: unknown = undefined
  error: unknown = undefined
  isRunning = false
  isChecking = false
  /** Items that this cell reads have read it in turn, while it was running. */
  isInCircle = false
  /** The number of its current run, and the end of its last one, on the graph's clock. */
  run = 0
  ranAt = 0
  /** The order in which cells got their first results. Inputs get theirs earlier, so they are also refreshed first. */
  order = 0
  /** The run that last read this cell, so that a second read in the same run records nothing. */
  readBy = 0
  inputs: Link | undefined = undefined
  lastInput: Link | undefined = undefined
  readers: Link | undefined = undefined
  lastReader: Link | undefined = undefined

  constructor(
    readonly owner: Owner,
    /** The cell's key in a collection, or `undefined` for a single value. */
    readonly key: string | undefined,
  ) {
    this.state = owner.compute ? State.Stale : State.Fresh
  }
}

export class Graph {
  private runs = 0
  /** The number of values that were written into cells, and not computed. */
  private writes = 0
  private current: Cell | undefined
  private failed = new Set<Cell>()
  /** The time of each collection's last change. A collection is changed in place, so it stays the same object. */
  private changedAt = new WeakMap<object, number>()

  /** The cell's fresh value. The cell that is computing right now depends on it from here on. */
  read(cell: Cell): unknown {
    const reader = this.current
    if (cell.isRunning) return this.readRunning(cell, reader)
    if (cell.state !== State.Fresh) this.refresh(cell)
    if (reader) this.link(cell, reader)
    return cell.value
  }

  /** The fresh value, without depending on it. */
  peek(cell: Cell): unknown {
    if (cell.isRunning) return this.readRunning(cell, this.current)
    if (cell.state !== State.Fresh) this.refresh(cell)
    return cell.value
  }

  /** Reads without depending on anything: for callbacks and effects. */
  untracked<T>(read: () => T): T {
    const reader = this.current
    this.current = undefined
    try {
      return read()
    } finally {
      this.current = reader
    }
  }

  refresh(cell: Cell): void {
    const { writes } = this
    if (cell.state === State.Unsure) {
      if (cell.isChecking) cell.state = State.Stale
      else this.askInputs(cell)
    }
    if (cell.state === State.Stale) this.run(cell)
    else cell.state = State.Fresh
    if (writes === this.writes) return cell.owner.tell?.()
    // A record was updated on the way, and may have changed items that this cell had read before.
    cell.state = State.Stale
    this.refresh(cell)
  }

  /**
   * Refreshes the inputs in the order of reading: a later one may only be valid while the earlier ones don't change.
   */
  private askInputs(cell: Cell): void {
    cell.isChecking = true
    for (let link = cell.inputs; link && cell.state === State.Unsure; link = link.nextInput) {
      if (link.input.isRunning) cell.state = State.Stale
      else if (link.input.state !== State.Fresh) this.refresh(link.input)
    }
    cell.isChecking = false
  }

  /** Replaces the value of a cell that isn't computed. */
  write(cell: Cell, value: unknown): void {
    cell.value = value
    if (!cell.readers) return
    this.writes++
    this.markReaders(cell, State.Stale)
  }

  markReaders(cell: Cell, state: State): void {
    for (let link = cell.readers; link; link = link.nextReader) this.mark(link.reader, state)
  }

  mark(cell: Cell, state: State): void {
    const before = cell.state
    if (before >= state) return
    cell.state = state
    if (before !== State.Fresh) return
    cell.owner.onStale?.(cell)
    this.markReaders(cell, State.Unsure)
  }

  /** Remembers that a container changed in place. */
  touch(container: object): void {
    this.changedAt.set(container, ++this.runs)
  }

  /** Whether `next` is `before` and hasn't changed in place since `before` was computed, at `since`. */
  isSame(before: unknown, next: unknown, since: number): boolean {
    if (!Object.is(before, next)) return false
    return typeof next !== 'object' || next === null || !((this.changedAt.get(next) ?? 0) > since)
  }

  /** Whether the old result can stay, with its identity, because `next` holds the same items. */
  keep(before: unknown, next: unknown, since: number, depth = 1, owner?: Owner): boolean {
    if (!depth || Object.is(before, next)) return this.isSame(before, next, since)
    if (Array.isArray(before) && Array.isArray(next)) {
      if (before.length !== next.length) return false
      // `every` would skip the holes that deleted items leave.
      for (let i = 0; i < next.length; i++) if (!this.keep(before[i], next[i], since, depth - 1)) return false
      return true
    }
    if (!isPlainRecord(before) || !isPlainRecord(next)) return false
    const isKept = (key: string): boolean =>
      Object.hasOwn(before, key) && this.keep(before[key], next[key], since, depth - 1)
    // Mostly the same item changes again, and to list the keys of sixty takes longer than to compare one.
    const likely = owner?.changedKey
    if (likely !== undefined && Object.hasOwn(next, likely) && !isKept(likely)) return false
    const keys = Object.keys(next)
    const changed = keys.find(key => !isKept(key))
    if (owner) owner.changedKey = changed
    return changed === undefined && keys.length === Object.keys(before).length
  }

  private run(cell: Cell): void {
    const reader = this.current
    const isFirst = cell.ranAt === 0
    const startedAt = ++this.runs
    this.current = cell
    cell.isRunning = true
    cell.run = startedAt
    cell.lastInput = undefined
    try {
      const next = cell.owner.compute!(cell)
      if (cell.error) cell.error = undefined
      if (isFirst) cell.value = next
      else this.take(cell, next)
    } catch (error) {
      cell.error = error
      this.failed.add(cell)
      this.take(cell, insteadOf(cell))
    } finally {
      cell.order ||= ++this.runs
      cell.ranAt = this.runs
      this.dropUnread(cell)
      if (cell.isInCircle) this.endCircle(cell)
      cell.state = State.Fresh
      cell.isRunning = false
      this.current = reader
    }
  }

  private take(cell: Cell, next: unknown): void {
    if (this.keep(cell.value, next, cell.ranAt, cell.owner.depth, cell.owner)) return
    cell.value = next
    this.markReaders(cell, State.Stale)
  }

  /**
   * Inputs that have read this cell while it was running now run once more with its result. Their new results don't run
   * this cell again, because the circle would never end.
   */
  private endCircle(cell: Cell): void {
    for (let link = cell.inputs; link; link = link.nextInput) {
      const { input } = link
      if (input.state !== State.Fresh && !input.isRunning) this.refresh(input)
    }
    cell.isInCircle = false
  }

  /**
   * The errors to report. Left out are values that have succeeded since, and values that failed only because one of
   * their inputs did. A step that fails for a thousand items is reported once.
   */
  takeErrors(): { error: unknown; name: string }[] {
    if (!this.failed.size) return []
    const first = new Map<Owner, Cell>()
    for (const cell of this.failed) {
      if (cell.error && !first.has(cell.owner) && !lacksInput(cell)) first.set(cell.owner, cell)
    }
    this.failed.clear()
    return [...first.values()].map(cell => ({ error: cell.error, name: cell.owner.describe() }))
  }

  /** Removes a cell that isn't needed any more from its inputs' readers. */
  drop(cell: Cell): void {
    cell.lastInput = undefined
    this.dropUnread(cell)
    cell.state = State.Stale
  }

  private readRunning(cell: Cell, reader: Cell | undefined): unknown {
    // Items may refer to each other in a circle. The one that is still running counts as `undefined`.
    if (cell.key !== undefined) {
      if (reader) this.link(cell, reader)
      const isDone = cell.ranAt >= cell.run
      cell.isInCircle = true
      return isDone ? cell.value : undefined
    }
    const names = `${reader?.owner.describe()} and ${cell.owner.describe()}`
    throw new Error(`These two values need each other: ${names}. Let one of them read less.`)
  }

  private link(input: Cell, reader: Cell): void {
    // The links of the last run are in the order of reading, so the next one is usually the one we need.
    const expected = reader.lastInput ? reader.lastInput.nextInput : reader.inputs
    if (expected?.input === input) {
      input.readBy = reader.run
      reader.lastInput = expected
      return
    }
    if (input.readBy === reader.run) return
    input.readBy = reader.run
    const link: Link = { input, reader, nextInput: expected, previousReader: input.lastReader, nextReader: undefined }
    if (reader.lastInput) reader.lastInput.nextInput = link
    else reader.inputs = link
    reader.lastInput = link
    if (input.lastReader) input.lastReader.nextReader = link
    else input.readers = link
    input.lastReader = link
  }

  private dropUnread(cell: Cell): void {
    let link = cell.lastInput ? cell.lastInput.nextInput : cell.inputs
    if (cell.lastInput) cell.lastInput.nextInput = undefined
    else cell.inputs = undefined
    for (; link; link = link.nextInput) {
      const { input, previousReader, nextReader } = link
      if (previousReader) previousReader.nextReader = nextReader
      else input.readers = nextReader
      if (nextReader) nextReader.previousReader = previousReader
      else input.lastReader = previousReader
    }
  }
}

function lacksInput(cell: Cell): boolean {
  for (let link = cell.inputs; link; link = link.nextInput) if (link.input.error) return true
  return false
}

function insteadOf(cell: Cell): unknown {
  try {
    return cell.owner.instead ? cell.owner.instead(cell) : cell.value
  } catch {
    return cell.value
  }
}
