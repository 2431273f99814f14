// The log-in bar and button. Visitors can log in, members see their name and their pages, and can log out. The bar of
// members is no wider than owners know it: its log-out stands in the list with their pages.
import type { VNode } from 'preact'
import { defineComponent, defineMixin, keys, skinBasedComp } from '../../componentsCore'
import { hideWhileMissing } from '../../componentsCore/decoration'
import { element } from '../../componentsCore/element'
import { atFirstClick } from '../../componentsCore/lateClicks'
import type { MenuItemState } from '../../view-model/props/menus'

const loginAction = defineMixin({
  mixins: [skinBasedComp],
  propTypes: {
    isLoggedIn: keys.MemberLogin.isLoggedIn,
    language: keys.MemberLogin.language,
    actionTitle: keys.LoginButton.actionTitle,
    logout: keys.SiteMembersDorvoTypes.logout,
    showDialog: keys.SiteMembersDorvoTypes.showAuthenticationDialog,
  },
  getDefaultSkinName: () => 'wysiwyg.viewer.skins.LoginSocialBarSkin',
  /**
   * The log-out is another button than the log-in: after the log-in the focus would return to it, and who then scrolls
   * with the space bar would log out.
   */
  action(): VNode<any> {
    const { actionTitle, isLoggedIn } = this.props
    return element('button', { key: `action-${isLoggedIn}`, type: 'button', onClick: this.act }, actionTitle)
  },
  act() {
    const { isLoggedIn, language, logout, showDialog } = this.props
    if (isLoggedIn) logout(language)
    else showDialog({ language, showLoginDialog: true })
  },
})

/** Moves the open list so that it doesn't reach over the edge of the window. */
function keepOnPage({ currentTarget }: Event): void {
  const list = (currentTarget as Element).querySelector('ul')!
  list.style.translate = ''
  const { left, right } = list.getBoundingClientRect()
  const over = Math.max(0, right - document.documentElement.clientWidth)
  if (left < 0 || over) list.style.translate = `${left < 0 ? -left : -over}px`
}

/** The member's name and picture open his list too. The list keeps the focus meanwhile: it closes without. */
const openByName = {
  onMouseDown: (event: MouseEvent) => listBeside(event) && event.preventDefault(),
  onClick: atFirstClick((event: MouseEvent) => {
    const list = listBeside(event)
    list?.focus()
    list?.click()
  }),
}
function listBeside({ target, currentTarget }: MouseEvent): HTMLElement | null {
  const isGreeting = target !== currentTarget && !(target as Element).closest('a,button,details')
  return isGreeting ? (currentTarget as Element).querySelector('summary') : null
}

export const LoginButton = defineComponent({
  displayName: 'LoginButton',
  statics: { compType: 'wysiwyg.viewer.components.LoginButton' },
  mixins: [loginAction],
  propTypes: { memberTitle: keys.LoginButton.memberTitle, isReady: keys.LoginButton.isReadyToShow },
  getSkinProperties() {
    const { memberTitle, isReady } = this.props
    const greeting = memberTitle && element('span', { key: 'name' }, memberTitle)
    return { '': {}, bar: { children: isReady ? [greeting, this.action()] : undefined } }
  },
})

