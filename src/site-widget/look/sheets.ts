// The style sheets of the chat. Every module has its own, with class names that no other has. They stand in the head by
// depth: a sheet of a greater depth wins.
import { palette } from './palette'

interface Sheet {
  $id: string
  $depth: number
  $css: string
}

/** Keeps one style element for each sheet in a window, in their order. */
export function createSheets(document: Document) {
  const elements = new Map<string, HTMLStyleElement>()
  const sheets: Sheet[] = []
  return {
    /** A sheet with the id of another takes its place. */
    register(sheet: Sheet): void {
      const old = sheets.findIndex(({ $id }) => $id === sheet.$id)
      if (old >= 0) sheets.splice(old, 1)
      const place = sheets.findLastIndex(({ $depth }) => $depth <= sheet.$depth) + 1
      sheets.splice(place, 0, sheet)
      const element = elements.get(sheet.$id) ?? document.createElement('style')
      elements.set(sheet.$id, element)
      element.setAttribute('sheet-id', sheet.$id)
      element.setAttribute('sheet-depth', String(sheet.$depth))
      if (element.textContent !== sheet.$css) element.textContent = sheet.$css
      const next = sheets[place + 1]
      document.head.insertBefore(element, (next && elements.get(next.$id)) ?? null)
    },
  }
}
type Runtime = ReturnType<typeof createSheets>
type SheetWindow = Window & { __drapel_runtime__?: Runtime }

/** All scripts of the frame share one. */
function runtimeOf(window: SheetWindow): Runtime {
  window.__drapel_runtime__ ??= createSheets(window.document)
  return window.__drapel_runtime__
}

/** Hidden, but read out. */
const shared = ['sr-only'] as const
const sharedCss =
  '.sr-only{position:absolute;width:1px;height:1px;margin:-1px;padding:0;border:0;overflow:hidden;clip-path:inset(50%)}'

/**
 * A module's classes by their short names. In the rules, "$name" stands for a colour of the palette and "%name" for an
 * animation of the module.
 */
export function classes<const Name extends string>(
  namespace: string,
  names: readonly Name[],
  rules: string,
  depth = 1,
): Readonly<Record<Name | 'sr-only', string>> {
  const all: readonly string[] = [...names, ...shared]
  const css = (rules + sharedCss)
    .replace(/\.([a-z][\w-]*)/gi, (whole, name) => (all.includes(name) ? `.${namespace}-${name}` : whole))
    .replace(/%([a-z][\w-]*)/gi, `${namespace}-$1`)
    .replace(/\$([A-Z]\d+(?:-\d+)?)/g, (whole, token) => palette[token] ?? whole)
    .replace(/\n\s*/g, '')
  if (typeof window !== 'undefined') runtimeOf(window).register({ $id: namespace, $depth: depth, $css: css })
  return Object.fromEntries(all.map(name => [name, `${namespace}-${name}`])) as Record<Name | 'sr-only', string>
}

/** The classes whose conditions hold. */
export const when = (conditions: Readonly<Record<string, unknown>>): string =>
  Object.keys(conditions)
    .filter(name => conditions[name])
    .join(' ')
