// Component classes by type, and what each of them asks for.
import type { BuiltClass, PropTypes } from '../../componentsCore/defineComponent'
import { mapValues, type Collection } from '../../model-runtime'
import { items } from '../input/inputModel'

/** The host makes them from the loaded packages. */
export const compClasses = items('compClasses') as Collection<BuiltClass>

/** Prop names, and the key behind each. Props without a key come from parents. */
export const keysByName = (types: PropTypes | undefined): Readonly<Record<string, string>> =>
  Object.fromEntries(Object.entries(types ?? {}).flatMap(([name, key]) => (key?.id ? [[name, key.id]] : [])))

export const classPropKeysByName = mapValues(compClasses, type => keysByName(type.propTypes))
