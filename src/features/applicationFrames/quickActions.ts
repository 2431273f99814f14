// Applications can have an action in the bar of phones: see `features/quickActions`.
import { isPreview } from '../../view-model/site/site'
import type { WaitingBehavior } from '../componentChanges'
import { tellEvent } from '../frameNotices'
import type { Sender } from './accept'

const BAR = 'QUICK_ACTION_BAR'
const NOTICE = 'notifyWidget'

/** Tells an application when the visitor uses its action, until the returned function is called. */
export function hearQuickAction({ site, frame }: Sender): () => void {
  const { id, application, component } = frame
  const name = application?.appDefinitionId
  if (!name || site.$read(isPreview)) return () => {}
  site.pushRuntimeEvent('behaviors_data', BAR, {
    action: { type: 'comp', name, sourceId: BAR },
    behavior: { type: 'comp', targetId: id, name: NOTICE, params: { sourceId: BAR, action: name } },
  })
  site.registerBehaviorToExecuteListener(id, (behaviors: Readonly<Record<string, WaitingBehavior>>) => {
    for (const { name, params } of Object.values(behaviors)) {
      if (name !== NOTICE) continue
      tellEvent(component, 'QUICK_ACTION_TRIGGERED', { quickAction: String(params?.['action']) })
    }
  })
  return () => {
    site.registerBehaviorToExecuteListener(id, undefined)
    site.$model.RuntimeAspect.runtimeDALInstance?.removeActionsAndBehaviors(BAR, name)
  }
}
