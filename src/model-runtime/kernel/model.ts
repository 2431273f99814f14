// A model instance: one input model, the values derived from it, the setters that change it, and the listeners to
// changes.
import { nextTask } from '../../frames/nextTask'
import { own } from '../../helpers/records'
import type { Action, Collection, Effect, Read, Scope, Source } from './define'
import { Cell, Graph } from './graph'
import { InputModel } from './paths'
import { applySetter, type SettersOf, type SetterTable } from './setters'
import { KeptTopic, MappedTopic, type Topic } from './topics'

export type FunctionLibrary = Record<string, (...args: never[]) => unknown>
type Published = Record<string, Source<unknown>>

/** What a function of the library takes, and what it gives. */
export type ArgumentsOf<F> = F extends (...args: infer A) => unknown ? A : never
export type ResultOf<F> = F extends (...args: any[]) => infer R ? R : never
type Call<L> = 0 extends 1 & L
  ? (name: string, ...args: any[]) => unknown
  : <N extends keyof L & string>(name: N, ...args: ArgumentsOf<L[N]>) => ResultOf<L[N]>
export type LibraryOf<Site> = Site extends { readonly $library?: infer L } ? NonNullable<L> : never

/** What every model instance offers. `M` is the type of the input model, `L` the library: its functions by name. */
export interface ModelBase<M, L = any> {
  /** The input model. It is always the object that the model was created with, and only setters write it. */
  readonly $model: M
  /** Reads any value once, without following its changes. */
  readonly $read: Read
  /** Only carries the type of the library. It is never set. */
  readonly $library?: L
  /** Calls a function of the library. */
  readonly $call: Call<L>
  /** Whether the library has a function of this name. */
  readonly $offers: (name: keyof L & string) => boolean
  $startBatch(): void
  $endBatch(): void
  $runInBatch(act: () => void): void
  /**
   * For effects: calls `act` between the changes that they ask for before and after this. It reads the model as it is
   * there, and nobody else does.
   */
  $inBetween(act: () => void): void
  $addListener(listener: () => void): void
  $removeListener(listener: () => void): void
  $setBatchingStrategy(strategy: BatchingStrategy | undefined): void
  /**
   * Changes wait until the returned function is called. Each change calls `isWanted` first, which may end the waiting.
   */
  $hold(isWanted: () => void): () => void
  /**
   * For changes that are in no hurry: resolves once nothing holds the model, in a task of its own. `undefined` if nothing
   * does.
   */
  $whenFree(): Promise<void> | undefined
  /** Starts effects whose code was loaded after the model was created. */
  $startEffects(effects: readonly Effect<unknown>[]): void
  /** Calls `changed` after each pass that changed the value. The returned function stops that. */
  $watch(source: Source<unknown>, changed: () => void): () => void
  /**
   * Calls `changed` after each pass for every changed item that was read before. A collection can have only one
   * watcher.
   */
  $watchItems(source: Collection<unknown>, changed: (key: string) => void): () => void
}
/** A model instance with any library. */
export type AnyModel = Omit<ModelBase<unknown>, '$call' | '$offers' | '$library'>
export type BatchingStrategy = (this: ModelBase<unknown>) => void

export type ModelInstance<M, S extends SetterTable, P extends Published> = ModelBase<M> &
  SettersOf<M, S> & { readonly [N in keyof P]: P[N] extends Source<infer T> ? T : never }

interface ModelOptions<M, S extends SetterTable, P extends Published> {
  model: M
  setters: S
  /** Values that can be read from the instance under these names. They are computed when they are read. */
  published: P
  effects?: readonly Effect<unknown>[]
  library?: FunctionLibrary
  strategy?: BatchingStrategy | undefined
  /** Called with every error that a value, an effect or a listener throws. */
  onError?: (error: unknown, where: string) => void
}

const logError = (error: unknown, where: string): void => console.error(`${where} failed.`, error)

export function createModel<M extends object, S extends SetterTable, P extends Published>(
  options: ModelOptions<M, S, P>,
): ModelInstance<M, S, P> {
  const core = new ModelCore(options.model, options.library ?? {}, options.strategy, options.onError ?? logError)
  const { instance } = core
  for (const [name, setter] of Object.entries(options.setters)) {
    instance[name] = (...args: unknown[]) => core.change({ name, apply: () => applySetter(core.inputs, setter, args) })
  }
  for (const [name, source] of Object.entries(options.published)) {
    Object.defineProperty(instance, name, { enumerable: true, get: () => core.readNow(source) })
  }
  core.start(options.effects ?? [])
  return instance as unknown as ModelInstance<M, S, P>
}

/** Functions that were loaded late, for all instances. Those of an instance's own library go first. */
const sharedFunctions: FunctionLibrary = {}
export const shareFunctions = (functions: FunctionLibrary): void => void Object.assign(sharedFunctions, functions)

