// What an owner tells screen readers about a component.

export interface A11y {
  label?: string
  live?: string
  atomic?: boolean
  current?: string
  hidden?: boolean
  level?: number
  role?: string
  tabindex?: number
}

/** Only what is set: an empty attribute says something else than none. */
export function a11yProps({ label, live, atomic, current, hidden, level, role, tabindex }: A11y = {}): Record<string, unknown> {
  const all = {
    'aria-label': label, 'aria-live': live, 'aria-atomic': atomic, 'aria-current': current, 'aria-hidden': hidden,
    'aria-level': level, role, tabIndex: tabindex,
  }
  return Object.fromEntries(Object.entries(all).filter(([, value]) => value !== undefined && value !== null))
}

/** For what scripts focus, and clicks beside a link: a ring around half the page tells nobody where they are. */
export const focusable = { tabIndex: -1, style: { outline: 'none' } }
