// All that packages from outside may ask for, by the names that they know.
import { componentLibrary, componentsCore } from './components'
import { constants } from './constants'
import { coreUtils, warmupUtils } from './coreUtils'
import { aspectNames, defineCoreExtension, defineExtension, withActions } from './extensions'
import { layoutRegistrations } from './layout/registrations'
import { mobileLayoutUtils } from './mobileLayout'

export const packages = {
  coreUtils, warmupUtils, componentsCore, mobileLayoutUtils,
  'dorvo-components': componentLibrary,
  layout: layoutRegistrations,
  imageClient: coreUtils.imageClient,
  'fesk-main': { constants, aspectNames, defineExtension, defineCoreExtension, withActions },
}