/** The input model behind a scope, for the definitions of inputs. */
export const inputsOf = (scope: Scope): InputModel => (scope as ModelCore).inputs
export const instanceOf = (scope: Scope): ModelBase<unknown> =>
  (scope as ModelCore).instance as unknown as ModelBase<unknown>

/** Effects may call setters that start other effects. After this many rounds we take them for an endless circle. */
const MOST_ROUNDS = 100

interface Change {
  name: string
  apply(): void
}

/** Sorts cells for a pass: records first, then by the time of their first result. */
const inTurn = (a: Cell, b: Cell): number =>
  Number(b.owner.isRecord ?? false) - Number(a.owner.isRecord ?? false) || a.order - b.order

export class ModelCore implements Scope {
  readonly graph = new Graph()
  readonly inputs: InputModel
  readonly instance: Record<string, unknown>
  readonly topics: Topic[] = []
  private readonly listeners = new Set<() => void>()
  private readonly fired = new Set<() => void>()
  /** Watched items that may have changed, with their old values. */
  private readonly unsure = new Map<Cell, { before: unknown; changed: (key: string) => void }>()
  private queued: Cell[] = []
  private changes: Change[] = []
  private isBatchOpen = false
  private isPassing = false
  private isWanted: (() => void) | undefined
  private free: Promise<void> | undefined

  constructor(
    model: object,
    private readonly library: FunctionLibrary,
    private strategy: BatchingStrategy | undefined,
    private readonly onError: (error: unknown, where: string) => void,
  ) {
    this.inputs = new InputModel(model, this.graph)
    const { graph, topics } = this
    const scope = this
    // `$(items, undefined)` asks for an item that is not there, never for the whole collection.
    this.read = function (source: Source<unknown>, key?: string | number) {
      const topic = topics[source.index] ?? scope.topic(source)
      if (key === undefined && arguments.length > 1) return undefined
      if (topic instanceof KeptTopic) return topic.get(key as string | undefined)
      return graph.read(key === undefined ? topic.whole : topic.item(typeof key === 'string' ? key : String(key)))
    } as Read
    this.instance = {
      $model: model,
      $read: (...args: [Source<unknown>]) => this.readNow(...args),
      $call: (name: string, ...args: unknown[]) => this.graph.untracked(() => this.call(name, args)),
      $offers: (name: string) => typeof this.functionOf(name) === 'function',
      $startBatch: () => void (this.isBatchOpen = true),
      $endBatch: () => this.endBatch(),
      $runInBatch: (act: () => void) => this.runInBatch(act),
      $inBetween: (act: () => void) => this.change({ name: '$inBetween', apply: act }),
      $addListener: (listener: () => void) => void this.listeners.add(listener),
      $removeListener: (listener: () => void) => void this.listeners.delete(listener),
      $hold: (isWanted: () => void) => this.hold(isWanted),
      $whenFree: () => this.free,
      $setBatchingStrategy: (next: BatchingStrategy | undefined) => void (this.strategy = next),
      $startEffects: (effects: readonly Effect<unknown>[]) => this.start(effects),
      $watch: (source: Source<unknown>, changed: () => void) => this.watch(source, changed),
      $watchItems: (source: Collection<unknown>, changed: (key: string) => void) => this.watchItems(source, changed),
    }
  }

  readonly read: Read

  /** `tests/faults.testPage.ts` replaces this method to make single definitions throw. */
  topic(source: Source<unknown>): Topic {
    return (this.topics[source.index] ??= source.open(this))
  }

  queue(cell: Cell): void {
    this.queued.push(cell)
  }

  private functionOf(name: string): unknown {
    return own(this.library, name) ?? own(this.instance, name) ?? own(sharedFunctions, name)
  }

  call(name: string | Action, args: readonly unknown[]): unknown {
    if (typeof name === 'function') return name.apply(this.instance, [...args])
    const act = this.functionOf(name)
    if (typeof act !== 'function') {
      throw new Error(`There is no library function "${name}". Add it to an aspect's functionLibrary.`)
    }
    return (act as (...all: unknown[]) => unknown).apply(this.instance, [...args])
  }

  readNow(...args: [Source<unknown>]): unknown {
    const result = this.graph.untracked(() => this.read(...args))
    if (!this.isPassing) this.reportErrors()
    return result
  }

  start(effects: readonly Effect<unknown>[]): void {
    for (const effect of effects) {
      const owner = {
        compute: () => this.read(effect),
        describe: effect.name,
        onStale: (cell: Cell) => this.queue(cell),
      }
      this.queued.push(new Cell(owner, undefined))
    }
    this.pass()
  }

