// The site's menu on phones: a drop-down list of all pages.
import type { VNode } from 'preact'
import {
  compRegistrar,
  defineComponent,
  getDorvoTypesByDefinition,
  keys,
  type MenuItem,
  mobileDropDownMenuMixin,
} from '../../componentsCore'
import { ComboBoxInput } from '../fields/ComboBoxInput'

const CHOOSE = 'Choose a page'
const noAction = (): void => {}

export const PageList = defineComponent({
  displayName: 'PageList',
  statics: { compType: 'core.components.PageList' },
  mixins: [mobileDropDownMenuMixin],
  propTypes: {
    ...getDorvoTypesByDefinition(ComboBoxInput),
    compFactoryRuntimeState: keys.compFactoryRuntimeState,
    getTranslatedAriaLabel: keys.Accessibility.getTranslatedAriaLabel,
  },
  given: {} as { menuItems: readonly MenuItem[]; alignText?: string },

  render(): VNode<any> | null {
    const { menuItems, alignText, getTranslatedAriaLabel: translate, ...props } = this.props
    const componentType = ComboBoxInput.statics!.compType!
    const options = this.convertMenuItemsToComboBoxItems(this.flattenMenuItems(menuItems), alignText)
    const value = this.getSelectedPage(options)
    const list = {
      ...props,
      structure: { ...props.structure, componentType },
      compData: { options, value, id: 'navContainer' },
      compProp: {
        class: 'mobileMenuContainer',
        collectionClass: 'mobileCollection',
        textAlignment: alignText,
        textPadding: 20,
        placeholder: { text: translate('AriaLabels', 'PageList_Choose', CHOOSE), value: CHOOSE },
      },
      onSelectionChange: (event: { target: HTMLSelectElement }) => {
        this.onSelectionChange(event)
        // The choice may lead to a place on this page, or to another window.
        event.target.value = value
      },
      setRuntimeCompData: noAction,
      setRuntimeCompProps: noAction,
    }
    return compRegistrar.getCompClass(componentType, true, props.compFactoryRuntimeState)?.(list) ?? null
  },
})
