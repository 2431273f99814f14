// A text field is as high as its owner wants, and the label stands above that.
import { measureLabelled } from '../../components/fields/labels'
import { setStyle, type Layouter } from '../../layout/layouter'

export const textInputLayout: Layouter<number | undefined> = {
  types: ['wysiwyg.viewer.components.inputs.TextInput'],
  measure(component) {
    const height = measureLabelled(component)
    if (height !== undefined) component.measures.height[component.id] = height
    return height
  },
  patch: ({ node }, height) => height !== undefined && setStyle(node, { height }),
}
