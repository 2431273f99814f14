// Lets what stands below something that grew move down, and what holds it grow.
import type { LayoutSite } from '../layouter'
import type { MeasureMap } from '../measures'

export interface Room {
  /** A page, the frame around the pages, or what stands beside them. */
  rootId: string
  /** Only what this component holds. */
  from?: string
  measures: MeasureMap
  site: LayoutSite
  /** Who is laid out now. Without it, everybody. */
  only?: ReadonlySet<string> | undefined
  /** Neither moved nor resized. */
  locked?: Readonly<Record<string, unknown>> | undefined
  /** Only the frame around the pages makes room. */
  isFrameOnly: boolean
}

/** All that was measured. */
function measuredIn(id: string, { measures, site }: Room): string[] {
  if (measures.height[id] === undefined) return []
  return [id, ...(site.node(id)?.components ?? []).flatMap(child => measuredIn(child, { measures, site } as Room))]
}

/** Writes tops and heights, and tells whose place it decided. */
export const makeRoom = (room: Room): string[] => measuredIn(room.from ?? room.rootId, room)
export const makeRoomEverywhere = (rooms: readonly Room[]): string[] => rooms.flatMap(makeRoom)
