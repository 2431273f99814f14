// Experiments of this page view, by name in any case.
import { isOpenValue } from '../coreUtils/experiments'
import { lookUp, record, value } from '../model-runtime'
import { rendererModel } from './inputModel'

const running = value($ => $(rendererModel).runningExperiments ?? {})

/** Under their own names and in small letters. */
const experimentsByName = record($ => {
  const experiments = $(running)
  return { ...Object.fromEntries(Object.entries(experiments).map(([name, text]) => [name.toLowerCase(), text])), ...experiments }
})

const noNames = value((): string[] => [])
export const experimentValue = lookUp(noNames, (name, $) => $(experimentsByName, name) ?? $(experimentsByName, name.toLowerCase()))
/** `$(isOpen, 'bv_pinnedRoot')` */
export const isOpen = lookUp(noNames, (name, $) => isOpenValue($(experimentValue, name)))

export const openExperimentNames = value($ => Object.entries($(running)).flatMap(([name, text]) => (isOpenValue(text) ? [name] : [])))
