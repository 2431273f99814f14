// The phases of the start, after the first sight of the button. They keep heavy code away until the page rests, or until
// the visitor wants it.

const names = [
  /** The client of the real-time database is there. */
  'connectivity',
  /** The visitor is about to use the chat, or the page has long been at rest. */
  'interactivity',
] as const
export type Phase = (typeof names)[number]
export type Phases = ReturnType<typeof createPhases>

export function createPhases() {
  const reach = {} as Record<Phase, () => void>
  const reached = Object.fromEntries(
    names.map(name => [name, new Promise<void>(resolve => void (reach[name] = resolve))]),
  ) as Record<Phase, Promise<void>>
  return { reached: (phase: Phase): Promise<void> => reached[phase], reach: (phase: Phase): void => reach[phase]() }
}
