// What comes when a page asks for the first package from outside.
export { outsideLibrary } from './library'
export { connectReports } from './integrations'
export { packages } from './packages'
