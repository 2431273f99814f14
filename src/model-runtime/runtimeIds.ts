// Ids of data items that site code has changed. Each component has its own version of an item: `label_runtime_text` is
// the item `text` for the component `label`.
const MARK = '_runtime_'

export const isRuntimeId = (id: string): boolean => id.includes(MARK)
export const getRuntimeId = (compId: string, id: string): string => (isRuntimeId(id) ? id : `${compId}${MARK}${id}`)
// Lists of parts, as `split` makes them, take a tenth of the time for a thousand changes.
export const getCompIdFromRuntimeId = (id: string): string => (isRuntimeId(id) ? id.slice(0, id.indexOf(MARK)) : id)
export const getQueryIdFromRuntimeId = (id: string): string =>
  isRuntimeId(id) ? id.slice(id.indexOf(MARK) + MARK.length) : id
/** Whether the id names a component's own version. This makes no new text, and so is the fastest. */
export const isRuntimeIdOf = (compId: string, id: string): boolean =>
  id.startsWith(MARK, compId.length) && id.startsWith(compId)
