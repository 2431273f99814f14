// The outside services that components of packages report to.
export { ravenUtils } from './ravenUtils'
export { connectReports } from './connect'
export { lumbraAnalytics } from './lumbraAnalytics'
export { fullStory, storageBridgeWrapper } from './serviceModules'
export { quvappsClassicsLogger } from './classicsLogger'
