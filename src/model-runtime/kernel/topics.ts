// A topic holds the cells that a model instance keeps for one defined value: one for the whole, one for each item that
// is read, and one for the list of keys. The five kinds of topics differ in how their cells get their values.
import { dictionary } from './dictionary'
import { Cell, type Graph, type Owner, State } from './graph'

export type Items = Record<string, unknown>

export interface Topic {
  readonly whole: Cell
  /** The keys in order, as texts. The array stays the same until a key comes or goes. */
  readonly keys: Cell
  item(key: string): Cell
}

/** What a topic needs from its model instance. */
export interface Host {
  readonly graph: Graph
  /** Refreshes this cell in the next pass, even if nobody reads it. */
  queue(cell: Cell): void
}

/** A value computed as one piece. An item of it is picked from the result. */
export class ValueTopic implements Topic, Owner {
  readonly whole: Cell
  readonly keys: Cell
  readonly items = new Map<string, Cell>()
  private readonly itemOwner: Owner

  constructor(
    { graph }: Host,
    readonly compute: () => unknown,
    readonly describe: () => string,
    readonly instead?: (cell: Cell) => unknown,
  ) {
    this.whole = new Cell(this, undefined)
    this.keys = new Cell({ describe, compute: () => keysOf(graph.read(this.whole)) }, undefined)
    this.itemOwner = { describe, compute: cell => pick(graph.read(this.whole), cell.key!) }
  }

  item(key: string): Cell {
    return cellIn(this.items, key, this.itemOwner)
  }
}

export interface MappedOptions {
  isList?: boolean
  depth?: number | undefined
  /** The value of an item whose step fails before there was a first result. */
  instead?: unknown
}

/** Items that are computed one by one. An item is computed again only if its inputs have changed and it is read. */
export class MappedTopic implements Topic {
  readonly whole: Cell
  readonly items = new Map<string, Cell>()
  private readonly itemOwner: Owner
  private readonly results: Items
  /** Called with each item that may have changed. */
  itemWatcher: ((cell: Cell) => void) | undefined
  isWholeRead = false
  private knownKeys: readonly string[] = []
  /** The keys of items that have failed and never had a result. */
  private readonly missing = new Set<string>()
  private stale = new Set<Cell>()

  constructor(
    private readonly host: Host,
    readonly keys: Cell,
    step: (key: string) => unknown,
    describe: () => string,
    { isList, depth, instead }: MappedOptions = {},
  ) {
    const { graph } = host
    this.results = isList ? ([] as unknown as Items) : dictionary()
    this.whole = new Cell({ describe, compute: () => this.collect() }, undefined)
    this.itemOwner = {
      describe,
      depth,
      compute: cell => step(cell.key!),
      instead: cell => (cell.ranAt ? cell.value : instead),
      onStale: cell => {
        this.itemWatcher?.(cell)
        if (!this.isWholeRead) return
        this.stale.add(cell)
        graph.mark(this.whole, State.Stale)
      },
    }
  }

  item(key: string): Cell {
    return cellIn(this.items, key, this.itemOwner)
  }

  private collect(): Items {
    const { graph } = this.host
    const keys = (graph.read(this.keys) ?? []) as readonly string[]
    const isFirst = !this.isWholeRead
    this.isWholeRead = true
    const stale = this.stale
    this.stale = new Set()
    let isChanged = keys !== this.knownKeys && !isFirst
    if (keys !== this.knownKeys) this.takeKeys(keys)
    for (const cell of stale) {
      const key = cell.key!
      if (this.items.get(key) !== cell || (!Object.hasOwn(this.results, key) && !this.missing.has(key))) continue
      const value = graph.peek(cell)
      // Another reader may have run the cell already, so we compare with the result that we last collected.
      if (graph.isSame(this.results[key], value, this.whole.ranAt)) continue
      this.put(cell, value)
      isChanged = true
    }
    if (isChanged) graph.touch(this.results)
    return this.results
  }

  private takeKeys(keys: readonly string[]): void {
    const { graph } = this.host
    const wanted = new Set(keys)
    for (const key of this.knownKeys) {
      if (wanted.has(key)) continue
      delete this.results[key]
      const cell = this.items.get(key)
      if (cell && !cell.readers) {
        graph.drop(cell)
        this.items.delete(key)
      }
    }
    if (Array.isArray(this.results)) this.results.length = keys.length
    this.missing.clear()
    for (const key of keys) {
      const cell = this.item(key)
      this.put(cell, graph.peek(cell))
    }
    this.knownKeys = keys
  }

  /**
   * Leaves failed items out of a record, because readers of the whole use all its items. A list keeps their places
   * empty.
   */
  private put(cell: Cell, value: unknown): void {
    if (value === undefined && !Array.isArray(this.results) && isMissing(cell)) this.missing.add(cell.key!)
    else this.results[cell.key!] = value
  }
}

/**
 * Whether an item has no result because its step failed, or the step of its source item. A step reads that item first.
 */
function isMissing(cell: Cell): boolean {
  for (let at: Cell | undefined = cell; at && at.value === undefined; at = at.inputs?.input) if (at.error) return true
  return false
}

/** A record that is computed as a whole. Readers of single items are only updated when these items change. */
export class RecordTopic implements Topic, Owner {
  readonly isRecord = true
  readonly whole = new Cell(this, undefined)
  readonly keys: Cell
  readonly items = new Map<string, Cell>()
  private readonly results: Items = dictionary()
  private readonly itemOwner: Owner
  /** Changed items whose readers don't know yet. */
  private readonly untold = new Map<string, unknown>()

