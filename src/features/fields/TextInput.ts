// A single-line text field.
import { enteredBefore } from '../../components/fields/enteredBefore'
import { faultMixin } from '../../components/fields/faults'
import { labelPart, showsRequired, textPaddingOf } from '../../components/fields/labels'
import {
  compStateMixin,
  defineComponent,
  INPUT_FOCUS_BEHAVIORS,
  inputFocusMixin,
  keys,
  runTimeCompData,
  skinBasedComp,
  textScaleMixin,
  validatableMixin,
} from '../../componentsCore'
import { actionEvent } from '../../componentsCore/rootProps'
import { parseColor } from '../../helpers/look/colors'

const SMALLEST_ON_PHONES = 13
/** Site code answers each letter, on a busy device so many milliseconds later. */
const ANSWER_TIME = 100

/** Skins mark fields that have an error message. */
const validityOf = (message: string | undefined): string => (message ? 'invalid' : 'valid')

/**
 * Site code may put what is typed into another form, such as capitals or groups of digits. The browser then moves the
 * caret to the end. Afterwards, what stood behind the caret does so again.
 */
function caretKeeper(input: Element | undefined): () => void {
  const { value, selectionEnd } = (input ?? {}) as Partial<HTMLInputElement>
  // Fields for numbers and addresses tell no position.
  if (!value || typeof selectionEnd !== 'number' || input !== document.activeElement) return () => {}
  const behind = value.length - selectionEnd
  return () => {
    const field = input as HTMLInputElement
    const at = Math.max(0, field.value.length - behind)
    field.setSelectionRange(at, at)
  }
}

/** Fields with a sign of the browser for its calendar or clock. It is black, and only light in dark fields. */
const hasPicker = /^(?:date|time|month|week)/
function showPickerSign(input: HTMLInputElement): void {
  const { red = 0, green = 0, blue = 0 } = parseColor(getComputedStyle(input).color) ?? {}
  if (red + green + blue > 384) input.style.colorScheme = 'dark'
}

