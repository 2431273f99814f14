// What the server asks of this room when it draws a page.
export { createViewerLogger } from './logger/viewerLogger'
export { openServerOperations } from './logger/operations/serverOperations'
