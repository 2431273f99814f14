// The outside services to which the components of external packages report.
export { ravenUtils } from './ravenUtils'
export { connectReports } from './connect'
export { lumbraAnalytics } from './lumbraAnalytics'
export { fullStory, storageBridgeWrapper } from './serviceModules'
export { quvappsClassicsLogger } from './classicsLogger'
