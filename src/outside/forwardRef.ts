// Lets external packages wrap their components, and still reach the component inside by its reference.
import type { ComponentType, Ref } from 'preact'
import { createElement, forwardRef } from 'preact/compat'

/** What the viewer reads of a component's class. */
const statics = [
  'getCompCss',
  'getCompFonts',
  'displayName',
  'compType',
  'dorvoTypesDefinitions',
  'isQaExtension',
  'behaviors',
] as const

type ComponentClass = ComponentType<any> & { propTypes?: object } & { [N in (typeof statics)[number]]?: unknown }
type Wrapper = (component: ComponentClass) => ComponentClass

/** The wrapper gets the reference as `forwardedRef`. Its own statics win over those of the component. */
export const forwardRefHOC =
  (wrap: Wrapper) =>
  (component: ComponentClass): ComponentClass => {
    const wrapped = wrap(component)
    const render = (props: object, forwardedRef: Ref<unknown>) => createElement(wrapped, { ...props, forwardedRef })
    const kept = statics
      .map(name => [name, wrapped[name] || component[name]])
      .filter(([, found]) => found !== undefined)
    return Object.assign(forwardRef(render), Object.fromEntries(kept), {
      propTypes: { ...component.propTypes, ...wrapped.propTypes },
    }) as unknown as ComponentClass
  }
