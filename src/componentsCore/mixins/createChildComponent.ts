// Lets components create components of other types inside their own skin, as a gallery does with its items.
import type { VNode } from 'preact'
import { getChildDorvoTypes, getChildStyleDataFromSkinPart } from '../childProps'
import { defineMixin } from '../defineComponent'
import { keys } from '../keys'
import { compRegistrar } from '../registrar'
import { refTo } from '../renderSkin'
import { skinBasedComp } from './skinBasedComp'

interface ItemData {
  id?: string
  [field: string]: any
}
interface Extra {
  id?: string
  ref?: string
  skinPart?: string
  [prop: string]: unknown
}

export const createChildComponentMixin = defineMixin({
  mixins: [skinBasedComp],
  propTypes: { compFactoryRuntimeState: keys.compFactoryRuntimeState },

  /**
   * Creates a component for a data item. `style` is the name of a part of this component's skin, or a skin and a style
   * id.
   */
  createChildComponent(
    data: ItemData | undefined | null,
    type: string,
    style: string | { skin?: string; styleId: string },
    extra: Extra = {},
  ): VNode | null {
    const { props } = this
    const component = compRegistrar.getCompReactClass(type, false, props.compFactoryRuntimeState)
    const create = component && compRegistrar.getCompClass(type, true, props.compFactoryRuntimeState)
    if (!create) return null
    // Data that isn't stored may have no id.
    const name = data?.id ?? (data && (typeof style === 'string' ? style : extra.id))
    const { structure: _, ref = name, id = name && props.id + name, ...more } = extra
    if (!id) throw new Error('Unable to set child comp id - no data item\\custom id were passed')
    if (!ref) throw new Error('Unable to set child comp ref - no data item\\custom ref were passed')
    const { isHidden, isCollapsed, ...compProp } = props.compProp ?? {}
    return create({
      ...getChildDorvoTypes(component, props),
      compProp,
      compData: data,
      ...(typeof style === 'string'
        ? getChildStyleDataFromSkinPart(style, this.getSkinExports(), props.styleId)
        : style),
      structure: { componentType: type, styleId: props.structure?.styleId ?? '', skinPart: extra.skinPart ?? ref },
      ...more,
      id,
      key: more.key ?? id,
      ref: refTo(this, ref),
    })
  },
})