export const TextInput = defineComponent({
  displayName: 'TextInput',
  statics: {
    compType: 'wysiwyg.viewer.components.inputs.TextInput',
    behaviors: { ...validatableMixin.VALIDATABLE_BEHAVIORS, ...INPUT_FOCUS_BEHAVIORS },
  },
  mixins: [
    skinBasedComp,
    runTimeCompData,
    faultMixin,
    compStateMixin(validatableMixin.getPublicState),
    textScaleMixin,
    inputFocusMixin,
  ],
  propTypes: { isResponsive: keys.RendererModel.isResponsive },
  given: {} as { isPreset?: boolean; message?: string; onChange?(event: Event): void },
  getDefaultSkinName: () => 'wysiwyg.viewer.skins.appinputs.AppsTextInputSkin',
  members: {} as {
    /** The latest change that wasn't reported yet. */
    lastChange?: Event | undefined
    isComposing?: boolean
    /** When the visitor has last typed, and whether a letter came just before. */
    typedAt?: number
    isFast?: boolean
    /** What site code has made of a text while the visitor was still composing a word, or typing fast. */
    laterValue?: string | undefined
    pause?: number
  },

  getInitialState(): { value: string; $validity: string } {
    const { id, compData, message } = this.props
    return { value: enteredBefore(`${id}input`) ?? compData?.value ?? '', $validity: validityOf(message) }
  },
  componentDidMount() {
    const { value } = this.state
    if (hasPicker.test(this.refs.input?.type)) showPickerSign(this.refs.input)
    if (value === (this.props.compData?.value ?? '')) return
    this.updateData({ value })
    // The visitor is still typing.
    if (this.refs.input === document.activeElement) this.lastChange = new Event('input')
  },
  componentWillReceiveProps(next) {
    const { compData } = this.props
    if (next.message !== this.props.message) this.setState({ $validity: validityOf(next.message) })
    // Site code may also empty a field with null or undefined.
    const value = next.compData?.value ?? ''
    // While the model doesn't know the latest input yet, its old value must not overwrite it.
    if (value === (compData?.value ?? '')) return
    this.laterValue = undefined
    if (value === this.state.value) return
    this.laterValue = value
    if (value) this.showLaterValue()
    // Site code empties a form that it has sent. The visitor has left nothing out.
    else {
      this.setState({ value })
      this.hideValidityIndication()
    }
  },
  componentWillUnmount() {
    clearTimeout(this.pause)
  },

  field() {
    return this.refs.input
  },
  focus() {
    this.refs.input?.focus()
  },
  blur() {
    this.refs.input?.blur()
  },
  setCustomValidity(message: string) {
    this.refs.input?.setCustomValidity(message)
  },

  showLaterValue(): void {
    clearTimeout(this.pause)
    // Keyboards of phones compose each word. One that changes meanwhile would be written once more with each letter.
    if (!this.laterValue || this.isComposing) return
    // After two fast letters, this may be the answer to the first, and would take the second away.
    const wait = this.isFast ? this.typedAt! + ANSWER_TIME - performance.now() : 0
    if (wait > 0) {
      this.pause = window.setTimeout(this.showLaterValue, wait)
      return
    }
    this.setState({ value: this.laterValue }, caretKeeper(this.refs.input))
    this.laterValue = undefined
  },
  onCompositionEnd() {
    this.isComposing = false
    this.showLaterValue()
  },
  onInput(event: Event) {
    const { value } = event.target as HTMLInputElement
    const { isComposing, inputType } = event as InputEvent
    const now = performance.now()
    this.isComposing = isComposing
    // Browsers that fill in a field tell no type.
    this.isFast = Boolean(inputType) && now - (this.typedAt ?? 0) < ANSWER_TIME
    this.typedAt = now
    if (value !== this.state.value) {
      this.laterValue = undefined
      this.lastChange = event
      this.setState({ value })
      this.updateData({ value })
      this.hideValidityIndication()
    }
    this.handleAction('onInput', event)
  },
  onFocus(event: Event) {
    this.visit(true)
    this.handleAction('focus', event)
  },
  /** Site code hears of one change when the visitor leaves the field. */
  onBlur(event: Event) {
    this.visit(false)
    this.props.onChange?.(event)
    this.handleAction('blur', event)
    this.reportChange()
    this.showValidityIndication()
  },
  /** Browsers and password managers may fill in a field that nobody has entered, so nobody will leave it. */
  onChange(event: Event) {
    // Some only tell of the change. The next render would empty the field again.
    if (!this.lastChange && (event.target as HTMLInputElement).value !== this.state.value) this.onInput(event)
    if (!this.state.isVisited) this.reportChange()
  },
  reportChange() {
    const { lastChange, props } = this
    this.lastChange = undefined
    if (lastChange) this.handleAction('change', { ...actionEvent(lastChange, props), type: 'change' })
  },

  inputAttributes(): object {
    const { compProp = {}, compData, structure } = this.props
    const {
      textType: type = 'text',
      name,
      pattern,
      min,
      max,
      step,
      maxLength,
    }: Readonly<Record<string, any>> = compData ?? {}
    return {
      type,
      name: name ?? (structure as { nickname?: string } | undefined)?.nickname,
      value: this.state.value,
      disabled: compProp.isDisabled,
      required: compProp.required,
      readOnly: compProp.readOnly,
      tabIndex: compProp.tabIndex,
      placeholder: compData?.placeholder ?? compProp.placeholder,
      ...(pattern && { pattern }),
      // Who scrolls on after he has entered a number would change it, and the page would stand still.
      ...(type === 'number' && { min, max, ...(step && { step }), onWheel: this.blur }),
      ...(maxLength && { maxLength }),
      ...(compProp.autoComplete && type !== 'password' && { autoComplete: 'on' }),
    }
  },
  inputFont(): { fontSize?: string } {
    const font = this.getFontSize()
    if (!this.props.isMobileView) return font
    return { fontSize: `${Math.max(SMALLEST_ON_PHONES, Number.parseInt(font.fontSize ?? '', 10) || 0)}px` }
  },

  getSkinProperties() {
    const { id, compProp = {}, compData, isMobileView, isResponsive, isPreset, message } = this.props
    const { textAlignment, textPadding, isDisabled } = compProp
    const preview = this.getComponentPreviewState()
    const previewed = preview && { 'data-preview': preview }
    const told = message
      ? { children: message, style: { whiteSpace: 'normal', display: 'table', opacity: 1 } }
      : { style: { display: 'none' } }
    return {
      '': {
        className: this.classSet({
          'with-validation-indication': this.shouldShowValidityIndication(),
          required: showsRequired(compData, compProp, this.getStyleData()),
          [`${textAlignment}-direction`]: textAlignment,
        }),
        'data-disabled': Boolean(isDisabled),
        ...previewed,
        addChildren: this.faultNote(),
      },
      label: labelPart({ id, field: 'input', compData, compProp, font: this.getFontSize('fntlbl'), isMobileView }),
      input: {
        ...this.inputAttributes(),
        ...this.faultAttributes(message && `${id}message ${id}errorMessage`),
        ...previewed,
        ...(isResponsive && { size: 1 }),
        className: 'has-custom-focus',
        style: { ...this.inputFont(), ...textPaddingOf(textAlignment, textPadding) },
        onClick: (event: MouseEvent) => isPreset && (event.target as HTMLInputElement).select(),
        onInput: this.onInput,
        // Elements have no such property, so the name is taken as it stands.
        oncompositionend: this.onCompositionEnd,
        // Beside packages from outside, `onChange` would mean each letter.
        onChangeCapture: this.onChange,
        onBlur: this.onBlur,
        onFocus: this.onFocus,
        onKeyDown: (event: Event) => this.handleAction('keyPress', event),
      },
      // A skin has one of these two parts.
      message: told,
      errorMessage: told,
    }
  },
})
