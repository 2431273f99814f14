// What the server uses of this folder when it draws a page.
export { openServerOperations } from './logger/operations/serverOperations'
export { createViewerLogger } from './logger/viewerLogger'
