// The states of samples. A state is shown if the skin has rules for it.
export interface State {
  name: string
  /** Matches the skin's rules for this state. */
  rules: RegExp
  /** The attributes that the component has in this state. */
  root?: Record<string, string>
  /** The attributes of a field inside the component. */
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
  // Only shown in families that ask for it.
  { name: 'open', rules: /(?!)/ },
]

/** Merges attributes. If both have the same one, its words are joined. */
export const withState = (root: Record<string, string> = {}, state: State | undefined): Record<string, string> => ({
  ...root,
  ...state?.root,
  'data-state': [root['data-state'], state?.root?.['data-state']].filter(Boolean).join(' '),
})

/**
 * Changes a skin's CSS for samples: hover and focus styles are shown permanently, and rules for the whole page only
 * count for their sample.
 */
export const sampleCss = (css: string, styleId: string): string =>
  css.replace(/:(hover|focus)\b/g, ':is(:$1, [data-show="$1"] *)').replace(/^\*/gm, `.${styleId} *`)
