// What the site's own code can see and do with a field: its state, focus and validity.
import { defineMixin, type Statics } from '../defineComponent'
import { keys } from '../propKeys'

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
