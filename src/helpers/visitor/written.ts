// An outdated page has to load anew. What the visitor has written there is kept in the page's entry of the history.

/**
 * Lists are left out: many lead to another page or language as soon as something is chosen. The bars of players move by
 * themselves, and what can't be written in is filled by site code.
 */
const FIELDS = ':is(input, textarea):not([type=file], [type=hidden], [type=range], [readonly])'
/** Passwords and card numbers are never kept, nor what browsers are told to forget. */
const SECRETS =
  '[type=password], [autocomplete$=password], [autocomplete^=cc-], [autocomplete=off], [autocomplete=off] *'
/**
 * The site's own fields can be found again. Somebody else's switches, such as those of a cookie notice, aren't ours to
 * press.
 */
const OURS = `#SITE_CONTAINER [id]${FIELDS}`
type Field = HTMLInputElement

const isBox = ({ type }: Field): boolean => /checkbox|radio/.test(type)
const contentOf = (field: Field): string | boolean => (isBox(field) ? field.checked : field.value)
const writtenFields = ({ document }: Window): Field[] =>
  [...document.querySelectorAll<Field>(FIELDS)].filter(
    field => contentOf(field) !== (isBox(field) ? field.defaultChecked : field.defaultValue),
  )

/** Whether the visitor has written something that would be lost. */
export const isFilledIn = (window: Window): boolean => writtenFields(window).length > 0

/** Called before the page is left or loads anew. */
export function keepWritten(window: Window): void {
  const fields = writtenFields(window).filter(field => field.matches(OURS) && !field.matches(SECRETS))
  const written = fields.map(field => [field.id, contentOf(field)])
  try {
    if (written.length) window.history.replaceState({ ...window.history.state, written }, '')
  } catch {
    // The text is too long, or the history has changed too often. The visitor goes on all the same.
  }
}

export function loadAnew(window: Window): void {
  keepWritten(window)
  window.location.reload()
}

/** Fills the fields in again. What the browser has kept, or the visitor has written since, stays. */
export function returnWritten(window: Window): void {
  const { document, history } = window
  const { written, ...state } = (history.state ?? {}) as { written?: [id: string, content: string | boolean][] }
  if (!written) return
  history.replaceState(state, '')
  const filled = writtenFields(window)
  for (const [id, content] of written) {
    const field = document.getElementById(id) as Field | null
    if (!field || filled.includes(field) || contentOf(field) === content) continue
    if (isBox(field)) field.click()
    else {
      field.value = String(content)
      for (const type of ['input', 'change']) field.dispatchEvent(new Event(type, { bubbles: true }))
    }
  }
}
