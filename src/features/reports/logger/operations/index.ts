// Measures how applications load and answer. Packages from outside know it as "suvaro-logger".
export { create, reportAppLoadStarted } from './create'
export { phasesConfig, type SuvaroAppLogger } from './appLogger'
