// The site's horizontal menu. On phones it is a list of all pages.
import {
  defineComponent,
  endClick,
  getDorvoTypesByDefinition,
  keys,
  type MenuItem,
  skinBasedComp,
  timeoutsMixin,
} from '../../componentsCore'
import { isLit, positionInList } from './items'
import { MenuButton, MORE } from './MenuButton'
import { phoneMenuMixin } from './phoneMenu'

const CLOSE_DELAY = 1000
const cancel = (event: Event): void => {
  event.preventDefault()
  event.stopPropagation()
}
interface ActiveAnchor {
  activeAnchorComp: { id: string }
}
const wholeNumber = (value: unknown): number => Number.parseInt(String(value), 10) || 0

export const DropDownMenu = defineComponent({
  displayName: 'DropDownMenu',
  statics: { compType: 'wysiwyg.viewer.components.menus.DropDownMenu' },
  mixins: [skinBasedComp, timeoutsMixin, phoneMenuMixin],
  propTypes: {
    ...getDorvoTypesByDefinition(MenuButton),
    anchorChangeEvent: keys.SiteAspects.anchorChangeEvent,
    currentUrlPageId: keys.Component.currentUrlPageId,
    currentPopupId: keys.currentPopupId,
    highlightAnchorsInMenu: keys.BrowserFlags.highlightAnchorsInMenu,
  },
  getDefaultSkinName: () => 'wysiwyg.common.components.dropdownmenu.viewer.skins.TextOnlyMenuButtonSkin',
  members: {} as { hovering?: boolean; dropDownOpen?: boolean; subMenuLength?: number },
  /** While the menu is animated, its buttons aren't updated either. */
  shouldChildrenUpdate: false,

  getInitialState() {
    const { compProp, isMobileDevice, isMobileView, isTabletDevice } = this.props
    return {
      hover: null as string | null,
      hoverListPosition: null as string | null,
      activeAnchor: null as ActiveAnchor | null,
      $dropAlign: compProp?.alignButtons ?? '',
      $mobile: isMobileDevice || isMobileView || isTabletDevice?.() ? 'mobile' : 'notMobile',
    }
  },
  componentDidMount() {
    if (this.props.highlightAnchorsInMenu?.()) this.props.anchorChangeEvent?.registerToAnchorChange?.(this)
    document.addEventListener('pointerdown', this.onTapBeside)
  },
  componentDidUpdate() {
    this.refs['']?.reLayout?.()
  },
  componentWillUnmount() {
    if (this.props.highlightAnchorsInMenu?.()) this.props.anchorChangeEvent?.unregisterToAnchorChange?.(this)
    document.removeEventListener('pointerdown', this.onTapBeside)
  },
  onAnchorChange(activeAnchor: ActiveAnchor) {
    if (activeAnchor !== this.state.activeAnchor) this.setState({ activeAnchor })
  },

  getSkinProperties() {
    const { isMobileView, compProp } = this.props
    return isMobileView
      ? this.getMobileSkinProperties('navContainer', compProp?.alignText)
      : this.getDesktopSkinProperties()
  },

  getDesktopSkinProperties() {
    const { id, compProp = {}, menuItems = [], structure } = this.props
    const { hoverListPosition } = this.state
    const hover = this.shownHover()
    const { alignButtons, stretchButtonsToMenuWidth, sameWidthButtons, rtl } = compProp
    const openList = this.openList()
    const visibility = openList.length ? 'inherit' : 'hidden'
    const place = { 'data-drophposition': hoverListPosition ?? '', 'data-dropalign': alignButtons }
    const button = this.getSkinExports()?.repeaterButton
    /** The parts of the menu's height that the skin needs for borders and margins. */
    const taken = {
      'data-menuborder-y': this.getSumParamValue('menuTotalBordersY', this.skinName()),
      'data-menubtn-border': typeof button === 'object' ? this.getSumParamValue('menuButtonBorders', button.skin) : 0,
      'data-ribbon-els': wholeNumber(this.getParamFromDefaultSkin('ribbonEls')?.value),
      'data-label-pad': this.getFromExports('labelPad'),
      'data-ribbon-extra': Math.abs(wholeNumber(this.getFromExports('ribbonExtra'))),
    }
    // With this line height the labels are in the middle of the row even before the menu's element has measured itself.
    const lineHeight = Object.values(taken).reduce(
      (rest: number, part) => rest - wholeNumber(part),
      structure?.layout?.height ?? 0,
    )
    const style = { verticalAlign: 'top', ...(lineHeight > 0 && { lineHeight: `${lineHeight}px` }) }
    return {
      '': {
        tagName: 'quv-dropdown-menu',
        'data-stretch-buttons-to-menu-width': Boolean(stretchButtonsToMenuWidth),
        'data-same-width-buttons': Boolean(sameWidthButtons),
        'data-num-items': menuItems.length,
        ...taken,
        'data-hovered-item': hover ?? '',
        ...place,
        dir: rtl ? 'rtl' : 'ltr',
      },
      navContainer: { 'aria-label': this.getAriaLabel() },
      itemsContainer: {
        children: [...this.convertItemsToChildren(menuItems, { style }, false), this.createMoreButton(rtl, style)],
        style: { textAlign: alignButtons },
        onKeyDown: this.mainMenuKeyDownHandler,
      },
      moreContainer: {
        id: `${id}moreContainer`,
        children: openList,
        'data-hover': hover ?? undefined,
        style: { visibility },
        onKeyDown: this.subMenuKeyDownHandler,
      },
      dropWrapper: { style: { visibility }, ...place },
    }
  },

  /** The button whose list is open. The editor can show the menu with its first list open. */
  shownHover(): string | null {
    const { menuItems = [], componentPreviewState, isExperimentOpen } = this.props
    const isPreviewed = componentPreviewState?.includes('open') && isExperimentOpen?.('previewSubMenu')
    const first = isPreviewed ? menuItems.findIndex(({ items }: MenuItem) => items?.length) : -1
    return first < 0 ? this.state.hover : String(first)
  },

  /** The entries of the open list. */
  openList(): unknown[] {
    const { menuItems = [] } = this.props
    const hover = this.shownHover()
    const items: readonly MenuItem[] =
      hover === MORE
        ? menuItems.flatMap((item: MenuItem) => [item, ...(item.items ?? []).map(sub => ({ ...sub, parent: item.id }))])
        : (menuItems[Number(hover ?? -1)]?.items ?? [])
    this.dropDownOpen = items.length > 0
    this.subMenuLength = items.length
    return this.convertItemsToChildren(items, { style: { width: '100%' } }, true)
  },

  convertItemsToChildren(
    items: readonly (MenuItem & { parent?: string })[],
    extra: object,
    isList: boolean,
  ): unknown[] {
    const { id, compProp = {}, currentUrlPageId, currentPopupId, highlightAnchorsInMenu } = this.props
    const anchor = highlightAnchorsInMenu?.() ? this.state.activeAnchor?.activeAnchorComp?.id : undefined
    const lit = isLit(items, { pageId: currentUrlPageId, popupId: currentPopupId, anchorId: anchor })
    return items.map((item, at) => {
      const reference = isList ? `moreContainer${at}` : String(at)
      return this.createChildComponent(item, 'core.components.MenuButton', 'repeaterButton', {
        isContainer: isList,
        isDropDownButton: isList,
        isSelected: lit(item),
        positionInList: positionInList(at, items.length, isList, compProp),
        id: id + reference,
        ref: reference,
        refInParent: reference,
        ...this.handlers(),
        'aria-haspopup': Boolean(item.items?.length),
        isOpen: this.state.hover === reference,
        tagName: 'li',
        direction: compProp.rtl ? 'rtl' : 'ltr',
        parentId: item.parent,
        dataId: item.id,
        ...extra,
      })
    })
  },
  createMoreButton(rtl: boolean | undefined, style: object): unknown {
    const { id, compProp = {} } = this.props
    const reachesEnd = compProp.stretchButtonsToMenuWidth || compProp.alignButtons === 'right'
    return this.createChildComponent(
      { id: MORE, label: compProp.moreButtonLabel },
      'core.components.MenuButton',
      'repeaterButton',
      {
        isSelected: false,
        isDropDownButton: false,
        positionInList: reachesEnd ? (rtl ? 'left' : 'right') : 'center',
        id: id + MORE,
        ref: MORE,
        refInParent: MORE,
        ...this.handlers(),
        'aria-haspopup': true,
        isOpen: this.state.hover === MORE,
        tagName: 'li',
        style,
      },
    )
  },
  itemAt(reference: string): MenuItem | undefined {
    return this.props.menuItems?.[Number(reference)]
  },
  handlers() {
    const { mouseEnterHandler, mouseLeaveHandler, onMouseClick } = this
    return { mouseEnterHandler, mouseLeaveHandler, onMouseClick }
  },

  // The pointer opens lists by entering a button of the row. Entering an entry of the list only keeps the list open.
  mouseEnterHandler(reference: string, position?: string) {
    this.hovering = true
    this.clearTimeout()
    const isInRow = reference === MORE || Boolean(this.itemAt(reference))
    if (!isInRow || reference === this.state.hover) return
    this.setButtonIdle()
    // The list before may have been scrolled.
    this.refs['moreContainer']?.scrollTo(0, 0)
    this.setState({ hover: reference, hoverListPosition: position ?? null })
  },
  mouseLeaveHandler() {
    this.hovering = false
    if (!this.dropDownOpen) this.setButtonIdle()
    this.setTimeout(() => {
      if (!this.hovering && this.state.hover !== null) this.close()
    }, CLOSE_DELAY)
  },
  setButtonIdle() {
    this.refs[this.state.hover ?? '']?.setIdleState?.()
  },
  close() {
    this.setButtonIdle()
    this.setState({ hover: null, hoverListPosition: null })
  },

  /** On touch screens the first tap opens the list, and the second follows the link. */
  onMouseClick(event: MouseEvent, reference: string, isListEntry: boolean) {
    const opens = reference === MORE || Boolean(this.itemAt(reference)?.items?.length)
    if (!isListEntry && opens && reference !== this.state.hover) {
      endClick(event)
      this.mouseEnterHandler(reference)
    } else if (this.dropDownOpen) this.close()
  },

  /** Closes the list after a tap beside it, since touch screens have no pointer that leaves the menu. */
  onTapBeside({ target }: PointerEvent) {
    if (this.state.hover !== null && !this.getRootRef()?.contains(target as Node)) this.close()
  },

  // With the keyboard, Tab goes through an open list before it goes on to the next button of the row.
  /** Returns whether it has the focus now. Those that have no room in the row are hidden, and can't get it. */
  focusButton(reference: string): boolean {
    const button: HTMLElement | null | undefined = this.refs[reference]
      ?.getRootRef()
      ?.querySelector('a[href],[tabindex]')
    button?.focus()
    return document.activeElement === button
  },
  /** The indexes of the visible entries. The "more" list hides those that are visible in the row. */
  listOrder(): number[] {
    return Array.from({ length: this.subMenuLength ?? 0 }, (_, at) => at).filter(at => {
      const element = this.refs[`moreContainer${at}`]?.getRootRef()
      return element && getComputedStyle(element).display !== 'none'
    })
  },
  mainMenuKeyDownHandler(event: KeyboardEvent) {
    if (event.key === 'Escape') this.close()
    if (event.key !== 'Tab' || event.shiftKey || !this.dropDownOpen) return
    const [first] = this.listOrder()
    if (first !== undefined && this.focusButton(`moreContainer${first}`)) cancel(event)
  },
  subMenuKeyDownHandler(event: KeyboardEvent) {
    const { hover } = this.state
    if (event.key === 'Escape' && hover !== null) {
      cancel(event)
      this.focusButton(hover)
      this.close()
    }
    if (event.key !== 'Tab') return
    const order = this.listOrder()
    const at = order.findIndex((line: number) =>
      this.refs[`moreContainer${line}`]?.getRootRef()?.contains(document.activeElement),
    )
    const next = order[at + (event.shiftKey ? -1 : 1)]
    // Before the first entry comes the list's own button, after the last one the next visible button of the row.
    const row = [...this.props.menuItems.keys(), MORE].map(String)
    const around = event.shiftKey ? [hover] : hover === MORE ? [] : row.slice(Number(hover) + 1)
    const targets = next === undefined ? around : [`moreContainer${next}`]
    if (targets.some(target => target !== null && this.focusButton(target))) cancel(event)
  },
})
