// The outside services to which the components of external packages report.
export { quvappsClassicsLogger } from './classicsLogger'
export { connectReports } from './connect'
export { lumbraAnalytics } from './lumbraAnalytics'
export { thirdPartyAnalytics } from './ownerServices'
export { ravenUtils } from './ravenUtils'
export { fullStory, storageBridgeWrapper } from './serviceModules'
