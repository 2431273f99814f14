// Event numbers and endpoints for each kind of application.

const kinds = [
  'appLoadStart',
  'loadPhaseFinish',
  'appLoadFinish',
  'interactionStart',
  'interactionEnd',
  'error',
  'resource',
  'loadPhaseStart',
] as const
export type OperationKind = (typeof kinds)[number]

export interface PresetRecord extends Record<OperationKind, { eventId: number }> {
  src: number
  persistentEndpoint: string
  nonPersistentEndpoint: string
  successRateRoot: string
  performanceRoot: string
}

/**
 * Numbers are paired with `kinds` by position, so both lists must keep the same order and length.
 * The first endpoint is the persistent one.
 */
const preset = (endpoints: readonly [string, string], root: string, eventIds: readonly number[]): PresetRecord => ({
  src: 72,
  persistentEndpoint: endpoints[0],
  nonPersistentEndpoint: endpoints[1],
  successRateRoot: `${root}_events`,
  performanceRoot: `${root}_performance`,
  ...(Object.fromEntries(kinds.map((kind, index) => [kind, { eventId: eventIds[index] }])) as Record<
    OperationKind,
    { eventId: number }
  >),
})
/** A preset whose events have consecutive numbers, as most have. */
const family = (endpoint: string, root: string, base: number): PresetRecord =>
  preset(
    [endpoint, endpoint],
    root,
    kinds.map((_, index) => base + index + 1),
  )

/**
 * In `FESK`, base 20 gives `appLoadStart` 21, `loadPhaseFinish` 22 and so on up to
 * `loadPhaseStart` 28. `stepsInShort.ts` repeats some of these numbers and the `src` by hand, so
 * change both together.
 */
const presets = {
  DEFAULT: preset(['performance', 'suv'], 'suvaro', [14, 13, 11, 15, 16, 17, 18, 12]),
  DS: family('ds-performance', 'ds', 30),
  EDITOR: family('editor-performance', 'editor', 40),
  OOI: family('widget-performance', 'suvaro', 60),
  FESK: family('fesk-performance', 'fesk', 20),
  MOBILE: family('mobile-performance', 'suvaro', 50),
}
export type PresetType = keyof typeof presets

export const presetsTypes = Object.fromEntries(Object.keys(presets).map(kind => [kind, kind])) as {
  [K in PresetType]: K
}

/**
 * A missing or unknown kind gets `DEFAULT`. `hasOwn` keeps inherited names such as `toString` from
 * counting as presets.
 */
export const presetLoader = (kind?: string): PresetRecord =>
  Object.hasOwn(presets, kind ?? '') ? presets[kind as PresetType] : presets.DEFAULT

/** Translates a default event number into that of another preset. */
export function renumbered(eventId: unknown, { ...family }: PresetRecord): unknown {
  // With `FESK`, 13 is found as `loadPhaseFinish` and becomes 22. The other presets use no number
  // from 11 to 18, so translating twice does no harm.
  const kind = kinds.find(name => presets.DEFAULT[name].eventId === eventId)
  return kind ? family[kind].eventId : eventId
}
