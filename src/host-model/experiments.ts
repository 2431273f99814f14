// The experiments that are open in this page view.
import { experimentValue, isOpenValue, openNames } from '../helpers/visitor/experiments'
import { type Read, value } from './kernel'
import { rendererModel } from './state'

const running = value($ => $(rendererModel).runningExperiments ?? {})

export const isExperimentOpen = ($: Read, name: string): boolean => isOpenValue(experimentValue($(running), name))

export const openExperimentNames = value($ => openNames($(running)))
