// What the site's own code can see and do with a component: its state, focus, validity, data, and scrolling.
import { defineMixin, type ComponentDefinition } from '../defineComponent'
import { keys } from '../propKeys'

/** A behaviour calls a method of the component with the named params, in order. */
export type Behaviors = Readonly<Record<string, { methodName: string; params?: readonly string[] }>>

/** Publishes a part of the component's state after every change. */
export const compStateMixin = (
  publicState: (state: any, data: { props: any; data: any }) => unknown,
): ComponentDefinition =>
  defineMixin({
    statics: { publicState },
    propTypes: {
      setCompState: keys.DAL.setCompState,
      removeCompState: keys.DAL.removeCompState,
      id: keys.Component.id,
    },
    componentDidMount() {
      publish(this)
    },
    componentDidUpdate() {
      publish(this)
    },
    componentWillUnmount() {
      this.props.removeCompState(this.props.id)
    },
  })
const publish = (component: any): void => {
  const { id, setCompState, compProp: props, compData: data } = component.props
  setCompState(id, component.constructor.publicState.call(component, component.state, { props, data }))
}

export const INPUT_FOCUS_BEHAVIORS: Behaviors = {
  focus: { methodName: 'requestFocus' },
  blur: { methodName: 'requestBlur' },
}
export const inputFocusMixin = defineMixin({
  requestFocus() {
    this.focus?.()
  },
  requestBlur() {
    this.blur?.()
  },
})

/** Changes that last as long as the page. */
export const runTimeCompData = defineMixin({
  propTypes: {
    id: keys.Component.id,
    setRuntimeCompData: keys.DAL.setCompData,
    setRuntimeCompProps: keys.DAL.setCompProps,
  },
  updateData(data: object) {
    this.props.setRuntimeCompData?.(this.props.id, data)
  },
  updateProps(props: object) {
    this.props.setRuntimeCompProps?.(this.props.id, props)
  },
})

const indication = defineMixin({
  updateValidityIndication(shouldShow: boolean) {
    this.setState({ shouldShowValidationIndication: shouldShow })
  },
  showValidityIndication() {
    this.updateValidityIndication(true)
  },
  hideValidityIndication() {
    this.updateValidityIndication(false)
  },
  shouldShowValidityIndication(): boolean {
    return this.state.shouldShowValidationIndication
  },
})
const getPublicState = ({ shouldShowValidationIndication = false }: { shouldShowValidationIndication?: boolean }) => ({
  shouldShowValidationIndication,
  customValidityToSet: undefined,
})
const updateValidityIndication = { methodName: 'updateValidityIndication', params: ['value'] }

export const validatableMixin = {
  getPublicState,
  VALIDATABLE_BEHAVIORS: {
    setCustomValidity: { methodName: 'requestSetCustomValidity', params: ['customValidity'] },
    updateValidityIndication,
  } satisfies Behaviors,
  validatable: defineMixin({
    mixins: [indication],
    requestSetCustomValidity(message: string) {
      this.setState({ customValidityToSet: message })
    },
    /** The field exists only after the update. */
    componentDidUpdate() {
      const { customValidityToSet } = this.state
      if (typeof customValidityToSet !== 'string' || !this.setCustomValidity) return
      this.setCustomValidity(customValidityToSet)
      this.setState({ customValidityToSet: undefined })
    },
  }),
}

export const validatableWithSyncMixin = {
  getPublicState,
  VALIDATABLE_WITH_SYNC_BEHAVIORS: {
    updateValidityIndication,
    syncValidationData: { methodName: 'syncValidationData', params: ['validateData'] },
  } satisfies Behaviors,
  validatableWithSync: defineMixin({
    mixins: [indication],
    getInitialState: () => ({ validateData: {} }),
    isValid(): boolean {
      return this.state.validateData.validity?.valid ?? true
    },
    getValidity(): unknown {
      return this.state.validateData.validity
    },
    syncValidationData(validateData: object) {
      this.setState({ validateData })
    },
    resetValidity() {
      this.setState({ validateData: {} })
    },
  }),
}

/** A "scroll" action that the site's code listens to. */
export const scrollMixin = defineMixin({
  propTypes: {
    windowScrollEventAspect: keys.SiteAspects.windowScrollEvent,
    compActions: keys.Component.compActions,
    isMobileView: keys.isMobileView,
  },
  getInitialState() {
    return this.props.isMobileView ? { $mobile: 'mobileView' } : {}
  },
  componentDidMount() {
    if (this.props.compActions?.scroll) this.props.windowScrollEventAspect?.registerToScroll(this)
  },
  componentWillReceiveProps(next: Record<string, any>) {
    const had = Boolean(this.props.compActions?.scroll)
    const has = Boolean(next.compActions?.scroll)
    if (had && !has) this.props.windowScrollEventAspect?.unregisterToScroll(this)
    if (has && !had) next.windowScrollEventAspect?.registerToScroll(this)
  },
  componentWillUnmount() {
    if (this.props.compActions?.scroll) this.props.windowScrollEventAspect?.unregisterToScroll(this)
  },
  onScroll({ x, y }: { x: number; y: number }, direction: string) {
    this.handleAction('scroll', { left: x, top: y, direction })
  },
})
