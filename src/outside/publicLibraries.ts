// Public libraries that external packages write their components with: validators for props, the maker of classes, and
// makers of elements.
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
}
