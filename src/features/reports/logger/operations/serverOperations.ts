// The same operations where the server draws the page. There the hosting service sends them on: it hears them as
// messages.
import { attemptReport } from '../../attemptReport'
import { newId } from '../../browserSession'
import type { ReportingWindow } from '../siteContext'
import { create } from './create'
import { servedFields, viewerFactory } from './viewerEvents'
import type { Operations } from './viewerOperations'

/** The page is drawn with them or without. */
export const openServerOperations = (window: ReportingWindow): Operations | undefined =>
  attemptReport(() => open(window))

function open(window: ReportingWindow): Operations {
  const logger = create('fesk-viewer', {
    presetType: 'FESK', isServerSide: true, phasesConfig: 'SEND_START_AND_FINISH',
    // Many visitors' pages are drawn in one place.
    sessionId: newId(),
    biLoggerFactory: viewerFactory(window, { publishMethod: 'postMessage' }, 'FESK').updateDefaults(
      servedFields(window),
    ),
  })!
  void logger.appLoadStarted()
  return { at: (_, tell) => tell(logger), flushAll() {} }
}
