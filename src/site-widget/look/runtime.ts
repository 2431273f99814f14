// Keeps the style sheets of all parts of the frame in its head, in one order: by depth, so that a part can change the
// look of those that it uses. All scripts of the frame share one runtime.

type Values = Readonly<Record<string, unknown>>
type ClassMap = Readonly<Record<string, string>>
interface AnySheet {
  $id: string
  $depth: number
  $css?: string
}
/** A sheet gives the attributes of an element: its classes, and its states as "data-" attributes. */
interface Sheet extends AnySheet {
  (classes?: string, states?: Values, props?: Values): Record<string, unknown>
  $root: string
  $namespace: string
  $get(name: string): string | undefined
  $cssStates(states?: Values): Record<string, unknown>
}

export function create(
  $root: string,
  $namespace: string,
  classMap: ClassMap,
  $css: string,
  $depth: number,
  $id: string,
): Sheet {
  const $get = (name: string): string | undefined => (Object.hasOwn(classMap, name) ? classMap[name] : undefined)
  const $cssStates = (states: Values = {}): Record<string, unknown> =>
    Object.fromEntries(
      Object.entries(states)
        .filter(([, value]) => value !== undefined && value !== null && value !== false)
        .map(([name, value]) => [`data-${$namespace}-${name}`.toLowerCase(), value]),
    )
  const attributes = (classes = '', states?: Values, props?: Values): Record<string, unknown> => {
    const words = classes.split(/\s+/).filter(Boolean)
    const own = words.map(word => $get(word) ?? word).join(' ')
    const given = Object.entries(props ?? {}).filter(([name]) => name.startsWith('data-'))
    const className = props?.['className'] ? `${own} ${props['className']}` : own
    return { ...$cssStates(states), ...Object.fromEntries(given), ...(className && { className }) }
  }
  const sheet = Object.assign(attributes, { $root, $namespace, $css, $depth, $id, $get, $cssStates })
  // Functions have names of their own, which classes may take.
  for (const [name, value] of Object.entries(classMap))
    Object.defineProperty(sheet, name, { value, configurable: true })
  return sheet
}

export const createTheme = ($css: string, $depth: number, $id: string) => ({ $css, $depth, $id, $theme: true as const })

type SheetWindow = Window & { __drapel_renderer_global_counter?: number }

export class RuntimeRenderer {
  /** In the order in which they apply. */
  styles: AnySheet[] = []
  stylesMap: Record<string, AnySheet> = {}
  window: SheetWindow | undefined
  /** Each runtime in a window marks its own elements. */
  private mark = 'sheet-id'
  private elements = new Map<string, HTMLStyleElement>()

  init(window: SheetWindow): void {
    if (this.window) return
    this.window = window
    const number = window.__drapel_renderer_global_counter ?? 0
    window.__drapel_renderer_global_counter = number + 1
    if (number) this.mark += `-${number}`
    this.update()
  }

  /** Puts the sheets into the head. What stands in its place and hasn't changed isn't touched. */
  update(): void {
    const head = this.window?.document.head
    if (!head) return
    const isOurs = (element: Element | null | undefined): boolean => Boolean(element?.hasAttribute(this.mark))
    let place = [...head.children].find(isOurs)
    for (const sheet of this.styles) {
      const element = this.elementOf(sheet, head.ownerDocument)
      if (element === place) place = place.nextElementSibling ?? undefined
      else head.insertBefore(element, place ?? null)
    }
    while (isOurs(place)) {
      const next = place!.nextElementSibling
      place!.remove()
      place = next ?? undefined
    }
  }
  private elementOf({ $id, $depth, $css = '' }: AnySheet, document: Document): HTMLStyleElement {
    const element = this.elements.get($id) ?? document.createElement('style')
    this.elements.set($id, element)
    element.setAttribute(this.mark, $id)
    element.setAttribute('sheet-depth', String($depth))
    if (element.textContent !== $css) element.textContent = $css
    return element
  }

  /** A sheet with the id of another takes its place. */
  register(sheet: AnySheet): void {
    const old = this.stylesMap[sheet.$id]
    if (old) this.removeStyle(old)
    this.styles.splice(this.findDepthIndex(sheet.$depth) + 1, 0, sheet)
    this.stylesMap[sheet.$id] = sheet
    this.onRegister()
  }
  onRegister = (): void => void this.window?.requestAnimationFrame(() => this.update())

  removeStyle(sheet: AnySheet): void {
    this.styles = this.styles.filter(other => other !== sheet)
    delete this.stylesMap[sheet.$id]
  }
  /** The place of the last sheet that isn't deeper, or -1. */
  findDepthIndex = (depth: number): number => this.styles.findLastIndex(({ $depth }) => $depth <= depth)

  getStyles = (ids: readonly string[], inOrder = false): AnySheet[] =>
    this.sortStyles(
      ids.map(id => this.stylesMap[id]!),
      inOrder,
    )
  sortStyles(sheets: readonly AnySheet[], inOrder = false): AnySheet[] {
    const known = [...sheets]
    if (inOrder) known.sort((a, b) => this.styles.indexOf(a) - this.styles.indexOf(b))
    return known.sort((a, b) => a.$depth - b.$depth)
  }
}

const createRuntime = () => ({ create, createTheme, RuntimeRenderer, $: new RuntimeRenderer() })
type RuntimeWindow = SheetWindow & { __drapel_runtime__?: ReturnType<typeof createRuntime> }

/** The runtime of a window. Its sheets are there at once, so that nothing is seen without them. */
export function runtimeOf(window: RuntimeWindow): ReturnType<typeof createRuntime> {
  window.__drapel_runtime__ ??= createRuntime()
  window.__drapel_runtime__.$.init(window)
  return window.__drapel_runtime__
}
