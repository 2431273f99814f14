// The layers of a background as a component, which packages create behind their own content.
import { fillLayersMixin } from '../components/background/fillLayers'
import { defineComponent } from '../componentsCore'

export const Backdrop = defineComponent({
  displayName: 'Backdrop',
  statics: { compType: 'wysiwyg.viewer.components.background.Backdrop' },
  mixins: [fillLayersMixin],
  given: {} as { parentId: string; style?: object; onClick?(): void },
  render(): unknown {
    const { parentId: id, style: bgStyle = {}, onClick } = this.props
    return this.createFillLayers({ id, bgStyle, onClick })
  },
})
