// The dialogs of members: one form in a box over the page. What somebody types stays in its fields until it is sent.
import type { VNode } from 'preact'
import { defineComponent, modalLayerMixin, skinBasedComp } from '../../componentsCore'
import { element } from '../../componentsCore/element'
import { own } from '../../helpers/records'
import { type DialogType, dialogNodes } from './dialogNodes'
import { community, type Field, forms } from './forms'
import { type Code, codeOf } from './service'
import { GENERAL_ERROR } from './texts'

type Values = Record<string, string>
interface DialogProps {
  direction: 'ltr' | 'rtl'
  language: string
  translations: Readonly<Record<string, string>>
  notClosable: boolean
  smCollectionExposure?: string
  checkCommunityCheckbox?: boolean
  hasSocialAppInstalled?: boolean
  policies?: readonly { label: string; href: string }[]
  /** Other services that let members in: their names by id. */
  providers?: Readonly<Record<string, string>>
  title?: string
  description?: string
  buttonText?: string
  onCloseDialogCallback(isExit: boolean): void
  onDialogReady?(): void
  onSubmitCallback?(values: Values): Promise<void>
  onProviderAsk?(provider: string): Promise<object | undefined>
  onTokenMessage?(answer: object, privacyStatus: string): Promise<void>
  [call: `on${string}Click`]: (() => Promise<void> | void) | undefined
}
interface DialogState {
  isBusy?: boolean
  isSlow?: boolean
  error?: string | undefined
  errors?: Readonly<Record<string, string | undefined>>
}

/** Milliseconds without an answer after which the dialog says that it still waits. */
const SLOW = 4000

