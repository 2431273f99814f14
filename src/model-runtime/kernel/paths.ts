// The input model: it sets, splices and pushes by path, and tells the readers of each path that was written.
import type { Graph } from './graph'
import { InputTopic } from './topics'

export type Key = string | number
type Container = Record<Key, unknown>

/** The paths that are read, as a tree of their steps. */
interface Place {
  topic?: InputTopic
  below: Map<string, Place>
}

export class InputModel {
  private readonly places: Place = { below: new Map() }

  constructor(
    readonly root: object,
    private readonly graph: Graph,
  ) {}

  topicAt(path: readonly string[], isCollection: boolean, describe: () => string): InputTopic {
    let place = this.places
    for (const step of path) {
      let next = place.below.get(step)
      if (!next) place.below.set(step, (next = { below: new Map() }))
      place = next
    }
    return (place.topic ??= new InputTopic(this.graph, () => valueAt(this.root, path), describe, isCollection))
  }

  /**
   * `undefined` deletes the key. Setting the same object counts as a change too: the caller may have changed it in
   * place.
   */
  set(path: readonly Key[], value: unknown): void {
    const key = path.at(-1)!
    const container = this.writable(path)
    if (value === undefined) delete container[key]
    else container[key] = value
    this.tell(path)
  }

  /** Sets many items of the record at this path. */
  assign(path: readonly Key[], items: Readonly<Record<string, unknown>>): void {
    const container = this.writable([...path, ''])
    const place = this.tellOnTheWay(path)
    for (const key in items) {
      if (items[key] === undefined) delete container[key]
      else if (key !== '__proto__') container[key] = items[key]
    }
    place?.topic?.replaced()
    place?.below.forEach((below, key) => Object.hasOwn(items, key) && tellBelow(below))
  }

  splice(path: readonly Key[], deleteCount: number, items: readonly unknown[]): void {
    const list = this.writable(path) as unknown as unknown[]
    const oldLength = list.length
    // A start after the end counts as the end, and a negative start counts from the end.
    const given = Number(path.at(-1))
    const start = Math.min(given < 0 ? Math.max(oldLength + given, 0) : given, oldLength)
    list.splice(start, deleteCount, ...items)
    const end = items.length === deleteCount ? start + deleteCount : Math.max(oldLength, list.length)
    const above = path.slice(0, -1)
    for (let i = start; i < end; i++) this.tell([...above, i])
  }

  push(path: readonly Key[], item: unknown): void {
    const list = valueAt(this.root, path)
    this.splice([...path, Array.isArray(list) ? list.length : 0], 0, [item])
  }

  /**
   * Returns the record or list that contains the last step of the path. Missing parents are created: a list if the next
   * step is a number, otherwise a record. Plain records that are read as a whole are copied, so that readers can see
   * the change by comparing the objects.
   */
  private writable(path: readonly Key[]): Container {
    let container = this.root as Container
    let place: Place | undefined = this.places
    let isHeld = false
    for (let i = 0; i < path.length - 1; i++) {
      const step = path[i]!
      place = place?.below.get(String(step))
      isHeld ||= place?.topic !== undefined && !place.topic.isCollection
      const isShared = isHeld && !place?.below.size && !place?.topic?.isCollection
      const next = Object.hasOwn(container, step) ? container[step] : undefined
      if (!next) container[step] = typeof path[i + 1] === 'number' ? [] : {}
      else if (isShared) container[step] = Array.isArray(next) ? [...next] : { ...next }
      else this.graph.touch(next)
      if (place?.topic?.isCollection) isHeld = true
      container = container[step] as Container
    }
    return container
  }

  private tell(path: readonly Key[]): void {
    const place = this.tellOnTheWay(path)
    if (place) tellBelow(place)
  }

  private tellOnTheWay(path: readonly Key[]): Place | undefined {
    let place: Place | undefined = this.places
    for (let i = 0; i < path.length && place; i++) {
      const step = String(path[i])
      place.topic?.itemWritten(step)
      place = place.below.get(step)
    }
    return place
  }
}

function tellBelow(place: Place): void {
  place.topic?.replaced()
  place.below.forEach(tellBelow)
}

function valueAt(root: object, path: readonly Key[]): unknown {
  let value: unknown = root
  for (const step of path) {
    if (typeof value !== 'object' || value === null || !Object.hasOwn(value, step)) return undefined
    value = (value as Container)[step]
  }
  return value
}
