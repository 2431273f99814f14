// The height of a text field is that of its input and of the label above.
import { foreseeLabelled, measureLabelled } from '../../components/fields/labels'
import { type Layouter, setStyle } from '../../layout/layouter'

export const textInputLayout: Layouter<number | undefined> = {
  types: ['wysiwyg.viewer.components.inputs.TextInput'],
  measure(component) {
    const height = measureLabelled(component)
    if (height !== undefined) component.measures.height[component.id] = height
    return height
  },
  foresee: foreseeLabelled,
  patch: ({ node }, height) => height !== undefined && setStyle(node, { height }),
}
