// The contact form. The browser checks the fields, and its messages are shown beside them.
import type { VNode } from 'preact'
import { type ComponentDefinition, defineComponent, keys, runTimeCompData, skinBasedComp } from '../../componentsCore'
import { element } from '../../componentsCore/element'
import { isRecord } from '../../helpers/records'
import { isAlike } from '../../model-runtime'
import { contactActivity, type FilledField } from './activity'
import type { FormField } from './props'

type Input = HTMLInputElement | HTMLTextAreaElement
type Stage = 'open' | 'sending' | 'sent' | 'failed' | 'incomplete'

const PATIENCE = 20_000
/** Browsers accept an address without a dot, such as "ann@gmail", which nobody can answer. */
const email = { type: 'email', pattern: '.+@.+\\..+' }
const kinds: Readonly<Record<string, object>> = {
  name: { autocomplete: 'name' },
  email: { ...email, autocomplete: 'email' },
  secondaryEmail: email,
  phone: { type: 'tel', autocomplete: 'tel' },
  address: { autocomplete: 'street-address' },
}

/** Whether the service has the message, and tells its id. Its errors and a network's sign-in page may have a good status. */
const isTaken = async (answer: Promise<Response>): Promise<boolean> => {
  try {
    const response = await answer
    const told: unknown = response.ok && (await response.json())
    return isRecord(told) && Boolean(told['activityId'])
  } catch {
    return false
  }
}

