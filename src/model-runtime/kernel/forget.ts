// Forgets what a model has worked out about things that have left, such as the components of a page. Whoever asks again
// gets it worked out again.
import { kept } from './define'
import type { Cell } from './graph'
import type { AnyModel, ModelCore } from './model'
import { KeptTopic, MappedTopic, type Topic } from './topics'

const core = kept(
  scope => scope as ModelCore,
  model => model,
)

/** Only what nobody reads any more is forgotten. */
export function forget(model: Pick<AnyModel, '$read'>, keys: ReadonlySet<string>): void {
  const { graph, topics } = model.$read(core)
  const dropFrom = (topic: Topic): boolean => {
    const items = itemsOf(topic)
    const unread = [...(items ?? [])].filter(([key, cell]) => keys.has(key) && !cell.readers && !cell.isRunning)
    for (const [key, cell] of unread) {
      graph.drop(cell)
      items!.delete(key)
    }
    return unread.length > 0
  }
  // Most values read others that were defined before them, so the last ones go first. What they have read may be unread
  // then.
  const inTurn = topics.filter(Boolean).reverse()
  while (inTurn.filter(dropFrom).length);
  for (const topic of inTurn) if (topic instanceof KeptTopic) for (const key of keys) topic.made.delete(key)
}

function itemsOf(topic: Topic): Map<string, Cell> | undefined {
  // Where the whole is read, it is made of its items.
  const isNeeded = topic instanceof KeptTopic || (topic instanceof MappedTopic && topic.isWholeRead)
  return isNeeded ? undefined : (topic as Topic & { items: Map<string, Cell> }).items
}
