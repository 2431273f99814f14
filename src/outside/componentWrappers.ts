// Wrappers for components of packages that can't use mixins.
import { type ComponentType, createElement } from 'preact'
import { keys } from '../componentsCore'
import { actionEvent } from '../componentsCore/rootProps'
import { forwardRefHOC } from './forwardRef'

const { id, compActions } = keys.Component
const propTypes = { id, compActions, startAction: keys.Behaviors.handleAction, now: keys.Utils.logging.performance.now }

/** Gives a component the function `handleAction`, which starts the owner's action for an event such as "click". */
const withHandleAction = forwardRefHOC(component => {
  const Wrapper = ({ startAction, forwardedRef, ...props }: Record<string, any>) => {
    const handleAction = (name: string, event?: object): void => {
      const action = props['compActions']?.[name]
      if (action) startAction?.(action, actionEvent(event, props))
    }
    // Who asks for the viewer's function of this name, as components with our base class do, gets that one.
    return createElement(component as ComponentType, { handleAction, ...props, ref: forwardedRef } as object)
  }
  return Object.assign(Wrapper, { propTypes })
})

export const wrappers = {
  withHandleAction,
  /** The viewer calls the methods that behaviors name on the component itself. */
  withBehaviors: <Component>(component: Component): Component => component,
}