const contactForm = (name: string): ComponentDefinition =>
  defineComponent({
    displayName: name,
    statics: { compType: `wysiwyg.viewer.components.${name}` },
    mixins: [skinBasedComp, runTimeCompData],
    propTypes: {
      info: keys.Activity.activityInfo,
      fields: keys.ContactFormDorvoTypes.orderedFields,
      isDynamic: keys.ContactFormDorvoTypes.isDynamicContactForm,
      errorMessage: keys.ContactFormDorvoTypes.errorMessage,
      validationErrorMessage: keys.ContactFormDorvoTypes.validationErrorMessage,
      isPreview: keys.isPreviewMode,
      trackEvent: keys.ContactForm.trackEvent,
      underway: keys.ContactForm.underway,
    },
    members: {} as { sizes?: ResizeObserver },
    getInitialState: () => ({ stage: 'open' as Stage, faults: {} as Readonly<Record<string, string>> }),
    getDefaultSkinName: () => 'wysiwyg.viewer.skins.contactform.VerticalForm',

    /** What the visitor has written is there again when he comes back, or opens the popup again that he has closed. */
    componentDidMount() {
      const written: readonly string[] = this.props.compData?.['written'] ?? []
      const inputs = this.inputs()
      for (const [at, input] of inputs.entries()) input.value ||= written[at] ?? ''
      // Fields that the server drew may have been filled before there was a viewer.
      if (inputs.some(({ value }, at) => value !== (written[at] ?? ''))) this.keepWritten()
      // He has left while his message was on its way.
      if (this.props.underway.has(this.props.id)) void this.awaitAnswer()
      if (!('ResizeObserver' in window)) return
      this.sizes = new ResizeObserver(this.makeRoom)
      this.sizes.observe(this.refs['wrapper'])
    },
    componentWillUnmount() {
      this.sizes?.disconnect()
    },
    /** The visitor can pull the field for a long message higher. What is below the form goes down with its edge. */
    makeRoom(): void {
      const room = this.getRootRef()?.offsetHeight ?? 0
      if (Math.abs(this.refs['wrapper'].offsetHeight - room) > 1) this.registerReLayout()
    },
    keepWritten(): void {
      this.updateData({ written: this.values() })
    },

    shownFields(): readonly FormField[] {
      return this.props.fields.filter(({ hidden }) => hidden)
    },
    inputs(): Input[] {
      return [...(this.refs['wrapper'] as HTMLElement).querySelectorAll<Input>('input, textarea')]
    },
    values(): readonly string[] {
      return this.inputs().map(({ value }) => value)
    },
    /** Checks the fields before sending. Messages of fields that are now valid disappear. */
    check(inputs: readonly Input[]): boolean {
      const faults = {
        ...this.state.faults,
        ...Object.fromEntries(inputs.map(input => [input.id, input.validationMessage])),
      }
      this.setState({ faults })
      return inputs.every(input => input.validity.valid)
    },

    async send(event: Event) {
      event.preventDefault()
      const { stage } = this.state
      if (stage === 'sending') return
      const inputs = this.inputs()
      // The second half of a double click can come after the answer. It asks for nothing, and the thanks stand.
      if (stage === 'sent' && inputs.every(({ value }) => !value)) return
      // Blanks are no answer, but the browser accepts them.
      for (const input of inputs) if (input.required && !input.value.trim()) input.value = ''
      if (!this.check(inputs)) {
        this.setState({ stage: 'incomplete' })
        return inputs.find(input => !input.validity.valid)?.focus()
      }
      // Who sends from a field by its keyboard sees the answer, too: it stands beside the button. On phones, this closes
      // the keyboard, which may cover both.
      this.refs['send']?.focus()
      if (this.props.isPreview) return this.setState({ stage: 'sent' })
      const filled = this.shownFields().map(
        ({ fieldType = '', fieldLabel = '' }, at): FilledField => ({
          name: fieldType,
          label: fieldLabel,
          value: inputs[at]?.value ?? '',
        }),
      )
      const { url, body } = contactActivity(this.props.info, filled, this.props.isDynamic)
      const request = { method: 'POST', headers: { 'content-type': 'application/json' }, body: JSON.stringify(body) }
      const arrives = isTaken(fetch(url, { ...request, signal: AbortSignal.timeout?.(PATIENCE) }))
      this.props.underway.set(this.props.id, { values: this.values(), arrives })
      void this.awaitAnswer()
      if (await arrives) this.props.trackEvent('Lead', { label: 'Contact Form' })
    },
    async awaitAnswer() {
      const { id, underway } = this.props
      this.setState({ stage: 'sending' })
      const { values, arrives } = underway.get(id)!
      const isSent = await arrives
      const form = this.refs['wrapper'] as HTMLFormElement | undefined
      // The visitor is on another page by now, and hears the answer when he comes back.
      if (!form) return
      underway.delete(id)
      this.setState({ stage: isSent ? 'sent' : 'failed' })
      // After a failure, the form keeps its values. So it does if the visitor has written on meanwhile.
      if (!isSent || !isAlike(this.values(), values)) return
      this.updateData({ written: [] })
      form.reset()
    },

    field({ fieldType = '', fieldLabel, required }: FormField, at: number): VNode<any> {
      const id = `${this.props.id}field${at}`
      const fault = this.state.faults[id]
      // Otherwise a required field would be called invalid before anybody has written there.
      const described = { 'aria-invalid': Boolean(fault), 'aria-describedby': fault ? `${id}fault` : undefined }
      // A field isn't checked when it loses the focus: a message that appears then could move the button away from the
      // visitor's click.
      const onInput = ({ target }: Event): void => {
        this.keepWritten()
        if (fault) this.check([target as Input])
      }
      const own = { id, name: fieldType, required, onInput, ...described }
      return element(
        'div',
        { key: id, 'data-field': fieldType },
        element('label', { for: id, 'data-is-required': Boolean(required) }, fieldLabel),
        fieldType === 'message'
          ? element('textarea', { ...own, rows: 4 })
          : element('input', { type: 'text', ...kinds[fieldType], ...own }),
        // The browser's language may run in another direction than the form.
        fault && element('p', { id: `${id}fault`, role: 'alert' }, element('bdi', {}, fault)),
      )
    },
    notice(): string {
      const { compData, errorMessage, validationErrorMessage } = this.props
      const { stage, faults } = this.state
      // Who has corrected all marked fields would look for another one.
      if (stage === 'incomplete' && !Object.values(faults).some(Boolean)) return ''
      const texts: Readonly<Record<Stage, string>> = {
        open: '',
        // The line for the answer is there already, so what is below the form moves once at most.
        sending: '\u00a0',
        sent: compData?.['successMessage'] || 'Thank you. Your message is on its way.',
        failed: errorMessage || 'Your message could not be sent. Please try again.',
        incomplete: validationErrorMessage || 'Please look at the marked fields.',
      }
      return texts[stage]
    },

    getSkinProperties() {
      const { compData, isMeshLayoutMechanism } = this.props
      const { stage } = this.state
      return {
        // Where the browser places what is below the form, it must know how high the form is.
        '': { 'data-stage': stage, ...(isMeshLayoutMechanism && { style: { height: 'auto' } }) },
        // The labels tell in which direction the form reads.
        wrapper: { dir: 'auto', noValidate: true, 'aria-invalid': false, onSubmit: this.send },
        fields: { children: this.shownFields().map(this.field) },
        notifications: { role: 'status', children: this.notice() },
        // A button that is really disabled would lose the focus, and who uses the keyboard his place.
        send: { 'aria-disabled': stage === 'sending', children: compData?.['submitButtonLabel'] || 'Send' },
      }
    },
  })

export const contactFormComponents = [contactForm('ContactForm'), contactForm('DynamicContactForm')]
