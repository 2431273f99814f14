// What the viewer is told about site code and the code of applications. No page has such code yet, so nothing waits
// for it.
import { value } from './kernel'
import { input } from './state'

export const isPlatformReady = value(() => true)

export const platformModel = value($ => ({
  platformContextCounter: $(input('platformModel/platformContextCounter')) as number,
  shouldResetMasterPageContext: $(input('inEditMode')),
  hasPlatform: false,
  quvCodeAppApi: {},
  contextsMap: {},
  currentContexts: {},
  compsToExcludeFromRMI: ['SITE_PAGES', 'PAGES_CONTAINER', 'masterPage'],
}))
