// Lists that external packages fill when they load, and in which they find what others registered: what components
// need before they can be drawn, aspects of the site, and functions that read props.

import { type ComponentRegistration, compRegistrar, skinsMap } from '../componentsCore'

/** A table whose keys come from packages. It has no built-in names like "constructor". */
type Table<T> = Record<string, T>
const table = <T>(): Table<T> => Object.create(null) as Table<T>

type Constructor = new (...args: never[]) => object
/** Returns what a component asks to have loaded. */
type DataRequirementsChecker = (siteData: unknown, component: object) => object[]

export function createRegistries() {
  const byType = table<DataRequirementsChecker>()
  const byApplication = table<DataRequirementsChecker>()
  const byTypeForAll = table<DataRequirementsChecker>()
  const siteAspects = table<Constructor>()
  const hostAspects = table<Constructor>()
  const fetchers = table<object>()
  return {
    dataRequirementsCheckerRegistrar: {
      registerCheckerForCompType: (type: string, checker: DataRequirementsChecker): void =>
        void (byType[type] = checker),
      getCheckerForCompType: (type: string) => byType[type],
      registerCheckerForAppDefId: (appDefinitionId: string, checker: DataRequirementsChecker): void =>
        void (byApplication[appDefinitionId] = checker),
      getAppDefIdCheckerMap: () => byApplication,
      registerCheckerForAllCompsOfType: (type: string, checker: DataRequirementsChecker): void =>
        void (byTypeForAll[type] = checker),
      getAllCompsOfTypeChecker: (type: string) => byTypeForAll[type],
    },
    siteAspectsRegistry: {
      registerSiteAspect: (name: string, aspect: Constructor): void => void (siteAspects[name] = aspect),
      getSiteAspectConstructor: (name: string) => siteAspects[name],
      getAllAspectConstructors: () => siteAspects,
      registerHostLibsAspect: (name: string, aspect: Constructor): void => void (hostAspects[name] = aspect),
      getHostLibsAspectConstructor: (name: string) => hostAspects[name],
    },
    dorvoTypesFetchersRegistry: {
      registerFetchersNamespace: (namespace: string, found: object): void => void (fetchers[namespace] = found),
      getRegisteredFetchers: () => fetchers,
    },
  }
}

/** Registers components and their skins, unless they are there. Returns them by name. */
export function register(rows: readonly ComponentRegistration[]): Record<string, unknown> {
  for (const { type, definition, skins } of rows) {
    if (compRegistrar.isRegistered(type)) continue
    compRegistrar.register(type, definition)
    skinsMap.addBatch(skins)
  }
  return Object.fromEntries(rows.map(({ definition }) => [definition.displayName, definition]))
}
