// The experiments of this page view. Their names may be written in capital or small letters.
import { isOpenValue, openNames, experimentValue as valueIn } from '../../helpers/visitor/experiments'
import { lookUp, value } from '../../model-runtime'
import { rendererModel } from './inputModel'

const running = value($ => $(rendererModel).runningExperiments ?? {})

/**
 * Experiments aren't listed by name, because each name can be written in several ways. They are looked up
 * when they are read.
 */
const noNames = value((): string[] => [])
export const experimentValue = lookUp(noNames, (name, $) => valueIn($(running), name))
/** Whether an experiment is open: `$(isOpen, 'bv_pinnedRoot')`. */
export const isOpen = lookUp(noNames, (name, $) => isOpenValue($(experimentValue, name)))

export const openExperimentNames = value($ => openNames($(running)))
