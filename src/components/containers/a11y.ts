// The attributes for screen readers that a site's owner can set.

interface A11y {
  label?: string
  live?: string
  atomic?: boolean
  current?: string
  hidden?: boolean
  level?: number
  role?: string
  tabindex?: number
}

/** The attributes that are set. Others are left out, because an empty attribute also has a meaning. */
export function a11yProps(a11y: A11y = {}): Record<string, unknown> {
  const { label, live, atomic, current, hidden, level, role, tabindex } = a11y
  const all = {
    'aria-label': label,
    'aria-live': live,
    'aria-atomic': atomic,
    'aria-current': current,
    'aria-hidden': hidden,
    'aria-level': level,
    role,
    tabIndex: tabindex,
  }
  return Object.fromEntries(Object.entries(all).filter(([, value]) => value !== undefined && value !== null))
}

/** For large elements that scripts can focus. They have no focus ring, which would surround half the page. */
export const focusable = { tabIndex: -1, style: { outline: 'none' } }
