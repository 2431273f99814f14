// Component classes by type, and what each of them asks for.
import { mapValues, record, type Collection } from '../../model-runtime'
import type { BuiltClass, PropTypes } from '../../componentsCore/defineComponent'
import { input } from '../input/inputModel'

/** Those that the host made from the loaded packages, under the ones that aspects bring. */
export const compClasses = record($ => ({
  ...$(input('compClasses')),
  ...$(input('AspectCompsContainer'))?.compClasses,
})) as Collection<BuiltClass>

/** Prop names, and the key behind each. Props without a key come from parents. */
export const keysByName = (types: PropTypes | undefined): Readonly<Record<string, string>> =>
  Object.fromEntries(Object.entries(types ?? {}).flatMap(([name, key]) => (key?.id ? [[name, key.id]] : [])))

export const classPropKeysByName = mapValues(compClasses, type => keysByName(type.propTypes))
