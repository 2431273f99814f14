// A widget that an installed application built with its studio: what is in the kiln now. The site holds a reference to
// it, and the site-assets service sends its components.
import type { PageDocument } from '../../src/page/records'
import { type Box, createStore, type Part } from './document'
import { text, words } from './parts'

/** The application, as the site's table lists it. */
export const kilnWatch = {
  type: 'public',
  applicationId: 9,
  appDefinitionId: 'kiln-watch',
  instance: 'signed-for-kiln-watch',
  instanceId: 'kiln-watch-1',
  appFields: null,
  widgets: {
    firing: {
      widgetId: 'firing',
      widgetUrl: '',
      componentFields: { appStudioFields: { id: 'firing', variations: { calm: {} } } },
    },
  },
} as const

export const firingWidget = (box: Box, mobile: Box): Part => ({
  id: 'firing',
  style: 'reference',
  box,
  mobile,
  data: { type: 'WidgetRef', appDefinitionId: 'kiln-watch', widgetId: 'firing', variationId: 'calm' },
})

/** The answer of the service. */
export function firingDocument(viewMode: string | undefined): PageDocument {
  const store = createStore('kiln-watch')
  const { desktop, mobile } = store.nodes([
    {
      id: 'calm',
      style: 'card',
      box: [0, 0, 400, 92],
      mobile: [0, 0, 280, 84],
      parts: [
        text(words('headingS', 'IN THE KILN NOW', { color: 'clay' }), [20, 14, 360, 22], [16, 10, 248, 22]),
        text(words('headingM', 'Bowls, until Sunday', { tag: 'p' }), [20, 40, 360, 34], [16, 36, 248, 32]),
      ],
    },
  ])
  return { structure: (viewMode === 'mobile' ? mobile : desktop)[0]!, data: store.maps }
}
