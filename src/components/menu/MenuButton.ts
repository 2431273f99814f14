// An entry of a menu: a button in the row, or an entry of the list that opens below it.
import {
  defineComponent,
  keyboardInteractions,
  keys,
  required,
  skinBasedComp,
  skinInfoMixin,
} from '../../componentsCore'
import { showsFocus } from '../../helpers/visitor/keyFocus'
import { entersByTouch } from '../../helpers/visitor/touch'
import type { DataItem } from '../../page/records'

export const MORE = '__more__'

/** The props that the menu passes to an entry. */
interface Entry {
  isSelected?: boolean
  isOpen?: boolean
  /** Whether it is an entry of the list. */
  isContainer?: boolean
  isDropDownButton?: boolean
  positionInList?: string
  refInParent: string
  parentId?: string
  dataId?: string
  tagName?: string
  dir?: string
  direction?: string
  'aria-haspopup'?: boolean
  mouseEnterHandler(entry: string, position?: string): void
  mouseLeaveHandler(): void
  onMouseClick(event: MouseEvent, entry: string, isInList: boolean | undefined): void
}

const entryWords = ({ isSelected, compData }: Pick<Entry, 'isSelected'> & { compData: DataItem }) => ({
  $selected: isSelected ? 'selected' : '',
  $type: compData?.link ? 'link' : 'header',
})

export const MenuButton = defineComponent({
  displayName: 'MenuButton',
  statics: { compType: 'core.components.MenuButton' },
  mixins: [skinBasedComp, skinInfoMixin],
  propTypes: {
    compData: required(keys.Component.compData),
    isMobileDevice: keys.Device.isMobileDevice,
    isTabletDevice: keys.Device.isTabletDevice,
  },
  given: {} as Entry,
  members: {} as { isTapped?: boolean },

  getInitialState() {
    const { isContainer, isMobileView, isMobileDevice, isTabletDevice } = this.props
    const { $selected, $type } = entryWords(this.props)
    return {
      $container: isContainer ? 'drop' : 'menu',
      $selected,
      $state: 'idle',
      $type,
      $mobile: isMobileDevice || isMobileView || isTabletDevice?.() ? 'mobile' : 'notMobile',
    }
  },
  /** The same component is used for different entries when another list opens. */
  componentWillReceiveProps(next) {
    this.setState(entryWords(next))
  },

  /** Browsers also send pointer and focus events for a tap. We remember the tap, so that only its click counts. */
  onPointerEnter(event: PointerEvent) {
    this.isTapped = entersByTouch(event)
    if (!this.isTapped) this.openSubMenu()
  },
  onPointerLeave({ pointerType }: PointerEvent) {
    if (pointerType !== 'touch' && !this.isTapped) this.closeSubMenu()
  },
  /** The visitor has started to scroll, so no click will follow. */
  onPointerCancel() {
    this.isTapped = false
  },
  /** After "back", the entry that a pointer had followed gets the focus again. Only keys open its list by that. */
  onFocus({ currentTarget }: FocusEvent) {
    if (showsFocus(currentTarget as Element)) this.openSubMenu()
  },
  /** The space key follows the link. On an entry without a link, Enter and the space key open the list. */
  onKeyDown(event: KeyboardEvent) {
    if (this.props.compData.link) keyboardInteractions.activateBySpaceButton(event)
    else if (event.key === 'Enter' || event.key === ' ') {
      event.preventDefault()
      this.openSubMenu()
    }
  },
  openSubMenu() {
    const { compData, refInParent, mouseEnterHandler } = this.props
    if (compData.link || compData.id === MORE) this.setState({ $state: 'over' })
    mouseEnterHandler(refInParent, this.refs['']?.dataset.listposition)
  },
  closeSubMenu() {
    if (this.props.isDropDownButton) this.setIdleState()
    this.props.mouseLeaveHandler()
  },
  setIdleState() {
    this.setState({ $state: 'idle' })
  },
  onMouseClick(event: MouseEvent) {
    const { compData, refInParent, isDropDownButton, onMouseClick } = this.props
    // The list closes behind the pointer: it may cover the place that its entry leads to.
    const isFollowed = isDropDownButton && event.detail > 0
    if (isFollowed || this.isTapped || this.state.$mobile !== 'notMobile') {
      onMouseClick(event, refInParent, isDropDownButton)
    } else if (!isDropDownButton && !compData.link) {
      // Screen readers and voice control press an entry without the pointer or a key that would have opened its list.
      this.openSubMenu()
    }
    this.isTapped = false
  },

  getSkinProperties() {
    const { tagName, direction, positionInList, parentId, dataId, compProp, compData, dir, isDropDownButton } =
      this.props
    const { alignText } = compProp ?? {}
    const hasList = !isDropDownButton && this.props['aria-haspopup']
    const { onPointerEnter, onPointerLeave, onPointerCancel, onFocus, onKeyDown, closeSubMenu: onBlur } = this
    return {
      '': {
        tagName,
        'data-direction': direction,
        'data-listposition': positionInList,
        'data-parent-id': parentId,
        'data-data-id': dataId,
        style: this.props.style,
      },
      linkElement: {
        onClick: this.onMouseClick,
        'data-listposition': positionInList,
        ...(!compData.link && { tabIndex: 0, ...(hasList && { role: 'button' }) }),
        ...(hasList && { 'aria-haspopup': true, 'aria-expanded': Boolean(this.props.isOpen) }),
        onPointerEnter,
        onPointerLeave,
        onPointerCancel,
        ...(this.state.$mobile === 'notMobile' && { onFocus, onBlur, onKeyDown }),
        ...compData.link?.render,
      },
      bg: { style: { textAlign: alignText } },
      label: {
        children: String(compData.label ?? '').trim() || '\u00a0',
        dir,
        // Most skins give the label a font, whose line height would count instead of that of the row.
        style: { textAlign: alignText, lineHeight: this.props.style?.lineHeight },
      },
    }
  },
})
