// The modules that external packages can ask for, by name.
import { adapterOf } from '../features/analytics/adapter'
import * as operationsLogger from '../features/reports/logger/operations'
import { registerZooms } from '../features/zoom/package'
import { animationProperties, create, validateSchema } from './animations/instance'
import { componentLibrary, componentsCore } from './components'
import { constants } from './constants'
import { coreUtils, warmupUtils } from './coreUtils'
import { aspectNames, defineCoreExtension, defineExtension, withActions } from './extensions'
import { layoutRegistrations, registerLayoutFunc } from './layout/registrations'
import { createSiteData } from './layout/siteForLayout'
import { libraryMixins } from './libraryMixins'
import { mobileLayoutUtils } from './mobileLayout'

export const packages = {
  'suvaro-logger': operationsLogger,
  get 'lumbra-analytics-adapter'() {
    return adapterOf(window)
  },
  /** Packages create these components by type, so they must be registered first. */
  get imageZoom() {
    return registerZooms()
  },
  'dorvo-animations': { create, animationProperties, validateSchema },
  coreUtils,
  warmupUtils,
  componentsCore,
  mobileLayoutUtils,
  'dorvo-components': { ...componentLibrary, mixins: libraryMixins },
  layout: layoutRegistrations,
  'layout-utils': { createSiteData, registerLayoutFunc },
  imageClient: coreUtils.imageClient,
  'fesk-main': { constants, aspectNames, defineExtension, defineCoreExtension, withActions },
}
