// States and functions of features that aren't written yet, but are already read or called: there are none now. When you
// write such a feature, remove its entries here.

/** States that don't exist yet. They are all optional, so readers must handle `undefined`. */
export type PlannedStates = {}

type Planned = (...args: any[]) => any
export type PlannedFunctions = Record<never, Planned>
