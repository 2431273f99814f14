// The button: a label in a frame. It can be a link or start an action of site code.
import {
  defineComponent,
  defineMixin,
  keyboardInteractions,
  keys,
  type SkinProperties,
  skinBasedComp,
  textScaleMixin,
} from '../../componentsCore'
import type { DataItem } from '../../page/records'

/** A mixin for all kinds of buttons, with the style of the label. */
export const buttonMixin = defineMixin({
  mixins: [textScaleMixin],
  members: {} as { shouldResetHeights?: boolean },
  propTypes: {
    compData: keys.Component.compData,
    scale: keys.Component.scale,
    compProp: keys.Component.compProp,
    compTheme: keys.Component.theme,
  },

  componentWillReceiveProps(next) {
    const looksNew = next.compTheme !== this.props.compTheme || next.scale !== this.props.scale
    if (looksNew) this.shouldResetHeights = true
  },
  componentDidUpdate() {
    this.shouldResetHeights = false
  },

  getLabelStyle(): Record<string, unknown> {
    const { align = '', margin, padding } = this.props.compProp ?? {}
    const side = align && align[0].toUpperCase() + align.slice(1)
    const style = {
      ...(align !== 'center' && { [`margin${side}`]: margin }),
      ...(padding !== '' && { padding }),
      ...this.getFontSize(),
      ...(this.shouldResetHeights && { lineHeight: '' }),
    }
    return Object.fromEntries(Object.entries(style).filter(([, value]) => value !== undefined && value !== null))
  },
  /** Removes the measured height after a change of style, because the label's height may have changed too. */
  resetMinHeightIfNeeded(parts: SkinProperties) {
    if (this.shouldResetHeights && parts['']) parts[''].style = { ...parts[''].style, minHeight: '' }
  },
})

const { activateByEnterButton, activateBySpaceButton } = keyboardInteractions
const leadsToPopup = (button: DataItem | null): boolean =>
  button?.link?.type === 'PageLink' && Boolean(button.link.pageId?.isPopup)

export const SiteButton = defineComponent({
  displayName: 'SiteButton',
  statics: { compType: 'wysiwyg.viewer.components.SiteButton' },
  mixins: [skinBasedComp, buttonMixin],
  propTypes: {
    structure: keys.Component.structure,
    isMobileDevice: keys.Device.isMobileDevice,
    link: keys.SiteButton.link,
    impliedLink: keys.SiteButton.impliedLink,
    labelRoom: keys.SiteButton.labelRoom,
  },
  given: {} as { shouldUseFlex?: boolean; onClick?(event: MouseEvent): void },
  members: {} as { hadFocus?: boolean | undefined },
  getDefaultProps: () => ({ shouldUseFlex: true }),
  getDefaultSkinName: () => 'wysiwyg.viewer.skins.button.AddProductButton',
  getInitialState() {
    const { isMobileDevice, shouldUseFlex, compProp } = this.props
    return {
      $mobile: isMobileDevice ? 'mobile' : 'desktop',
      $shouldUseFlex: shouldUseFlex ? 'shouldUseFlex' : '',
      $align: compProp?.align,
    }
  },
  componentWillReceiveProps(next) {
    if (next.compProp?.align !== this.state.$align) this.setState({ $align: next.compProp?.align })
  },
  componentWillUpdate() {
    this.hadFocus = this.refs['']?.contains(document.activeElement)
  },
  /** Site code that answers or disables a button changes which of its elements can have the focus. */
  componentDidUpdate() {
    const { '': root, link } = this.refs
    if (this.hadFocus) (root.hasAttribute('tabindex') ? root : link).focus({ preventScroll: true })
  },

  getSkinProperties() {
    const { compData, compProp = {}, structure, shouldUseFlex, onClick } = this.props
    const { align, margin, isDisabled } = compProp
    const link = this.linkProps()
    const parts = {
      '': {
        'data-align': align,
        'data-disabled': Boolean(isDisabled),
        'data-margin': margin,
        'data-should-use-flex': shouldUseFlex,
        'data-width': structure?.layout?.width ?? 0,
        'data-height': structure?.layout?.height ?? 0,
        ...(isDisabled
          ? { 'aria-disabled': true, tabIndex: -1, role: 'button' }
          : {
              // Any other link part is a link or button itself.
              ...(link.parentConst === 'div' && { role: 'button', tabIndex: 0, onKeyDown: this.activate }),
              ...(onClick && { onClick }),
            }),
      },
      link,
      label: { children: compData?.label, style: { ...this.getLabelStyle(), ...this.wrapping() } },
    }
    this.resetMinHeightIfNeeded(parts)
    return parts
  },

  /** A label has several lines where it has no room for one. */
  wrapping(): object {
    const { labelRoom, compProp } = this.props
    if (!labelRoom || this.skinName().endsWith('WrappingButton')) return {}
    const textAlign = compProp?.align
    const size = { flex: 'none', boxSizing: 'border-box', width: 'max-content', maxWidth: labelRoom }
    return { ...size, whiteSpace: 'normal', overflowWrap: 'break-word', textAlign }
  },

  /** Without a link the root has the focus, so it passes Enter and the space key on as clicks. */
  activate(event: KeyboardEvent) {
    activateByEnterButton(event, this.refs.link)
    activateBySpaceButton(event, this.refs.link)
  },

  linkProps(): Record<string, unknown> {
    const { compData, compProp = {}, compActions, link, impliedLink, shouldUseFlex, labelRoom } = this.props
    // On responsive sites, nobody measures the label. There, the frame grows downwards with its lines.
    const growing = { bottom: 'auto', minHeight: '100%', boxSizing: 'border-box' }
    const style = {
      ...(!shouldUseFlex && { textAlign: compProp.align }),
      ...(typeof labelRoom === 'string' && growing),
    }
    if (compProp.isDisabled) return { parentConst: 'div', style }
    if (compActions?.click) return { parentConst: 'button', style: { cursor: 'pointer', ...style } }
    // A refused link leads nowhere.
    if (!link || !Object.keys(link).length) {
      if (impliedLink) return { ...impliedLink, style }
      return { parentConst: 'div', style: { ...(!this.props.onClick && { cursor: 'default' }), ...style } }
    }
    const { parentConstType, ...attributes } = link
    return {
      ...attributes,
      ...(parentConstType && { parentConst: parentConstType }),
      onKeyDown: activateBySpaceButton,
      // It leaves the page as it is, so it is announced as a button.
      ...(leadsToPopup(compData) && { role: 'button' }),
      style,
    }
  },
})
