// Libraries that external packages share: validators for props, the maker of classes, makers of elements, and kinds of
// errors.
import { createElement } from 'preact'
import { buildClass } from '../componentsCore/defineComponent'

/** Nobody checks props here. Each validator is a function of its own, because packages put marks on them. */
const validator = () => Object.assign(() => null, { isRequired: () => null })
const kinds = 'any array bigint bool element elementType func node number object string symbol'
const makers = 'arrayOf exact instanceOf objectOf oneOf oneOfType shape'

export const publicLibraries = {
  'prop-types': {
    ...Object.fromEntries(kinds.split(' ').map(name => [name, validator()])),
    ...Object.fromEntries(makers.split(' ').map(name => [name, validator])),
  },
  'create-react-class': buildClass,
  /** `div({ id }, 'text')`, for every tag. */
  'react-dom-factories': new Proxy<Record<string, unknown>>(
    {},
    { get: (_, tag) => (/^[a-z]\w*$/.test(String(tag)) ? createElement.bind(null, tag as string) : undefined) },
  ),
  /** Packages ask for the kinds of errors that they throw by name. Each kind is made when it is first asked for. */
  'quv-errors': new Proxy<Record<string, unknown>>(
    {},
    {
      get: (kinds, name) =>
        /^[A-Z]\w*$/.test(String(name)) ? (kinds[name as string] ??= class extends Error {}) : undefined,
    },
  ),
}
