// What all dialogs of members share: the layer over the page, closing, and their texts.
import { defineMixin, modalLayerMixin, skinBasedComp } from '../../componentsCore'
import { own } from '../../helpers/records'
import { type Code } from './service'
import { GENERAL_ERROR } from './texts'

interface FrameProps {
  direction: 'ltr' | 'rtl'
  language: string
  translations: Readonly<Record<string, string>>
  notClosable: boolean
  onCloseDialogCallback(isExit: boolean): void
  onDialogReady?(): void
}

const beside = (inner: Element | null): Element[] =>
  [...(inner?.parentElement?.children ?? [])].filter(other => other !== inner)

export const dialogFrame = defineMixin({
  mixins: [modalLayerMixin, skinBasedComp],
  given: {} as FrameProps,

  componentDidMount() {
    const layer: HTMLElement = this.refs['']
    this.openLayer([...beside(layer), ...beside(layer.parentElement)])
    this.firstField()?.focus({ preventScroll: true })
    this.props.onDialogReady?.()
  },
  componentWillUnmount() {
    this.closeLayer()
  },
  /** The first field to mend, to fill in, or the dialog itself. */
  firstField(): HTMLElement | undefined {
    const { dialog } = this.refs
    const find = (selector: string): HTMLElement | null => dialog.querySelector(selector)
    return find('input[aria-invalid=true]') ?? find('input:not([value])') ?? find('input') ?? dialog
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
})
