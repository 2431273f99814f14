// The states that a sample can be in. One is shown where the skin has rules for it.

export interface State {
  name: string
  /** Finds the skin's rules for it. */
  rules: RegExp
  /** What its component writes then. */
  root?: Record<string, string>
  /** The same on a field inside. */
  field?: object
}

export const states: readonly State[] = [
  { name: 'hover', rules: /:hover|"(hover|over|rollover)"/, root: { 'data-state': 'over rollover' } },
  { name: 'selected', rules: /"(selected|active)"/, root: { 'data-state': 'selected' } },
  { name: 'focus', rules: /:focus|"focus"/, field: { 'data-preview': 'focus' } },
  {
    name: 'disabled',
    rules: /"disabled"|data-disabled="true"/,
    root: { 'data-disabled': 'true' },
    field: { disabled: true },
  },
  {
    name: 'error',
    rules: /"(error|invalid)"|data-error="true"/,
    root: { 'data-state': 'invalid error', 'data-error': 'true' },
    field: { 'data-preview': 'error' },
  },
  { name: 'in a list', rules: /~="drop"/, root: { 'data-state': 'drop' } },
  { name: 'on phones', rules: /"mobileView"/, root: { 'data-state': 'mobileView' } },
  // Only families that name it have lists that open.
  { name: 'open', rules: /(?!)/ },
]

/** Words of both stand side by side. */
export const withState = (root: Record<string, string> = {}, state: State | undefined): Record<string, string> => ({
  ...root,
  ...state?.root,
  'data-state': [root['data-state'], state?.root?.['data-state']].filter(Boolean).join(' '),
})

/**
 * What only a pointer or the keyboard could bring about, a sample shows all the time. And rules for the whole page stay
 * with their own sample.
 */
export const sampleCss = (css: string, styleId: string): string =>
  css.replace(/:(hover|focus)\b/g, ':is(:$1, [data-show="$1"] *)').replace(/^\*/gm, `.${styleId} *`)
