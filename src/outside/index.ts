// Everything that external packages need. A page loads it when it requests its first external package.

export { registerCommonComponents } from './componentModules'
export { registerPackage } from './componentPackages'
export { connectReports } from './integrations'
export { componentLayouts } from './layout/componentLayouts'
export { outsideLibrary } from './library'
export { acceptOlderMarkup } from './olderMarkup'
export { packages } from './packages'
export * as props from './props'
