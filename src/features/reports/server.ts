// What the server uses of this folder when it draws a page.
export { createViewerLogger } from './logger/viewerLogger'
export { openServerOperations } from './logger/operations/serverOperations'
