// The component classes by type, and the props that each class asks for.
import { idOf } from '../../componentsCore'
import type { BuiltClass, PropTypes } from '../../componentsCore/defineComponent'
import { type Collection, mapValues } from '../../model-runtime'
import { items } from '../input/inputModel'

/** The host fills this from the loaded packages. */
export const compClasses = items('compClasses') as Collection<BuiltClass>

/** The prop key behind each prop name. Props without a key come from parents, and are left out. */
export const keysByName = (types: PropTypes | undefined): Readonly<Record<string, string>> =>
  Object.fromEntries(
    Object.entries(types ?? {}).flatMap(([name, key]) => {
      const id = idOf(key)
      return id ? [[name, id]] : []
    }),
  )

export const classPropKeysByName = mapValues(compClasses, type => keysByName(type.propTypes))
