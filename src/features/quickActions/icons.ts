// The default icons of actions.

const drawing = (path: string): string => `<svg viewBox="0 0 24 24"><path d="${path}"/></svg>`

/**
 * The keys are the values of `itemType`, so a new type of contact needs an entry here or its icon
 * stays empty. The paths name no fill, which leaves their colour to the stylesheet.
 */
export const contactIcons: Readonly<Record<string, string>> = {
  phone: drawing(
    'M6.6 3h3l1.5 4.6-2.1 1.7a13 13 0 0 0 5.7 5.7l1.7-2.1 4.6 1.5v3c0 1.6-1.3 2.7-2.9 2.6C10.6 19.4 4.6 13.4 4 5.9 3.9 4.3 5 3 6.6 3z',
  ),
  email: drawing('M3 5h18v1.8l-9 5.7-9-5.7zM3 9v10h18V9l-9 5.7z'),
  address: drawing(
    'M12 2a7 7 0 0 1 7 7c0 5-7 13-7 13S5 14 5 9a7 7 0 0 1 7-7zm0 4.5a2.5 2.5 0 1 0 0 5 2.5 2.5 0 0 0 0-5z',
  ),
  social: drawing(
    'M17 2a3.5 3.5 0 1 1-2.6 5.8l-5 2.9a3.5 3.5 0 0 1 0 2.6l5 2.9a3.5 3.5 0 1 1-.8 1.4' +
      'l-5-2.9a3.5 3.5 0 1 1 0-5.4l5-2.9A3.5 3.5 0 0 1 17 2z',
  ),
  page: drawing('M4 6h16v2H4zm0 5h16v2H4zm0 5h16v2H4z'),
}
