// The outside services that components of packages report to.
export { ravenUtils } from './ravenUtils'
export { connectReports } from './connect'
