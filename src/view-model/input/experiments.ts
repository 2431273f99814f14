// Experiments of this page view, by name in any case.
import { isOpenValue } from '../../helpers/visitor/experiments'
import { lookUp, record, value } from '../../model-runtime'
import { rendererModel } from './inputModel'

const running = value($ => $(rendererModel).runningExperiments ?? {})

/** One that the service itself writes in small letters counts before others of that name. */
const experimentsInSmallLetters = record($ => {
  const experiments = $(running)
  return { ...Object.fromEntries(Object.entries(experiments).map(([name, text]) => [name.toLowerCase(), text])), ...experiments }
})

/** Names come in any case, so nobody can list them: each is looked up when somebody asks. */
const noNames = value((): string[] => [])
export const experimentValue = lookUp(noNames, (name, $) => $(experimentsInSmallLetters, name.toLowerCase()))
/** `$(isOpen, 'bv_pinnedRoot')` */
export const isOpen = lookUp(noNames, (name, $) => isOpenValue($(experimentValue, name)))

export const openExperimentNames = value($ => Object.entries($(running)).flatMap(([name, text]) => (isOpenValue(text) ? [name] : [])))
