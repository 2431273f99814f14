// Mixins that let site code read a form field's state, focus it, and set its validity.
import { defineMixin, type Statics } from '../defineComponent'
import { keys } from '../keys'

/** The methods that site code can call, by the name of the behavior. `params` are passed in this order. */
type Behaviors = Readonly<Record<string, { methodName: string; params?: readonly string[] }>>

/** Shows a part of the component's state to site code, and updates it after every change. */
export const compStateMixin = (publicState: NonNullable<Statics['publicState']>) =>
  defineMixin({
    statics: { publicState },
    propTypes: {
      id: keys.Component.id,
      compProp: keys.Component.compProp,
      compData: keys.Component.compData,
      setCompState: keys.DAL.setCompState,
      removeCompState: keys.DAL.removeCompState,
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
      // A component's own static `publicState` replaces the one given here.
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
  /** Site code shows or enables a field, and then sends the visitor there. By then, the field must have changed. */
  requestFocus() {
    queueMicrotask(() => this.focus?.())
  },
  requestBlur() {
    queueMicrotask(() => this.blur?.())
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
/** Components without a state have one, too. */
const getPublicState = (state: { shouldShowValidationIndication?: boolean } | null) => ({
  shouldShowValidationIndication: state?.shouldShowValidationIndication ?? false,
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
    /** The message can only be set after the update, when the field's element exists. */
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
