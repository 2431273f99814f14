// Experiments of this page view, as the host asks for them.
import { experimentValue, isOpenValue, openNames } from '../helpers/visitor/experiments'
import { value, type Read } from './kernel'
import { rendererModel } from './state'

const running = value($ => $(rendererModel).runningExperiments ?? {})

export const isExperimentOpen = ($: Read, name: string): boolean => isOpenValue(experimentValue($(running), name))

export const openExperimentNames = value($ => openNames($(running)))
/** Site code hears of these alone. */
export const newExperimentNames = value($ => $(openExperimentNames).filter(name => $(running)[name] === 'new'))
