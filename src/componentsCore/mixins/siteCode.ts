// What the site's own code can see and do with a component: its state, focus, validity, data, and scrolling.
import { defineMixin, type Statics } from '../defineComponent'
import { keys } from '../propKeys'
import { compActionMixin } from './baseComp'

/** A behaviour calls a method of the component with the named params, in order. */
export type Behaviors = Readonly<Record<string, { methodName: string; params?: readonly string[] }>>

/** Publishes a part of the component's state after every change. */
export const compStateMixin = (publicState: NonNullable<Statics['publicState']>) =>
  defineMixin({
    statics: { publicState },
    propTypes: {
      id: keys.Component.id, compProp: keys.Component.compProp, compData: keys.Component.compData,
      setCompState: keys.DAL.setCompState, removeCompState: keys.DAL.removeCompState,
    },
    componentDidMount() {
      this.publishState()
    },
    componentDidUpdate() {
      this.publishState()
    },
    componentWillUnmount() {
      this.props.removeCompState(this.props.id)
    },
    publishState() {
      const { id, setCompState, compProp: props, compData: data } = this.props
      // A component may have a rule of its own.
      const { publicState } = this.constructor as Statics
      setCompState(id, publicState!.call(this, this.state, { props, data }))
    },
  })

export const INPUT_FOCUS_BEHAVIORS: Behaviors = {
  focus: { methodName: 'requestFocus' },
  blur: { methodName: 'requestBlur' },
}
export const inputFocusMixin = defineMixin({
  members: {} as { focus?(): void; blur?(): void },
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
  getInitialState: (): { shouldShowValidationIndication?: boolean } => ({}),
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
    return Boolean(this.state.shouldShowValidationIndication)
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
    members: {} as { setCustomValidity?(message: string): void },
    getInitialState: (): { customValidityToSet?: string | undefined } => ({}),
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
    getInitialState: () => ({ validateData: {} as { validity?: { valid: boolean } } }),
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
  mixins: [compActionMixin],
  propTypes: {
    windowScrollEventAspect: keys.SiteAspects.windowScrollEvent,
    compActions: keys.Component.compActions,
    isMobileView: keys.isMobileView,
  },
  getInitialState(): { $mobile?: string } {
    return this.props.isMobileView ? { $mobile: 'mobileView' } : {}
  },
  componentDidMount() {
    if (this.props.compActions?.scroll) this.props.windowScrollEventAspect?.registerToScroll(this)
  },
  componentWillReceiveProps(next) {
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
