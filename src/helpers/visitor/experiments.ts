// Experiments: switches that are set for this page view. Their names may be written in capital or small letters.
import { mapKeys } from 'es-toolkit'
import type { Experiments } from '../../page/records'
import { own } from '../records'

interface SiteRecord {
  runningExperiments?: Experiments | undefined
}
/** A record with experiments, such as the page's window. The editor keeps its experiments in `editorModel`. */
interface ExperimentModel {
  rendererModel?: SiteRecord | undefined
  editorModel?: SiteRecord | undefined
}

export interface ExperimentReader {
  getRunningExperiments(model?: ExperimentModel): Experiments
  getValue(name: string, model?: ExperimentModel): string | undefined
  isOpen(name: string, model?: ExperimentModel): boolean
  isMultiValueExperimentOpen(name: string, model?: ExperimentModel): boolean
}

export function createExperiments(defaultModel: ExperimentModel): ExperimentReader {
  const getRunningExperiments = ({ rendererModel, editorModel } = defaultModel): Experiments =>
    (rendererModel ?? editorModel)?.runningExperiments ?? {}
  const getValue = (name: string, model?: ExperimentModel) => experimentValue(getRunningExperiments(model), name)
  const isOpen = (name: string, model?: ExperimentModel) => isOpenValue(getValue(name, model))
  return { getRunningExperiments, getValue, isOpen, isMultiValueExperimentOpen: isOpen }
}

export const isOpenValue = (value: string | undefined): boolean =>
  Boolean(value) && value !== 'old' && value !== 'false'

export const openNames = (experiments: Experiments): string[] =>
  Object.keys(experiments).filter(name => isOpenValue(experiments[name]))

export const experimentValue = (experiments: Experiments, name: string): string | undefined =>
  own(inSmallLetters(experiments), name.toLowerCase())

const known = new WeakMap<Experiments, Experiments>()

/**
 * The experiments with names in small letters. If two names differ only in their case, the one stored in small letters
 * wins.
 */
function inSmallLetters(experiments: Experiments): Experiments {
  const index = known.get(experiments) ?? { ...mapKeys(experiments, (_, name) => name.toLowerCase()), ...experiments }
  known.set(experiments, index)
  return index
}

interface QueryReader {
  getParameterByName(name: string): string
}

/** Applies the experiments in the page's address. For "viewer": `?experiments=a,b&experimentsoff=c&viewerexp=d:7`. */
export function overrideExperiments(experiments: Experiments, query: QueryReader, prefix: string): Experiments {
  const namesIn = (parameter: string) => ownNames(query.getParameterByName(parameter), prefix)
  const pairs = namesOf(query.getParameterByName(`${prefix}exp`)).map(item => {
    const [name = '', value] = item.split(':')
    return [name, value || 'new']
  })
  return {
    ...experiments,
    ...Object.fromEntries(namesIn('experiments').map(name => [name, 'new'])),
    ...Object.fromEntries(namesIn('experimentsoff').map(name => [name, 'old'])),
    ...Object.fromEntries(pairs),
  }
}

const namesOf = (list: string): string[] => list.split(',').filter(Boolean)

/** The names for one program. "viewer:a,b;editor:c" has a list for each program, "a,b" is for all. */
const ownNames = (list: string, prefix: string): string[] =>
  list.includes(':')
    ? list.split(';').flatMap(part => (part.startsWith(`${prefix}:`) ? namesOf(part.slice(prefix.length + 1)) : []))
    : namesOf(list)
