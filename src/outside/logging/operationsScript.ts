// The operations logger as a script of its own, for pages that other programs are on: as `suvaroLogger` of the window.
export { setHost } from '../../features/reports/biLogger'
export { create, reportAppLoadStarted } from '../../features/reports/logger/operations'
