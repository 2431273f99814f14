// Draws a field, and records what the model and site code are told.
import { createElement, render } from 'preact'
import { everydayComponents } from '../../components'
import { type ComponentRegistration, compRegistrar, skinsMap } from '../../componentsCore'
import { completeAllElements } from '../../model-runtime/binding/elements'
import { textInputSkins } from '../../skins/fields/texts'
import { components } from './late'
import { components as lists } from './lists'

completeAllElements()
for (const { type, definition, skins } of [...everydayComponents, ...components, ...lists] as ComponentRegistration[]) {
  compRegistrar.register(type, definition)
  skinsMap.addBatch(skins)
}
skinsMap.addBatch(textInputSkins)

const looks = { TextInput: 'wysiwyg.viewer.skins.appinputs.AppsTextInputSkin', ComboBoxInput: 'ComboBoxInputSkin' }
const actions = ['change', 'blur', 'focus', 'onInput', 'keyPress']

/** `window.field` has the records and an `update` function, which keeps earlier props. */
export function show(kind: keyof typeof looks, props: object, markup = ''): void {
  document.body.innerHTML = markup
  const heard: string[] = []
  const written: string[] = []
  const all = {
    id: 'c',
    styleId: 's',
    structure: {},
    skin: looks[kind],
    setCompState() {},
    removeCompState() {},
    compActions: Object.fromEntries(actions.map(name => [name, { name }])),
    handleAction: ({ name }: { name: string }, { type, target }: { type: string; target: HTMLInputElement }) =>
      void heard.push(name === 'change' ? `${name} ${type} ${target.value}` : name),
    setRuntimeCompData: (_: string, { value }: { value: string }) => void written.push(value),
    ref: (component: unknown) => void (field.component = component),
    ...props,
  }
  const field = {
    heard,
    written,
    component: undefined as unknown,
    update: (change: object) => render(createElement(type as any, Object.assign(all, change)), document.body),
  }
  const type = compRegistrar.getCompReactClass(`wysiwyg.viewer.components.inputs.${kind}`)
  Object.assign(window, { field })
  // Existing markup is adopted, as on the site.
  field.update({})
}
