// A mixin that shows what is wrong with a form field, below the field and to screen readers. The message covers the
// page below it, so nothing moves.
import { createElement, type VNode } from 'preact'
import { defineMixin, keys, validatableMixin } from '../../componentsCore'

interface Field {
  validationMessage: string
}
/** How wide a message may be that is wider than its field. */
const WIDEST = 220
const look = {
  position: 'absolute',
  top: '100%',
  zIndex: 1,
  margin: '4px 0 0',
  padding: '2px 8px',
  // A narrow field has a message that one can read, too.
  width: 'max-content',
  maxWidth: `max(100%, ${WIDEST}px)`,
  boxSizing: 'border-box',
  background: '#fff',
  color: '#b00020',
  borderRadius: '3px',
  boxShadow: '0 1px 3px rgba(0, 0, 0, 0.35)',
  fontSize: '13px',
  lineHeight: 1.4,
  textAlign: 'start',
  pointerEvents: 'none',
}
/** A longer text would lie on the label of the next field. It is there as a whole while the visitor is at this one. */
const oneLine = { whiteSpace: 'nowrap', overflow: 'hidden', textOverflow: 'ellipsis' }

export const faultMixin = defineMixin({
  mixins: [validatableMixin.validatable],
  propTypes: {
    id: keys.Component.id,
    isMobileView: keys.isMobileView,
    compProp: keys.Component.compProp,
    shouldResetComponent: keys.RenderFlags.shouldResetComponent,
  },
  members: {} as { field(): (HTMLElement & Field) | undefined },
  getInitialState: () => ({ fault: '', isVisited: false, font: '', isAtEnd: false }),

  componentWillReceiveProps(next) {
    if (next.shouldResetComponent && !this.props.shouldResetComponent) this.hideValidityIndication()
  },
  /**
   * Takes the message from the browser, which has it in the visitor's language. Site code can replace the
   * message there.
   */
  componentDidUpdate(): void {
    const field = this.field()
    const fault = (this.shouldShowValidityIndication() && field?.validationMessage) || ''
    if (fault === this.state.fault) return
    if (!fault || !field) return this.setState({ fault })
    // The message speaks in the font of the field, and stays in the window.
    const isAtEnd = field.getBoundingClientRect().left + WIDEST > document.documentElement.clientWidth
    this.setState({ fault, font: getComputedStyle(field).fontFamily, isAtEnd })
  },
  visit(isVisited: boolean) {
    this.setState({ isVisited })
  },
  faultId(): string {
    return `${this.props.id}fault`
  },
  /** Attributes for the field's element. `messageId` is the element with a message from the field's parent. */
  faultAttributes(messageId?: string): object {
    const { fault } = this.state
    const told = [messageId, fault && this.faultId()].filter(Boolean).join(' ')
    // Otherwise a required field would be called invalid before anybody has written there.
    return { 'aria-invalid': Boolean(told), 'aria-describedby': told || undefined }
  },
  faultNote(): VNode | null {
    const { fault, isVisited, font: fontFamily, isAtEnd } = this.state
    if (!fault) return null
    // The message begins where the visitor begins to write.
    const side = isAtEnd || this.props.compProp?.['textAlignment'] === 'right' ? 'right' : 'left'
    const style = { ...look, fontFamily, [side]: 0, ...(!isVisited && oneLine) }
    return createElement('div', { id: this.faultId(), key: 'fault', role: 'alert', style } as object, fault) as VNode
  },
})
