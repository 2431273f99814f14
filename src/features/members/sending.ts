// Sends the form of a dialog: checks what was typed, waits for the answer, and shows what went wrong beside its field.
import { defineMixin } from '../../componentsCore'
import { dialogFrame } from './dialogFrame'
import { type Action, type Form, type Values, valuesOf, wrongFields } from './forms'
import { type Code, codeOf } from './service'

interface SendingProps {
  onSubmitCallback?(values: Values): Promise<void>
  onProviderAsk?(provider: string): Promise<object | undefined>
  onTokenMessage?(answer: object, privacyStatus: string): Promise<void>
  [action: Action]: ((email?: string) => Promise<void> | void) | undefined
}
interface SendingState {
  isBusy?: boolean
  isSlow?: boolean
  error?: string | undefined
  errors?: Readonly<Record<string, string | undefined>>
}

/** Milliseconds without an answer after which the dialog says that it still waits. */
const SLOW = 4000

export const sending = defineMixin({
  mixins: [dialogFrame],
  given: {} as SendingProps,
  members: {} as { form: Form; isGone?: boolean; isWaiting?: boolean },
  getInitialState: (): SendingState => ({}),
  componentWillUnmount() {
    this.isGone = true
  },

  typed(): Values {
    return valuesOf(this.form, new FormData(this.refs.form))
  },
  async send(event: SubmitEvent) {
    event.preventDefault()
    if (this.isWaiting) return
    const typed = this.typed()
    const wrong = wrongFields(this.form, typed)
    this.setState({
      error: undefined,
      errors: Object.fromEntries(wrong.map(({ name, error }) => [name, this.text(error!)])),
    })
    if (wrong.length) return this.goToWrongField()
    const { again, ...values } = typed
    const { onSubmit } = this.form
    await this.waitFor(() => (onSubmit ? this.act(onSubmit) : this.props.onSubmitCallback?.(values)))
  },
  goToWrongField() {
    setTimeout(() => this.isGone || this.firstField()?.focus())
  },
  /** Without a function for it, the dialog closes. The next dialog takes over the address that was typed. */
  act(name: Action): Promise<void> | void {
    const act = this.props[name]
    return act ? act(this.typed()['email']) : this.close()
  },
  /** Logs in through another service. The dialog doesn't change while that service's window is open. */
  async comeThrough(provider: string) {
    if (this.isWaiting) return
    this.setState({ error: undefined })
    try {
      const answer = await this.props.onProviderAsk?.(provider)
      const { privacyStatus = 'PRIVATE' } = this.typed()
      if (answer && !this.isGone) await this.waitFor(() => this.props.onTokenMessage?.(answer, privacyStatus))
    } catch (failure) {
      this.tellFailure(codeOf(failure))
    }
  },

  async waitFor(act: () => Promise<void> | void | undefined) {
    // The state follows with the next render, and a quick second press would come before it.
    if (this.isWaiting) return
    this.isWaiting = true
    const timer = setTimeout(() => this.isGone || this.setState({ isSlow: true }), SLOW)
    this.setState({ isBusy: true, error: undefined })
    try {
      await act()
    } catch (failure) {
      this.tellFailure(codeOf(failure))
    }
    clearTimeout(timer)
    this.isWaiting = false
    if (!this.isGone) this.setState({ isBusy: false, isSlow: false })
  },
  /** Shows the error beside the field that caused it, or below the form. */
  tellFailure(code: Code) {
    if (this.isGone) return
    const field = this.form.fields?.find(({ codes }) => codes?.includes(code))
    const error = this.textOfCode(code)
    this.setState(field ? { errors: { [field.name]: error } } : { error })
    if (field) this.goToWrongField()
  },
})
