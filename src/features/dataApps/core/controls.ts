// The small controls that parts of older applications draw inside themselves.
import { defineComponent, keys, skinBasedComp } from '../../../componentsCore'
import { hideWhileMissing } from '../../../componentsCore/decoration'
import { atFirstClick } from '../../../componentsCore/lateClicks'
import type { DataItem } from '../../../page/records'

/** Pictures of items have a `src`, those of pages a `uri`. */
const pictureProps = (picture: Partial<DataItem> | null | undefined, addressOf: (path: string) => string) => ({
  src: addressOf(picture?.['src'] || picture?.['uri'] || ''),
  alt: picture?.title ?? '',
})
/**
 * Shared by the three controls that draw a picture. The mediaAddress function is what pictureProps
 * receives as addressOf, so a control that uses pictureProps needs both of these keys.
 */
const pictureKeys = { compData: keys.Component.compData, mediaAddress: keys.ServiceTopology.getMediaFullStaticUrl }

export const Icon = defineComponent({
  displayName: 'Icon',
  statics: { compType: 'quvapps.integration.components.Icon' },
  mixins: [skinBasedComp],
  propTypes: pictureKeys,
  getDefaultSkinName: () => 'quvapps.integration.skins.IconSkin',
  getSkinProperties() {
    // A missing compData is allowed: pictureProps then passes an empty path to mediaAddress and
    // leaves the alternative text empty.
    return { img: pictureProps(this.props.compData, this.props.mediaAddress) }
  },
})

interface Pressed {
  onClick?: (event: Event) => void
}
export const ImageButton = defineComponent({
  displayName: 'ImageButton',
  statics: { compType: 'quvapps.integration.components.ImageButton' },
  mixins: [skinBasedComp],
  propTypes: pictureKeys,
  given: {} as Pressed,
  getDefaultSkinName: () => 'quvapps.integration.skins.ImageButtonSkin',
  getSkinProperties() {
    const { compData, mediaAddress, onClick } = this.props
    // The picture props come last, but they hold just src and alt, so they can't replace the tag,
    // the type or the click handler.
    return { '': { tagName: 'input', type: 'image', onClick, ...pictureProps(compData, mediaAddress) } }
  },
})

/** Shows one of two labels. Each click changes to the other. */
export const Toggle = defineComponent({
  displayName: 'Toggle',
  statics: { compType: 'quvapps.integration.components.Toggle' },
  mixins: [skinBasedComp],
  propTypes: { compData: keys.Component.compData },
  given: {} as { isOn?: boolean; onToggle?: (isOn: boolean) => void },
  getDefaultSkinName: () => 'quvapps.integration.skins.ToggleSkin',
  getInitialState(): { $state: 'on' | 'off' } {
    // The isOn prop counts for the first drawing alone. After that the state decides, and a later
    // change of the prop doesn't move the toggle.
    return { $state: this.props.isOn ? 'on' : 'off' }
  },
  /** The label that was pressed is hidden now. Who uses the keyboard goes on from the other one. */
  componentDidUpdate(_, { $state: before }) {
    const { $state } = this.state
    // The two states are also the names of the two refs, so the new state finds the label that is
    // visible now. Without the comparison, any other update would pull the focus here. The page
    // must not jump, hence preventScroll.
    if ($state !== before) this.refs[$state]?.focus({ preventScroll: true })
  },
  getSkinProperties() {
    const { compData, onToggle } = this.props
    const isOn = this.state.$state === 'on'
    // Both labels share this handler, which is made at each drawing and keeps the isOn of that
    // drawing. From "on", a click sets the state to "off" and calls onToggle with false.
    const onClick = atFirstClick(() => {
      this.setState({ $state: isOn ? 'off' : 'on' })
      onToggle?.(!isOn)
    })
    // The type keeps a click from submitting a form around the toggle, which is what a button
    // without a type does.
    const label = (text: unknown) => ({ parentConst: 'button', type: 'button', onClick, children: text })
    return { on: label(compData?.['on']), off: label(compData?.['off']) }
  },
})

/** A coloured button with an icon, for sharing and liking. */
export interface ButtonLook {
  /** The service, or "like", "like-clicked" and "unlike". */
  type: string
  /** The height in pixels. */
  size: 28 | 32 | 36 | 40
  direction?: 'ltr' | 'rtl'
}
export const ImageButtonWithText = defineComponent({
  displayName: 'ImageButtonWithText',
  statics: { compType: 'wysiwyg.viewer.components.ImageButtonWithText' },
  mixins: [skinBasedComp],
  propTypes: pictureKeys,
  given: {} as Pressed & { look: ButtonLook; isPressed?: boolean },
  getDefaultSkinName: () => 'wysiwyg.viewer.skins.IconLeftImageButtonWithText',
  componentDidMount() {
    // The picture element exists only after mounting, so this can't be done while the props are
    // made.
    hideWhileMissing(this.refs['buttonIcon'] as HTMLImageElement | undefined)
  },
  getSkinProperties() {
    const { compData, mediaAddress, look, onClick, isPressed } = this.props
    // Without compData both texts are undefined, so the two "-empty" classes below are set.
    const { icon, label, extraInfo }: Partial<DataItem> = compData ?? {}
    // A look of size 28 and type "like" without a direction gives "size-28", "type-like" and
    // "direction-ltr". The skin's style rules depend on these names.
    const classes = {
      [`size-${look.size}`]: true,
      [`type-${look.type}`]: true,
      [`direction-${look.direction ?? 'ltr'}`]: true,
      'label-empty': !label,
      'extraInfo-empty': !extraInfo,
    }
    // The icon's alternative text is emptied after pictureProps has set it, because the label
    // already names the button and a screen reader would otherwise read both.
    return {
      button: {
        parentConst: 'button',
        type: 'button',
        className: this.classSet(classes),
        'aria-pressed': isPressed,
        onClick,
      },
      buttonIcon: { ...pictureProps(icon, mediaAddress), alt: '' },
      buttonLabel: { children: label },
      buttonExtraInfo: { children: extraInfo },
    }
  },
})
