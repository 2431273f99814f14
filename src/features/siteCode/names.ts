// Names for site code. For example, `EventTypes.DBL_CLICK` is "dblClick".

const names =
  'click dblClick change blur focus imageChanged imageExpanded onInput itemClicked cellSelect cellEdit rowSelect fetchData dataChange ' +
  'onTimeout onVerify onError onPlay onPause onProgress onEnded autoplayOff autoplayOn playEnded playProgress keyPress screenIn ' +
  'viewportEnter viewportLeave scroll validate setCustomValidity syncValidationData updateValidityIndication message uploadComplete ' +
  'itemReady itemRemoved tagClick quickActionBarItemClicked iconMouseIn onStateChange'

const constantOf = (name: string): string => name.replace(/[A-Z]/g, letter => `_${letter}`).toUpperCase()

export const eventTypeNames: Readonly<Record<string, string>> = {
  ...Object.fromEntries(names.split(' ').map(name => [constantOf(name), name])),
  MOUSE_IN: 'mouseenter',
  MOUSE_OUT: 'mouseleave',
  GOOGLE_MAP_MARKER_CLICKED: 'markerClicked',
  GOOGLE_MAP_CLICKED: 'mapClicked',
}

/** The scope of site code that isn't inside a widget: the whole page. */
export const globalScopeList = [{ type: 'GLOBAL_SCOPE', id: 'GLOBAL_SCOPE', additionalData: {} }] as const

/** The methods that must wait until the pages are drawn, because they concern the window or other pages. */
export const pagesContainerMethods: readonly string[] = [
  'openPopup', 'openPersistentPopup', 'scrollTo', 'scrollBy', 'focus', 'blur', 'openModal', 'removeModal',
  'getComponentViewportState',
]