const memberBar = defineMixin({
  mixins: [loginAction],
  propTypes: {
    name: keys.MemberLogin.memberName,
    isNameToCome: keys.MemberLogin.isNameToCome,
    avatar: keys.MemberLogin.memberAvatar,
    defaultAvatar: keys.MemberLogin.memberDefaultAvatar,
    iconItems: keys.MemberLogin.iconItems,
    shapes: keys.VectorImage.svgPropsForMemberLoginIconItems,
    menuItems: keys.MemberLogin.menuItems,
    getTranslatedAriaLabel: keys.Accessibility.getTranslatedAriaLabel,
  },

  getSkinProperties() {
    const { isLoggedIn, name, isNameToCome, avatar, defaultAvatar, menuItems, iconItems } = this.props
    const greeting = isLoggedIn && [
      // Bars with text only have no default picture, and no other.
      defaultAvatar && avatar
        ? element('img', { key: 'avatar', src: avatar, alt: '', ref: hideWhileMissing })
        : this.icon(defaultAvatar),
      name && element('span', { key: 'name' }, name),
      ...(iconItems ?? []).map(this.menuItem),
    ]
    const entries = ((menuItems ?? []) as MenuItemState[]).map(item =>
      element('li', { key: item.id }, this.menuItem(item)),
    )
    const waiting = isNameToCome && { 'data-waits': true }
    return {
      '': {},
      bar: { ...waiting, ...openByName, children: [greeting, isLoggedIn ? this.pages(entries) : this.action()] },
    }
  },
  /** The member's own pages, in a list that opens below. The browser opens it. It closes when the focus leaves it. */
  pages(entries: readonly VNode<any>[]): VNode<any> | readonly VNode<any>[] {
    const close = ({ currentTarget, relatedTarget }: FocusEvent): void => {
      const list = currentTarget as HTMLDetailsElement
      if (!list.contains(relatedTarget as Node | null)) list.open = false
    }
    const closeByKey = ({ key, currentTarget }: KeyboardEvent): void => {
      const list = currentTarget as HTMLDetailsElement
      if (key !== 'Escape' || !list.open) return
      list.querySelector('summary')!.focus()
      list.open = false
    }
    const label = this.props.getTranslatedAriaLabel('AriaLabels', 'LoginSocialBar_AriaLabel_Pages', 'My pages')
    return element(
      'details',
      { key: 'pages', onFocusOut: close, onKeyDown: closeByKey, onToggle: keepOnPage },
      element('summary', { 'aria-label': label }),
      // Some browsers don't focus a clicked button or link, but the list around it, which keeps it open.
      element('ul', { tabIndex: -1 }, entries, element('li', { key: 'action' }, this.action())),
    )
  },
  /** The shape's markup was sanitized when it arrived. */
  icon(svgId: string | null | undefined): VNode<any> | undefined {
    const { svgString, shapeStyle } = (svgId && this.props.shapes?.[svgId]) || {}
    const drawing = {
      key: 'icon',
      'aria-hidden': true,
      style: shapeStyle,
      dangerouslySetInnerHTML: { __html: svgString },
      'data-svg-id': svgId,
      'data-preserve-viewbox': 'preserve',
      'data-strokewidth': 0,
    }
    return svgString ? element('i', drawing) : undefined
  },
  menuItem({ id, label, link, isSelected, ...item }: MenuItemState): VNode<any> {
    const { parentConstType, ...attributes } = link?.render ?? {}
    const icon = this.icon(item['iconRef']?.svgId)
    const name = icon && { 'aria-label': label }
    return element(
      'a',
      { key: id, ...attributes, ...name, ...(isSelected && { 'aria-current': 'page' }) },
      icon ?? label,
    )
  },
})

export const LoginSocialBar = defineComponent({
  displayName: 'LoginSocialBar',
  statics: { compType: 'wysiwyg.viewer.components.LoginSocialBar' },
  mixins: [memberBar],
})

/** The bar in the menu of phones. */
export const SECTION = 'wysiwyg.viewer.components.mobile.TinyMenuMemberSection'
export const TinyMenuMemberSection = defineComponent({
  displayName: 'TinyMenuMemberSection',
  statics: { compType: SECTION },
  mixins: [memberBar],
  getDefaultSkinName: () => 'wysiwyg.viewer.skins.mobile.TinyMenuMemberSectionSkin',
  /** The menu has room for all of them. */
  pages(entries: readonly VNode<any>[]) {
    return [...(entries.length ? [element('ul', { key: 'pages' }, entries)] : []), this.action()]
  },
})
