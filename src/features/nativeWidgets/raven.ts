// The older error reporter, which widgets still use. Its calls are chained: `raven.config(place).install()`.
export const ravenOperations = [
  'config',
  'install',
  'uninstall',
  'captureException',
  'captureMessage',
  'captureBreadcrumb',
  'setUserContext',
  'setTagsContext',
  'setExtraContext',
  'clearContext',
  'setRelease',
  'setEnvironment',
  'setDataCallback',
  'setShouldSendCallback',
] as const
export type Raven = Record<(typeof ravenOperations)[number], (...given: any[]) => any>

/** Errors are reported with those of the site. Everything else does nothing. */
export function createRaven(report?: (error: unknown) => void): Raven {
  const idle = (): Raven => raven
  const raven = Object.fromEntries(ravenOperations.map(name => [name, idle])) as Raven
  if (report) raven.captureException = error => (report(error), raven)
  return raven
}
