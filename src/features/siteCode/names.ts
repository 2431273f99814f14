// The names that site code knows: `EventTypes.DBL_CLICK` is "dblClick".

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

/** Site code without a widget around it acts on the whole page. */
export const globalScopeList = [{ type: 'GLOBAL_SCOPE', id: 'GLOBAL_SCOPE', additionalData: {} }] as const

/** What site code asks of the window or of other pages has to wait until the pages stand. */
export const pagesContainerMethods: readonly string[] = [
  'openPopup', 'openPersistentPopup', 'scrollTo', 'scrollBy', 'focus', 'blur', 'openModal', 'removeModal',
  'getComponentViewportState',
]
