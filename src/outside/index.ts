// Everything that external packages need. A page loads it when it requests its first external package.
export { outsideLibrary } from './library'
export { connectReports } from './integrations'
export { packages } from './packages'
