// What lies above the page, from the bottom up: the `z-index` of everything that is fixed to the window. Things that can
// open each other come in the order in which they do.
export const layers = {
  /** Widgets of applications that keep to an edge of the window. */
  gluedWidgets: 996,
  quickActions: 997,
  /** The page of an application that fills the window. */
  fullPages: 998,
  banner: 999,
  /** On phones the banner stays at the top while the page scrolls. */
  pinnedBanner: 1000,
  /** Menus and boxes that cover the page. */
  openBox: 1002,
  /** Widgets that a visitor has opened on his whole phone. */
  fullScreenWidgets: 2000,
  popovers: 99_998,
  popups: 99_999,
  popoversInPopups: 100_000,
  /** An open picture, also one of a gallery in a popup. */
  picture: 100_001,
  applicationPopups: 100_002,
  /** The modal windows of applications. */
  applicationWindows: 100_003,
  popupsOverWindows: 100_004,
  /** Any of the above can ask the visitor to log in. */
  memberDialogs: 100_005,
  notices: 2_147_483_647,
}

/**
 * The height of the popups' layer, which is what the visitor sees. "100vh" is more while a phone shows its address bar,
 * and less on a tablet that zooms out until a wide page fits.
 */
export const layerHeight = 'var(--layer-height, 100vh)'
