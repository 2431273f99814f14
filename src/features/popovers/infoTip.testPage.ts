// Draws a tip, and two elements that show it.
import { createElement, render } from 'preact'
import { compRegistrar, skinsMap } from '../../componentsCore'
import { completeAllElements } from '../../model-runtime/binding/elements'
import { formSkins } from '../../skins/fields/forms'
import { InfoTip } from './InfoTip'

completeAllElements()

export async function openFor(description: string): Promise<(string | undefined)[]> {
  const type = 'wysiwyg.common.components.InfoTip'
  compRegistrar.register(type, InfoTip)
  skinsMap.addBatch(formSkins)
  document.body.style.margin = '0'
  document.body.innerHTML = '<button style="position:absolute;top:300px;right:0">?</button><div></div>'
  let tip: any
  const props = {
    id: 'tip',
    styleId: 's',
    structure: {},
    skin: 'wysiwyg.viewer.skins.option.InfoTipSkin',
    compData: { content: 'Fired twice' },
    ref: (component: unknown) => void (tip = component),
    style: { position: 'absolute' },
  }
  render(createElement(compRegistrar.getCompReactClass(type) as any, props), document.querySelector('div')!)
  const root = document.getElementById('tip')!
  const state = () => root.dataset['state']
  const seen = [state()]
  tip.showToolTip(
    {},
    { source: { props: { compData: { description } }, refs: { '': document.querySelector('button') } } },
  )
  await new Promise(resolve => setTimeout(resolve, 700))
  seen.push(state())
  const place = root.getBoundingClientRect().bottom <= 301 ? 'above' : 'elsewhere'
  tip.closeToolTip()
  await new Promise(resolve => setTimeout(resolve, 300))
  return [...seen, state(), place]
}
