// What comes when a page asks for the first package from outside.
export { outsideLibrary } from './library'
export { packages } from './packages'
