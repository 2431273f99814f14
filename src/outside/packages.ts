// The modules that external packages can ask for, by name.

import { createElement } from 'preact'
import { collectFontsFromLoadedCompStyles } from '../componentsCore'
import { DorvoComponent, getRequiredProps } from '../componentsCore/classBase'
import { adapterOf } from '../features/analytics/adapter'
import * as operationsLogger from '../features/reports/logger/operations'
import { zooms } from '../features/zoom/package'
import { animationProperties, create, validateSchema } from './animations/instance'
import { applicationsPackage } from './applications'
import { componentModules, everydayTable } from './componentModules'
import { componentLibrary, componentsCore } from './components'
import { wrappers } from './componentWrappers'
import { constants } from './constants'
import { coreUtils, warmupUtils } from './coreUtils'
import { aspectNames, defineCoreExtension, defineExtension, withActions } from './extensions'
import { forwardRefHOC } from './forwardRef'
import { thirdPartyAnalytics } from './integrations'
import { layoutPackage, layoutUtilsPackage } from './layout/runs'
import { libraryMixins } from './libraryMixins'
import { libraryUtils } from './libraryUtils'
import { mobileLayoutUtils } from './mobileLayout'
import { publicLibraries } from './publicLibraries'
import { domSanitizer, hostComponents, siteComponents } from './siteModules'
import { exportsByName, fixInvalidStyles, skins, skinUtils, styleNodeUtils } from './skinModules'
import { textComponentsUtils } from './textUtils'

/**
 * The little that the two update helpers need from a component: its id and the setters, all taken
 * from its props.
 */
interface Updating {
  props: Record<'setRuntimeCompData' | 'setRuntimeCompProps', (id: string, changes: object) => unknown> & { id: string }
}
/**
 * Puts one module under several names separated by spaces. With 'coreUtilsLib dorvo-core-utils'
 * the result has two keys that hold the same object, not copies, so a change made through one name
 * is visible through the other.
 */
const named = <T>(names: string, module: T): Record<string, T> =>
  Object.fromEntries(names.split(' ').map(name => [name, module]))

/**
 * The getters in this record delay work until a package is asked for. The export at the end adds
 * componentModules by property descriptors for the same reason: spreading that record here would
 * run each of its getters at once. As those properties are defined last, they win if a name occurs
 * in both.
 */
const ownPackages = {
  'suvaro-logger': operationsLogger,
  // Reading window here and not while the module loads lets the record be created where there is
  // no window. The adapter is looked up again on each read.
  get 'lumbra-analytics-adapter'() {
    return adapterOf(window)
  },
  imageZoom: zooms,
  'dorvo-animations': { create, animationProperties, validateSchema },
  // Calls applicationsPackage on each read, so importing the packages alone doesn't run it.
  get tpaComponents() {
    return applicationsPackage()
  },
  ...publicLibraries,
  coreUtils,
  warmupUtils,
  componentsCore,
  mobileLayoutUtils,
  thirdPartyAnalytics,
  'quv-dom-sanitizer': domSanitizer,
  'fesk-components': hostComponents,
  components: siteComponents({
    registerChecker: componentsCore.dataRequirementsCheckerRegistrar.registerCheckerForCompType,
    // The arrow function looks up getRequest at the time of the call and calls it as a method of
    // translationsLoader. Passing the bare function would fix today's one and lose its `this`.
    getRequest: (...request) => coreUtils.translationsLoader.getRequest(...request),
  }),
  'dorvo-components': {
    ...componentLibrary,
    mixins: libraryMixins,
    HOC: wrappers,
    utils: {
      ...componentLibrary.utils,
      skins,
      skinExports: exportsByName,
      skinUtils,
      // Each of these libraries is known by several names.
      ...named('imageClient image-client imageClientLib', coreUtils.imageClient),
      ...named('coreUtilsLib dorvo-core-utils', coreUtils),
      ...named('warmupUtilsLib', warmupUtils),
      createReactElement: createElement,
      skinsRenderer: skins.skinsRenderer,
      collectFontsFromLoadedCompStyles,
      styleNodeUtils,
      fixInvalidStyles,
      textComponentsUtils,
      ...libraryUtils,
    },
    constants: { SITE: coreUtils.siteConstants, MEDIA: coreUtils.mediaConsts },
    // Stays a getter inside the library, so that asking for 'dorvo-components' doesn't yet build
    // the table. Spreading or copying the library would read it.
    get components() {
      return everydayTable()
    },
    DorvoComponent,
    DorvoComponentHelperMethods: {
      getRequiredProps,
      requiredPropTypes: DorvoComponent.propTypes,
      // The helper gets the component itself and passes on the id from its props, so the changes
      // go to that component's own record. The result of the setter is handed back.
      updateData: ({ props }: Updating, data: object): unknown => props.setRuntimeCompData(props.id, data),
      updateProps: ({ props }: Updating, properties: object): unknown =>
        props.setRuntimeCompProps(props.id, properties),
    },
  },
  layout: layoutPackage,
  'layout-utils': layoutUtilsPackage,
  skins,
  skinExports: exportsByName,
  skinUtils,
  // Each of these libraries is known by several names.
  ...named('imageClient image-client imageClientLib', coreUtils.imageClient),
  ...named('coreUtilsLib dorvo-core-utils', coreUtils),
  ...named('warmupUtilsLib', warmupUtils),
  'fesk-main': { constants, aspectNames, defineExtension, defineCoreExtension, withActions, forwardRefHOC },
}

/** The modules by their names. Some register their components when they are read. */
export const packages = Object.defineProperties(
  ownPackages,
  Object.getOwnPropertyDescriptors(componentModules),
) as typeof ownPackages & typeof componentModules
