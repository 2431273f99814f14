// An entry of a menu: a button in the row, or a line of the list that drops out of it.
import { defineComponent, keyboardInteractions, keys, skinBasedComp, skinInfoMixin } from '../../componentsCore'

export const MORE = '__more__'

const entryWords = ({ isSelected, compData }: Readonly<Record<string, any>>) => ({
  $selected: isSelected ? 'selected' : '', $type: compData?.link ? 'link' : 'header',
})

export const MenuButton = defineComponent({
  displayName: 'MenuButton',
  statics: { compType: 'core.components.MenuButton' },
  mixins: [skinBasedComp, skinInfoMixin],
  propTypes: { isMobileDevice: keys.Device.isMobileDevice, isTabletDevice: keys.Device.isTabletDevice },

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
  /** A line of the list shows one entry after the other. */
  componentWillReceiveProps(next: Record<string, any>) {
    this.setState(entryWords(next))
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
    const { refInParent, isDropDownButton, onMouseClick } = this.props
    if (this.state.$mobile !== 'notMobile') onMouseClick(event, refInParent, isDropDownButton)
  },

  getSkinProperties() {
    const { tagName, direction, positionInList, parentId, dataId, compProp, compData, dir, isDropDownButton } = this.props
    const { alignText } = compProp ?? {}
    const hasList = !isDropDownButton && this.props['aria-haspopup']
    const pointer = this.state.$mobile === 'notMobile' && {
      onMouseEnter: this.openSubMenu, onFocus: this.openSubMenu, onMouseLeave: this.closeSubMenu, onBlur: this.closeSubMenu,
      onKeyDown: keyboardInteractions.activateBySpaceButton,
    }
    return {
      '': {
        tagName, 'data-direction': direction, 'data-listposition': positionInList, 'data-parent-id': parentId, 'data-data-id': dataId,
        style: this.props.style,
      },
      linkElement: {
        onClick: this.onMouseClick,
        'data-listposition': positionInList,
        ...(!compData.link && { tabIndex: 0, ...(hasList && { role: 'button' }) }),
        ...(hasList && { 'aria-haspopup': true, 'aria-expanded': Boolean(this.props.isOpen) }),
        ...pointer,
        ...compData.link?.render,
      },
      bg: { style: { textAlign: alignText } },
      label: { children: compData.label?.trim() || '\u00a0', dir, style: { textAlign: alignText } },
    }
  },
})
