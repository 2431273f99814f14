// The site's own code and that of its applications, as the viewer hears of it. No page has any yet, and nobody waits.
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