const memberDialog = (type: DialogType) => {
  const form = forms[type]
  return defineComponent({
    displayName: dialogNodes[type].componentType.split('.').at(-1)!,
    statics: { compType: dialogNodes[type].componentType },
    mixins: [modalLayerMixin, skinBasedComp],
    given: {} as DialogProps,
    members: {} as { state: DialogState; isGone?: boolean },
    getDefaultSkinName: () => dialogNodes[type].skin,
    getInitialState: (): DialogState => ({}),

    componentDidMount() {
      const layer: HTMLElement = this.refs['']
      const beside = (inner: Element | null) =>
        [...(inner?.parentElement?.children ?? [])].filter(other => other !== inner)
      this.openLayer([...beside(layer), ...beside(layer.parentElement)])
      this.firstField()?.focus({ preventScroll: true })
      this.props.onDialogReady?.()
    },
    componentWillUnmount() {
      this.isGone = true
      this.closeLayer()
    },
    firstField(): HTMLElement | undefined {
      const { dialog } = this.refs
      return dialog.querySelector('input[aria-invalid=true]') ?? dialog.querySelector('input') ?? dialog
    },
    onEscapeKey() {
      this.close()
    },
    close() {
      if (!this.props.notClosable) this.props.onCloseDialogCallback(true)
    },

    text(key: string): string {
      return own(this.props.translations, key) ?? ''
    },
    /** The text for an error code, or the general one if the code has none. */
    textOfCode(code: Code): string {
      return this.text(`SMForm_Error_${code}`) || this.text(String(code)) || this.text(GENERAL_ERROR)
    },
    fields(): readonly Field[] {
      const { hasSocialAppInstalled, smCollectionExposure } = this.props
      // The checkbox only makes sense where other members can see the profile.
      const hasCommunity = type === 'register' && smCollectionExposure === 'Public' && hasSocialAppInstalled
      return [...(form.fields ?? []), ...(hasCommunity ? [community] : [])]
    },

    async send(event: SubmitEvent) {
      event.preventDefault()
      if (this.state.isBusy) return
      const data = new FormData(event.target as HTMLFormElement)
      const values: Values = Object.fromEntries(
        form.fields?.map(({ name }) => [name, String(data.get(name) ?? '')]) ?? [],
      )
      const wrong = (form.fields ?? []).filter(({ name, isValid }) => isValid && !isValid(values[name]!, values))
      this.setState({
        error: undefined,
        errors: Object.fromEntries(wrong.map(({ name, error }) => [name, this.text(error!)])),
      })
      if (wrong.length) return this.goToWrongField()
      delete values['again']
      if (type === 'register') values['privacyStatus'] = this.privacyStatus()
      await this.waitFor(() => (form.onSubmit ? this.call(form.onSubmit) : this.props.onSubmitCallback?.(values)))
    },
    goToWrongField() {
      setTimeout(() => this.isGone || this.firstField()?.focus())
    },
    privacyStatus(): string {
      return new FormData(this.refs.form).get('privacyStatus') ? 'PUBLIC' : 'PRIVATE'
    },
    /** Logs in through another service. The dialog doesn't change while that service's window is open. */
    async comeThrough(provider: string) {
      if (this.state.isBusy) return
      this.setState({ error: undefined })
      try {
        const answer = await this.props.onProviderAsk?.(provider)
        if (answer && !this.isGone) await this.waitFor(() => this.props.onTokenMessage?.(answer, this.privacyStatus()))
      } catch (failure) {
        this.tellFailure(codeOf(failure))
      }
    },
    call(name: string): Promise<void> | void {
      const act = (this.props as unknown as Record<string, (() => Promise<void> | void) | undefined>)[name]
      return act ? act() : this.close()
    },
    async waitFor(act: () => Promise<void> | void | undefined) {
      const timer = setTimeout(() => this.isGone || this.setState({ isSlow: true }), SLOW)
      this.setState({ isBusy: true, error: undefined })
      try {
        await act()
      } catch (failure) {
        this.tellFailure(codeOf(failure))
      }
      clearTimeout(timer)
      if (!this.isGone) this.setState({ isBusy: false, isSlow: false })
    },
    /** Shows the error beside the field that caused it, or below the form. */
    tellFailure(code: Code) {
      if (this.isGone) return
      const field = form.fields?.find(({ codes }) => codes?.includes(code))
      const error = this.textOfCode(code)
      this.setState(field ? { errors: { [field.name]: error } } : { error })
      if (field) this.goToWrongField()
    },

    getSkinProperties() {
      const { id, direction, language, notClosable, title, description, buttonText } = this.props
      const { isBusy, isSlow, error } = this.state
      const heading = title || (form.title && this.text(form.title))
      const intro = description ?? (form.intro && this.text(form.intro))
      const submit = buttonText ?? (form.submit && this.text(form.submit))
      return {
        '': { onKeyDown: this.preventTabbingOut, dir: direction, lang: language },
        overlay: { onClick: this.close },
        dialog: {
          role: 'dialog',
          'aria-modal': true,
          tabIndex: -1,
          'aria-busy': Boolean(isBusy),
          'aria-labelledby': `${id}${heading ? 'title' : 'description'}`,
          ...(heading && intro && { 'aria-describedby': `${id}description` }),
        },
        xButton: notClosable ? 'remove' : { 'aria-label': this.text('SMContainer_Close'), onClick: this.close },
        title: heading ? { children: heading } : 'remove',
        description: intro ? { children: intro } : 'remove',
        form: { noValidate: true, onSubmit: this.send },
        fields: { children: this.fields().map(this.field) },
        policies: this.policies(),
        error: { role: 'alert', children: error },
        status: { role: 'status', children: isSlow ? this.text('SMForm_Waiting') : undefined },
        submit: submit ? { 'aria-disabled': Boolean(isBusy), children: submit } : 'remove',
        providers: this.providers(),
        links: { children: form.links?.map(([key, call]) => this.link(key, call)) },
      }
    },

    field({ name, label, type: kind, autocomplete }: Field): VNode<any> {
      const id = `${this.props.id}${name}`
      const error = this.state.errors?.[name]
      const isCheckbox = kind === 'checkbox'
      const input = element('input', {
        id,
        name,
        type: kind,
        autocomplete,
        'aria-invalid': Boolean(error),
        ...(error && { 'aria-describedby': `${id}-error` }),
        ...(isCheckbox && { defaultChecked: this.props.checkCommunityCheckbox ?? false }),
      })
      const caption = element('label', { htmlFor: id }, this.text(label))
      const parts = isCheckbox ? [input, caption] : [caption, input]
      return element(
        'div',
        { key: name, 'data-kind': kind },
        ...parts,
        error && element('p', { id: `${id}-error`, role: 'alert' }, error),
      )
    },
    link(key: string, call: string): VNode<any> {
      const onClick = () => this.state.isBusy || this.waitFor(() => this.call(call))
      return element('button', { key, type: 'button', onClick }, this.text(key))
    },
    providers() {
      const providers = Object.entries(this.props.providers ?? {})
      if (!providers.length) return 'remove'
      const label = this.text('SMContainer_Continue_With')
      return {
        children: providers.map(([id, name]) => {
          const onClick = () => this.comeThrough(id)
          return element(
            'button',
            { key: id, type: 'button', onClick },
            label.replace('{0}', () => name),
          )
        }),
      }
    },
    policies() {
      const { policies = [] } = this.props
      if (!policies.length) return 'remove'
      const links = policies.flatMap(({ label, href }, index) => [
        index ? ', ' : ' ',
        element('a', { key: label, href, target: '_blank', rel: 'noopener' }, this.text(label)),
      ])
      return { children: [this.text('SMContainer_Agree'), ...links] }
    },
  })
}

export const memberDialogs = (Object.keys(dialogNodes) as DialogType[]).map(memberDialog)
