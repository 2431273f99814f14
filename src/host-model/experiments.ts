// Experiments of this page view, as the host asks for them.
import { experimentValue, isOpenValue } from '../helpers/visitor/experiments'
import { value, type Read } from './kernel'
import { rendererModel } from './state'

const running = value($ => $(rendererModel).runningExperiments ?? {})

export const isExperimentOpen = ($: Read, name: string): boolean => isOpenValue(experimentValue($(running), name))

const namesOf = ($: Read, test: (text: string) => boolean): string[] =>
  Object.entries($(running)).flatMap(([name, text]) => (test(text) ? [name] : []))
export const openExperimentNames = value($ => namesOf($, isOpenValue))
/** Site code hears of these alone. */
export const newExperimentNames = value($ => namesOf($, text => text === 'new'))
