// Experiments of this page view, by name in any case.
import { experimentValue as valueIn, isOpenValue, openNames } from '../../helpers/visitor/experiments'
import { lookUp, value } from '../../model-runtime'
import { rendererModel } from './inputModel'

const running = value($ => $(rendererModel).runningExperiments ?? {})

/** Names come in any case, so nobody can list them: each is looked up when somebody asks. */
const noNames = value((): string[] => [])
export const experimentValue = lookUp(noNames, (name, $) => valueIn($(running), name))
/** `$(isOpen, 'bv_pinnedRoot')` */
export const isOpen = lookUp(noNames, (name, $) => isOpenValue($(experimentValue, name)))

export const openExperimentNames = value($ => openNames($(running)))
