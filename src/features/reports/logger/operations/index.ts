// Measures how applications load and answer. External packages know this module as "suvaro-logger".
export { create, reportAppLoadStarted } from './create'
export { phasesConfig, type SuvaroAppLogger } from './appLogger'
