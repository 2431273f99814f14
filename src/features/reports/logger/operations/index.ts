// Measures how applications load and answer. External packages know this module as "suvaro-logger".
export { phasesConfig, type SuvaroAppLogger } from './appLogger'
export { create, reportAppLoadStarted } from './create'
