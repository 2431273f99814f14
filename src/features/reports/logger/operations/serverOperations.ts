// The viewer's operations on the server. The hosting service receives them as messages and sends them.
import { newId } from '../../../../helpers/newId'
import { attemptReport } from '../../attemptReport'
import type { ReportingWindow } from '../siteContext'
import { create } from './create'
import { servedFields, viewerFactory } from './viewerEvents'
import type { Operations } from './viewerOperations'

/** Returns nothing if opening fails: the page is drawn without reports then. */
export const openServerOperations = (window: ReportingWindow): Operations | undefined =>
  attemptReport(() => open(window))

function open(window: ReportingWindow): Operations {
  const logger = create('fesk-viewer', {
    presetType: 'FESK',
    isServerSide: true,
    phasesConfig: 'SEND_START_AND_FINISH',
    // One process draws the pages of many visitors, so each page needs its own session.
    sessionId: newId(),
    biLoggerFactory: viewerFactory(window, { publishMethod: 'postMessage' }, 'FESK').updateDefaults(
      servedFields(window),
    ),
  })!
  void logger.appLoadStarted()
  return { at: (_, tell) => tell(logger), flushAll() {} }
}
