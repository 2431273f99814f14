// Selectors for the states of buttons. The editor can preview each state, by an attribute.
import type { Rules } from '../../componentsCore/skin-utils/format'

/** `hover('%label')` selects the label of a button in that state, `hover()` the button itself. */
const state =
  (...roots: readonly string[]) =>
  (part = ''): string =>
    roots.map(root => (part ? `${root} ${part}` : root)).join(',')

/** Under the pointer, or pressed on a touch screen. */
export const hover = state(
  '%[data-disabled="false"]:active[data-state~="mobile"]',
  '%[data-disabled="false"]:hover[data-state~="desktop"]',
  '%[data-disabled="false"][data-preview~="hover"]',
)
/** The same, for looks that do not know a disabled state. */
export const anyHover = state(
  '%:active[data-state~="mobile"]',
  '%:hover[data-state~="desktop"]',
  '%[data-preview~="hover"]',
)
export const disabled = state('%[data-disabled="true"]', '%[data-preview~="disabled"]')
export const enabled = '%[data-disabled="false"]'

/** Centres the label of a site button and places it by the button's alignment. */
export const flexible = (buttonWidth = 'width:100%;'): Rules => {
  const flex = '%[data-state~="shouldUseFlex"]'
  const both = (root: string): string => `${root} %link,${root} %labelwrapper`
  return {
    '% button%link': buttonWidth,
    [both(flex)]: 'text-align:initial;display:flex;align-items:center;',
    [both(`${flex}[data-state~="center"]`)]: 'justify-content:center;',
    [both(`${flex}[data-state~="left"]`)]: 'justify-content:flex-start;',
    [both(`${flex}[data-state~="right"]`)]: 'justify-content:flex-end;',
  }
}

/** Menu buttons: under the pointer or focused, and the item of the current page. */
export const over = state('%[data-state~="over"]', '%[data-preview~="hover"]')
export const selected = state('%[data-state~="selected"]', '%[data-preview~="active"]')
export const lit = state(
  '%[data-state~="over"]',
  '%[data-state~="selected"]',
  '%[data-preview~="hover"]',
  '%[data-preview~="active"]',
)
/** A button in the drop-down list, not in the bar. */
export const listRow = state('%[data-state~="drop"]')
export const overRow = state(
  '%[data-state~="drop"][data-state~="over"]',
  '%[data-state~="drop"][data-preview~="hover"]',
)
export const selectedRow = state(
  '%[data-state~="drop"][data-state~="selected"]',
  '%[data-state~="drop"][data-preview~="active"]',
)
