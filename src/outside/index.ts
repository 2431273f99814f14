// What comes when a page asks for the first package from outside.
export { coreUtils } from './coreUtils'
export { outsideLibrary } from './library'
