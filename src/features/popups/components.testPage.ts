// Draws the box of a popup in a window of 1000 by 600 pixels.
import { createElement, render } from 'preact'
import { type ComponentDefinition, componentClass, skinsMap } from '../../componentsCore'
import { completeAllElements } from '../../model-runtime/binding/elements'
import { everydaySkins } from '../../skins'
import { closeIconSkins } from './closeButtons'
import { components } from './components'
import type { Docking } from './PopupContainer'

completeAllElements()
skinsMap.addBatch({ ...everydaySkins, ...closeIconSkins })
const PopupContainer = componentClass(components[0]!.definition as ComponentDefinition)

export function placeOf(compProp: Docking, height = 200) {
  document.body.style.cssText = 'margin:0;display:flow-root'
  const style = { position: 'absolute', left: 7, top: 7, width: 400, height }
  render(
    createElement(PopupContainer as any, { id: 'box', styleId: 's', structure: {}, compProp, style }),
    document.body,
  )
  const { left, top, right, bottom } = document.getElementById('box')!.getBoundingClientRect()
  return [left, top, right, bottom]
}

/** Returns the names of the close buttons, and how often each has closed the popup: by pointer, then by key. */
export function useCloseButtons() {
  return components.slice(1).map(({ definition }) => {
    let closed = 0
    const close = () => void closed++
    const Button = componentClass(definition as ComponentDefinition) as any
    render(null, document.body)
    // One of them passes the click handler on to an inner button.
    const props = { onClick: close, closePopupPage: close, compData: { label: 'Close' } }
    render(createElement(Button, { id: 'box', styleId: 's', structure: {}, ...props }), document.body)
    const button = document.querySelector<HTMLElement>('[role=button]')!
    button.click()
    button.dispatchEvent(new KeyboardEvent('keydown', { key: 'Enter', bubbles: true }))
    return [button.ariaLabel ?? button.textContent, button.tabIndex, closed]
  })
}