  constructor(
    private readonly host: Host,
    private readonly assemble: () => Items,
    readonly describe: () => string,
    private readonly assembleInstead?: () => Items,
  ) {
    this.keys = new Cell({ describe, compute: () => Object.keys(host.graph.read(this.whole) as Items) }, undefined)
    this.itemOwner = { describe }
  }

  onStale(cell: Cell): void {
    if (this.items.size) this.host.queue(cell)
  }

  item(key: string): Cell {
    const {
      whole,
      host: { graph },
    } = this
    if (whole.isRunning) graph.read(whole)
    if (whole.state !== State.Fresh) graph.peek(whole)
    const known = this.items.get(key)
    if (known) return known
    const cell = cellIn(this.items, key, this.itemOwner)
    cell.value = pick(this.results, key)
    return cell
  }

  compute(cell: Cell): Items {
    return this.take(this.assemble(), cell.ranAt)
  }

  /** The items while computing fails: those of another way to compute them, the last good ones, or none. */
  instead(cell: Cell): Items {
    return this.assembleInstead ? this.take(this.assembleInstead(), cell.ranAt) : this.results
  }

  private take(next: Items, since: number): Items {
    const { graph } = this.host
    if (!since && !this.items.size) return copyInto(this.results, next)
    let isChanged = false
    for (const key of Object.keys(this.results)) {
      if (Object.hasOwn(next, key)) continue
      delete this.results[key]
      this.untold.set(key, undefined)
      isChanged = true
    }
    for (const key of Object.keys(next)) {
      const value = graph.keep(this.results[key], next[key], since) ? this.results[key] : next[key]
      if (Object.hasOwn(this.results, key) && graph.isSame(this.results[key], value, since)) continue
      this.results[key] = value
      this.untold.set(key, value)
      isChanged = true
    }
    if (isChanged && since) graph.touch(this.results)
    return this.results
  }

  tell(): void {
    if (!this.untold.size) return
    const changes = [...this.untold]
    this.untold.clear()
    for (const [key, value] of changes) {
      const cell = this.items.get(key)
      if (cell) this.host.graph.write(cell, value)
    }
  }
}

/** A value in the input model. Setters tell it what they wrote. */
export class InputTopic implements Topic {
  readonly whole: Cell
  readonly keys: Cell
  readonly items = new Map<string, Cell>()
  private readonly owner: Owner

  constructor(
    private readonly graph: Graph,
    private readonly current: () => unknown,
    readonly describe: () => string,
    /**
     * A collection's items are replaced in place. Other records are copied before a change, so that readers can see the
     * change by comparing the objects.
     */
    readonly isCollection: boolean,
  ) {
    this.owner = { describe }
    this.whole = new Cell(this.owner, undefined)
    this.whole.value = current()
    this.keys = new Cell({ describe, compute: () => keysOf(this.current()) }, undefined)
  }

  item(key: string): Cell {
    const known = this.items.get(key)
    if (known) return known
    const cell = cellIn(this.items, key, this.owner)
    cell.value = pick(this.whole.value, key)
    return cell
  }

  itemWritten(key: string): void {
    const container = this.current()
    const cell = this.items.get(key)
    const value = pick(container, key)
    this.graph.write(this.whole, container)
    // Only a new or a removed key makes us list the keys again: there may be thousands.
    if (cell?.value === undefined || value === undefined) this.graph.mark(this.keys, State.Stale)
    if (cell) this.graph.write(cell, value)
  }

  replaced(): void {
    const container = this.current()
    this.graph.write(this.whole, container)
    this.graph.mark(this.keys, State.Stale)
    for (const [key, cell] of this.items) {
      const value = pick(container, key)
      if (value !== cell.value) this.graph.write(cell, value)
    }
  }
}

/** Functions that are made once and never change: one for the whole value, and one for each key. */
export class KeptTopic implements Topic {
  readonly whole: Cell
  readonly keys: Cell
  readonly made = new Map<string | undefined, unknown>()

  constructor(
    private readonly make: (key: string | undefined) => unknown,
    private readonly describe: () => string,
  ) {
    this.whole = new Cell({ describe, compute: () => this.get(undefined) }, undefined)
    this.keys = new Cell({ describe, compute: () => [] }, undefined)
  }

  get(key: string | undefined): unknown {
    let item = this.made.get(key)
    if (item === undefined) this.made.set(key, (item = this.make(key)))
    return item
  }

  item(key: string): Cell {
    return new Cell({ describe: this.describe, compute: () => this.get(key) }, key)
  }
}

function copyInto(results: Items, next: Items): Items {
  for (const key in next) results[key] = next[key]
  return results
}

function cellIn(cells: Map<string, Cell>, key: string, owner: Owner): Cell {
  let cell = cells.get(key)
  if (!cell) cells.set(key, (cell = new Cell(owner, key)))
  return cell
}

const keysOf = (value: unknown): readonly string[] =>
  typeof value === 'object' && value !== null ? Object.keys(value) : []

/**
 * One item of a record. Keys also come from addresses and messages, so inherited names like `constructor` don't count.
 */
const pick = (value: unknown, key: string): unknown =>
  typeof value === 'object' && value !== null && Object.hasOwn(value, key) ? (value as Items)[key] : undefined
