// A form field for choosing one of several options.
import { createElement, type VNode } from 'preact'
import {
  compStateMixin,
  defineComponent,
  INPUT_FOCUS_BEHAVIORS,
  inputFocusMixin,
  runTimeCompData,
  skinBasedComp,
  textScaleMixin,
  validatableMixin,
} from '../../componentsCore'
import type { DataItem } from '../../page/records'
import { enteredBefore } from './enteredBefore'
import { faultMixin } from './faults'
import { labelPart, showsRequired, textPaddingOf } from './labels'

interface Option {
  value: string
  text: string
  key?: string
  disabled?: boolean
  style?: object
}
interface Change {
  type: 'selectionChanged'
  payload: Partial<Option>
  target: HTMLSelectElement
}
interface Placeholder {
  text: string
  value: string
}

/** As in the browser, an option without a value has its text for one. */
const optionsOf = (compData: DataItem | null): readonly Option[] =>
  (compData?.['options'] ?? []).map((option: Option) => ({ ...option, value: option.value ?? option.text }))
/**
 * The component library writes no value that equals the option's text. If the browser then translates the text, site code
 * would hear of the translation.
 */
const keepValue = (option: HTMLOptionElement | null): void => option?.setAttribute('value', option.value)

export const ComboBoxInput = defineComponent({
  displayName: 'ComboBoxInput',
  statics: {
    compType: 'wysiwyg.viewer.components.inputs.ComboBoxInput',
    behaviors: { ...INPUT_FOCUS_BEHAVIORS, ...validatableMixin.VALIDATABLE_BEHAVIORS },
  },
  mixins: [
    skinBasedComp,
    runTimeCompData,
    textScaleMixin,
    inputFocusMixin,
    faultMixin,
    compStateMixin(validatableMixin.getPublicState),
  ],
  given: {} as { errorMessage?: string; onSelectionChange?(change: Change): void; 'aria-label'?: string },

  getDefaultSkinName: () => 'ComboBoxInputSkin',

  getInitialState() {
    const { props } = this
    const served = this.shownValue(props)
    const entered = props.onSelectionChange ? undefined : enteredBefore(`${props.id}collection`)
    return { $validity: this.validityOf(props), value: entered ?? served, served }
  },
  componentDidMount() {
    const { value, served } = this.state
    if (value !== served) this.updateData({ value })
  },
  componentWillReceiveProps(next) {
    const value = this.shownValue(next)
    // The model may still have the old value, which must not undo the visitor's choice.
    const isNew = next.onSelectionChange || value !== this.shownValue(this.props)
    this.setState({ $validity: this.validityOf(next), ...(isNew && { value }) })
    // As in a text field, what site code empties is no fault of the visitor.
    if (isNew && !value && this.state.value) this.hideValidityIndication()
  },
  field() {
    return this.refs.collection
  },
  validityOf: ({ errorMessage }: { errorMessage?: string }): string => (errorMessage ? 'invalid' : 'valid'),
  /** The chosen value. That of the placeholder means that nothing is chosen. */
  shownValue({ compData, compProp }: { compData: DataItem | null; compProp: Readonly<Record<string, any>> }): string {
    const value = compData?.value ?? ''
    return value === (compData?.placeholder ?? compProp?.placeholder)?.value ? '' : value
  },

  focus() {
    this.refs.collection?.focus()
  },
  blur() {
    this.refs.collection?.blur()
  },
  setCustomValidity(message: string) {
    this.refs.collection?.setCustomValidity(message)
  },

  onChange(event: { target: HTMLSelectElement }) {
    const { compData, onSelectionChange } = this.props
    const { value, selectedIndex } = event.target
    this.updateData({ value })
    if (onSelectionChange) {
      // We look up the option by index, because two may have the same value. Index 0 is the placeholder.
      const payload = compData?.options[selectedIndex - 1] ?? {}
      onSelectionChange({ type: 'selectionChanged', payload, target: event.target })
    } else this.setState({ value })
    this.handleAction('change', event)
  },

  onFocus(event: Event) {
    this.visit(true)
    this.handleAction('focus', event)
  },
  onBlur(event: Event) {
    this.visit(false)
    this.handleAction('blur', event)
    this.showValidityIndication()
  },

  options(): VNode<any>[] {
    const { compData, compProp } = this.props
    // `selected` is needed in the server's markup, or browsers would show the first option that can be chosen.
    const { served } = this.state
    const placeholder: Placeholder | undefined = compData?.placeholder ?? compProp?.placeholder
    const all = optionsOf(compData)
    // Of several options with the same value, browsers would choose the last one.
    const chosen = all.findIndex(({ value }) => value === served)
    const first = createElement(
      'option',
      {
        key: 'placeholder',
        value: '',
        selected: chosen < 0,
        disabled: Boolean(placeholder),
        style: { display: 'none' },
        className: this.classSet({ 'placeholder-style': true }),
      } as object,
      placeholder?.text ?? '',
    )
    const rest = all.map(({ value, text, disabled, style }, key) =>
      createElement(
        'option',
        { key, value, selected: key === chosen, disabled, style, ref: keepValue } as object,
        text,
      ),
    )
    return [first, ...rest]
  },

  getSkinProperties() {
    const { id, compProp = {}, compData, errorMessage, isMobileView } = this.props
    const { textAlignment = 'left', textPadding, isDisabled, required, collectionClass } = compProp
    const { value: chosen, shouldShowValidationIndication } = this.state
    // Site code may have replaced the options. Without the chosen one, the list shows its placeholder.
    const value = optionsOf(compData).some(option => String(option.value) === String(chosen)) ? chosen : ''
    const preview = this.getComponentPreviewState()
    const look = this.classSet({
      'extended-placeholder-style': !value,
      ...(collectionClass && { [collectionClass]: true }),
    })
    return {
      '': {
        className: this.classSet({
          'with-validation-indication': shouldShowValidationIndication,
          required: showsRequired(compData, compProp, this.getStyleData()),
          [`${textAlignment}-direction`]: true,
          ...(compProp.class && { [compProp.class]: true }),
        }),
        'data-disabled': Boolean(isDisabled),
        ...(preview && { 'data-preview': preview }),
        addChildren: this.faultNote(),
      },
      label: labelPart({ id, field: 'collection', compData, compProp, font: this.getFontSize('fntlbl'), isMobileView }),
      collection: {
        children: this.options(),
        value,
        required,
        disabled: Boolean(isDisabled),
        'aria-label': this.props['aria-label'],
        ...this.faultAttributes(errorMessage && `${id}errorMessage`),
        onChange: this.onChange,
        onFocus: this.onFocus,
        onBlur: this.onBlur,
        style: { ...textPaddingOf(textAlignment, textPadding), ...this.getFontSize() },
        className: `${look} has-custom-focus`,
        ...(preview && { 'data-preview': preview }),
      },
      errorMessage: { children: errorMessage },
    }
  },
})