  /** Every setter ends here. The change is applied now, or when the current batch or pass has ended. */
  change(change: Change): void {
    this.isWanted?.()
    if (!this.isBatchOpen && !this.isPassing && !this.strategy) {
      change.apply()
      return this.pass()
    }
    this.changes.push(change)
    if (this.isBatchOpen || this.isPassing) return
    this.isBatchOpen = true
    this.strategy!.call(this.instance as unknown as ModelBase<unknown>)
  }

  private hold(isWanted: () => void): () => void {
    this.isBatchOpen = true
    this.isWanted = isWanted
    let tellFree = (): void => {}
    this.free = new Promise(resolve => (tellFree = resolve))
    return () => {
      this.isWanted = undefined
      this.isBatchOpen = false
      this.free = undefined
      this.applyChanges()
      this.pass()
      void nextTask().then(tellFree)
    }
  }

  private endBatch(): void {
    this.isWanted?.()
    if (this.isWanted) return
    if (this.isPassing) throw new Error('Can not end batch in the middle of a batch')
    this.isBatchOpen = false
    if (!this.changes.length) return
    this.applyChanges()
    this.pass()
  }

  private runInBatch(act: () => void): void {
    this.isWanted?.()
    if (this.isPassing || this.isWanted) return act()
    this.isBatchOpen = true
    try {
      act()
    } finally {
      this.endBatch()
    }
  }

  private applyChanges(): void {
    const changes = this.changes
    this.changes = []
    for (const { name, apply } of changes) this.guard(apply, name)
  }

  /**
   * Runs all effects that are due, and repeats this as long as they call setters. Then calls watchers and listeners.
   */
  private pass(): void {
    if (this.isBatchOpen) return
    this.isPassing = true
    try {
      this.settle()
      for (let round = 0; this.changes.length && round < MOST_ROUNDS; round++) {
        this.applyChanges()
        this.settle()
      }
      if (this.changes.length) this.stopRounds()
    } finally {
      this.isPassing = false
    }
    this.reportErrors()
    if (this.fired.size || this.unsure.size || this.listeners.size) this.tellWatchers()
  }

  private tellWatchers(): void {
    const fired = [...this.fired]
    this.fired.clear()
    for (const [cell, { before, changed }] of this.unsure) {
      if (cell.value !== before) fired.push(() => changed(cell.key!))
    }
    this.unsure.clear()
    for (const changed of fired) this.guard(changed, 'A watcher')
    for (const listener of [...this.listeners]) this.guard(listener, 'A listener')
  }

  private stopRounds(): void {
    const names = [...new Set(this.changes.map(({ name }) => name))].join(', ')
    this.changes = []
    const message = `Effects call these setters without end: ${names}. One of them must stop when its work is done.`
    this.onError(new Error(message), 'The model')
  }

  /**
   * Refreshes the queued cells: records first, then in the order in which they first had results, so that each finds
   * its inputs settled. Cells that are queued on the way are sorted in. Otherwise an effect could see old values
   * beside new ones.
   */
  private settle(): void {
    let waiting: Cell[] = []
    for (let next = 0; next < waiting.length || this.queued.length; next++) {
      if (this.queued.length) {
        waiting = [...waiting.slice(next), ...this.queued].sort(inTurn)
        this.queued = []
        next = 0
      }
      this.graph.peek(waiting[next]!)
    }
  }

  private watch(source: Source<unknown>, changed: () => void): () => void {
    let isStarted = false
    let isStopped = false
    const compute = (): void => {
      // The cell may still be in the queue after the watcher has stopped.
      if (isStopped) return
      this.read(source)
      if (isStarted) this.fired.add(changed)
    }
    const cell: Cell = new Cell({ compute, describe: source.name, onStale: () => this.queue(cell) }, undefined)
    this.graph.untracked(() => this.graph.peek(cell))
    isStarted = true
    return () => {
      isStopped = true
      this.fired.delete(changed)
      this.graph.drop(cell)
    }
  }

  private watchItems(source: Collection<unknown>, changed: (key: string) => void): () => void {
    const topic = this.topic(source)
    if (!(topic instanceof MappedTopic)) {
      throw new Error(`The items of ${source.name()} can't be watched. Define it with mapValues or lookUp.`)
    }
    topic.itemWatcher = cell => {
      if (!this.unsure.has(cell)) this.unsure.set(cell, { before: cell.value, changed })
      // The cell is queued each time, because an effect of the same pass may change the item again.
      this.queue(cell)
    }
    return () => void (topic.itemWatcher = undefined)
  }

  private reportErrors(): void {
    for (const { error, name } of this.graph.takeErrors()) this.onError(error, name)
  }

  private guard(act: () => void, where: string): void {
    try {
      act()
    } catch (error) {
      this.onError(error, where)
    }
  }
}
