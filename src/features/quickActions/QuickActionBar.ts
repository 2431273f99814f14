// The bar with quick actions, and the menu for sites without their own bar.

import { partition } from 'es-toolkit'
import type { VNode } from 'preact'
import { defineComponent, defineMixin, keys, skinBasedComp } from '../../componentsCore'
import { element } from '../../componentsCore/element'
import { atFirstClick } from '../../componentsCore/lateClicks'
import { layers } from '../../helpers/look/layers'
import type { MenuItemState } from '../../view-model/props/menus'
import { contactActions, type QuickAction } from './actions'
import { contactIcons } from './icons'

/** The attribute by which the bar's skin finds an action's parts. */
const mark = (name: string): object => ({ 'data-quick-action': name })
/**
 * The drawing has a span of its own because its markup replaces everything inside that span, so
 * the dot has to be a sibling. The dot shows no number, and a count of 0 or none gives no dot.
 * Icon and dot are both hidden from screen readers, which leaves the text as the action's name.
 */
const contentOf = ({ text, svgString, notificationCount }: QuickAction): VNode<any>[] => [
  element(
    'span',
    { key: 'icon', ...mark('icon'), 'aria-hidden': true },
    element('span', {
      key: 'drawing',
      style: { display: 'contents' },
      dangerouslySetInnerHTML: { __html: svgString ?? '' },
    }),
    notificationCount ? element('span', { key: 'count', ...mark('count') }) : null,
  ),
  element('div', { key: 'text', ...mark('text') }, text),
]
/**
 * A missing `enabled` counts as shown; just an explicit false hides an action.
 */
const isShown = ({ enabled }: QuickAction): boolean => enabled !== false
/**
 * The colour travels as a custom property for the stylesheet to use. Without a colour there is no
 * style at all, so nothing is overridden.
 */
const colorOf = ({ color }: QuickAction): object | undefined => (color ? { '--action-color': color } : undefined)

/** Removes the designed place, because the bar's skin positions it. */
const unplaced = {
  position: undefined,
  top: undefined,
  left: undefined,
  right: undefined,
  bottom: undefined,
  width: undefined,
  height: undefined,
}

/**
 * One action that takes its look from a skin, while actions of applications and of the menu are
 * built by `actionElement` instead. Both use `contentOf` and the same marks, so a change to the
 * markup there reaches both.
 */
export const QuickActionBarItem = defineComponent({
  displayName: 'QuickActionBarItem',
  statics: { compType: 'wysiwyg.viewer.components.QuickActionBarItem' },
  mixins: [skinBasedComp],
  propTypes: { action: keys.QuickActions.structuredAction },
  getDefaultSkinName: () => 'wysiwyg.viewer.skins.quickActionBar.actionSkin',
  // An action without an address becomes a button, and its type is set after the link's fields so
  // that it can't submit a form around it.
  getSkinProperties() {
    const { action } = this.props
    const link = action.link ?? {}
    return {
      '': {
        tagName: link.href ? 'a' : 'button',
        ...link,
        ...(!link.href && { type: 'button' }),
        ...mark('action'),
        style: { ...unplaced, zIndex: undefined, ...colorOf(action) },
        children: contentOf(action),
      },
    }
  },
})

/**
 * What both bars share: opening and closing, zoom, and the actions of applications. A component
 * that uses it must supply `ownActions`, which is called at each drawing.
 */
const bar = defineMixin({
  mixins: [skinBasedComp],
  propTypes: {
    added: keys.QuickActions.dynamicActions,
    translate: keys.Accessibility.getTranslatedAriaLabel,
    rootNavigationInfo: keys.Component.rootNavigationInfo,
  },
  members: {} as {
    /** The bar's actions without those of applications. */
    ownActions(): VNode<any>[]
    /**
     * Optional: without it the root gets no `data-color-scheme`.
     */
    colorScheme?(): string
  },
  /** `known` are the actions of applications that were there when the visitor opened the bar. */
  getInitialState: () => ({ isOpen: false, isZoomed: false, known: [] as (string | undefined)[] }),
  getDefaultSkinName: () => 'wysiwyg.viewer.skins.quickActionBar.anchoredSkin',

  componentDidMount() {
    // Browsers without a visual viewport never report a zoom, so there `isZoomed` stays false.
    window.visualViewport?.addEventListener('resize', this.followZoom)
  },
  /** Hides the bar while the visitor has zoomed in. */
  followZoom() {
    const { isMobileDevice } = this.props
    // Zooming in shrinks the visual viewport but not the layout width. On a page 390 wide, twofold
    // zoom gives 195 < 389, so the bar hides; without zoom 390 < 389 is false. The one pixel of
    // slack absorbs rounding.
    const isZoomed = Boolean(isMobileDevice) && window.visualViewport!.width < document.documentElement.clientWidth - 1
    // Resize events come in quick succession during a pinch, so the state is set just when the
    // answer changes.
    if (isZoomed !== this.state.isZoomed) this.setState({ isZoomed })
  },
  // Runs after every update, not just after opening. That works because adding the same listener
  // twice has no effect, nor has removing an absent one, as long as the handlers keep their
  // identity between calls.
  componentDidUpdate() {
    const change = this.state.isOpen ? 'addEventListener' : 'removeEventListener'
    document[change]('pointerdown', this.closeOutside as EventListener)
    document[change]('keydown', this.closeByKey as EventListener)
  },
  // A bar can be removed while it is open, and its listeners on the document would outlive it.
  componentWillUnmount() {
    window.visualViewport?.removeEventListener('resize', this.followZoom)
    document.removeEventListener('pointerdown', this.closeOutside as EventListener)
    document.removeEventListener('keydown', this.closeByKey as EventListener)
  },
  closeOutside({ target }: Event) {
    const root = this.refs['']
    // The root itself counts as outside, so a press on its bare area closes the list. A press on
    // anything within it is left to that element's own click.
    if (target === root || !root?.contains(target as Node)) this.setState({ isOpen: false })
  },
  closeByKey({ key }: KeyboardEvent) {
    if (key !== 'Escape') return
    this.setState({ isOpen: false })
    // The focus may be on an action in the list that closes, so it returns to the button that
    // opened it.
    this.refs['toggle']?.focus()
  },
  toggle() {
    // Taken afresh at each click on the toggle. Disabled actions are left out, so one that is
    // enabled while the list is open counts as a late arrival.
    const known = (this.props.added ?? []).filter(isShown).map(({ appId }) => appId)
    this.setState({ isOpen: !this.state.isOpen, known })
  },
  /** Tells site code about a clicked action. */
  act(event: Event) {
    // The click may land on the icon or the text, hence the search upwards. Clicks in the gaps
    // between actions do nothing and leave the list open.
    if (!(event.target as Element).closest('[data-quick-action="action"]')) return
    this.handleAction('quickActionBarItemClicked', event)
    this.setState({ isOpen: false })
  },

  /** Applications listen to the site's own bar, also where the menu stands in for it. */
  tellApplication(name: string) {
    // The action disappears with the list. The application gives the focus back to what has it now.
    this.refs['toggle']?.focus()
    this.props.handleAction?.({ name, sourceId: 'QUICK_ACTION_BAR' }, { id: this.props.id })
  },
  /** The dot that stands for news says nothing to screen readers. */
  withNews(name: string | undefined, hasNews: unknown): string | undefined {
    // A name of "More actions" with the word "new" becomes "More actions, new".
    return hasNews ? `${name}, ${this.props.translate('AriaLabels', 'QuickActionBar_AriaLabel_News', 'new')}` : name
  },
  // With a link the action is an anchor; without one it is a button that reports its `appId`. That
  // click then bubbles to `act`, which closes the list. The `aria-label` replaces the content as
  // the name, so it has to repeat the text.
  actionElement(action: QuickAction, key: string): VNode<any> {
    const { appId, link, text, notificationCount } = action
    const own = {
      ...(link ?? { type: 'button', onClick: () => this.tellApplication(appId ?? '') }),
      ...(notificationCount && { 'aria-label': this.withNews(text, true) }),
    }
    return element(link ? 'a' : 'button', { key, ...own, ...mark('action'), style: colorOf(action) }, contentOf(action))
  },

  getSkinProperties() {
    const { added, id, translate } = this.props
    const { isOpen, isZoomed, known } = this.state
    const shown = (added ?? []).filter(isShown)
    // The prefix keeps these keys apart from the menu's own ones, which are plain positions such
    // as "0".
    const drawn = (list: QuickAction[]): VNode<any>[] =>
      list.map(action => this.actionElement(action, `app-${action.appId}`))
    // The list grows upwards. What comes while it is open stands on top, so nothing moves under the visitor's finger.
    const [late, others] = partition(shown, ({ appId }) => isOpen && !known.includes(appId))
    // With "a" known, an own action "x" and "b" arriving while open, the order is b, x, a. Once
    // the list is closed nothing is late, and it becomes x, a, b in the order of `added`.
    const actions = [...drawn(late), ...this.ownActions(), ...drawn(others)]
    // The skin's exports decide when there are more actions than fit. With a maximum of 5, a sixth
    // sets `data-has-more`; a vertical bar sets it from the second on, and without a maximum it
    // stays false.
    const { 'max-actions': most, isVertical } = this.getSkinExports() ?? {}
    const scheme = this.colorScheme?.()
    // Only the applications' shown actions count here; the bar's own actions never raise the dot.
    const hasNews = shown.some(({ notificationCount }) => notificationCount)
    return {
      '': {
        tagName: 'nav',
        'aria-label': translate('AriaLabels', 'QuickActionBar_AriaLabel', 'Quick actions'),
        'data-is-open': String(isOpen),
        'data-has-actions': String(actions.length > 0),
        'data-has-more': String(actions.length > (isVertical ? 1 : Number(most ?? Infinity))),
        'data-has-news': String(hasNews),
        ...(scheme && { 'data-color-scheme': scheme }),
        style: {
          ...unplaced,
          zIndex: layers.quickActions,
          visibility: actions.length && !isZoomed ? 'visible' : 'hidden',
        },
      },
      actionsContainer: { children: actions, onClick: this.act },
      toggle: {
        'aria-label': this.withNews(translate('AriaLabels', 'QuickActionBar_AriaLabel_More', 'More actions'), hasNews),
        'aria-expanded': isOpen,
        'aria-controls': `${id}actionsContainer`,
        onClick: atFirstClick(this.toggle),
      },
    }
  },
})

export const QuickActionBar = defineComponent({
  displayName: 'QuickActionBar',
  statics: { compType: 'wysiwyg.viewer.components.QuickActionBar' },
  mixins: [bar],
  // Children may be absent, single or a list: nothing gives [], one gives [one], and a list stays
  // as it is.
  ownActions(): VNode<any>[] {
    return [this.props.children ?? []].flat() as VNode<any>[]
  },
})

/**
 * Builds its own actions from the site's data instead of taking children: contact details first,
 * then pages.
 */
export const MobileActionsMenu = defineComponent({
  displayName: 'MobileActionsMenu',
  statics: { compType: 'wysiwyg.viewer.components.MobileActionsMenu' },
  mixins: [bar],
  propTypes: {
    linkRenderInfo: keys.Link.renderInfo,
    pages: keys.Menu.siteMenuWithRender,
    contactInfo: keys.RendererModel.siteMetaData.contactInfo,
    colorScheme: keys.RendererModel.siteMetaData.quickActions.colorScheme,
    configuration: keys.RendererModel.siteMetaData.quickActions.configuration,
    socialLinks: keys.RendererModel.siteMetaData.quickActions.socialLinks,
  },
  colorScheme(): string {
    return this.props.colorScheme
  },
  ownActions(): VNode<any>[] {
    const { configuration, contactInfo, linkRenderInfo, pages, rootNavigationInfo, socialLinks, translate } = this.props
    // The key is the English name without its space, so "Find us" is looked up as
    // "QuickActionBar_Findus", with a small "u".
    const nameOf = (name: string): string => translate('AriaLabels', `QuickActionBar_${name.replace(' ', '')}`, name)
    const names = { phone: nameOf('Call'), email: nameOf('Email'), address: nameOf('Find us') }
    const contacts = contactActions(
      { contactInfo, configuration, socialLinks },
      names,
      linkRenderInfo,
      rootNavigationInfo ?? {},
    )
    // Pages without a label or a rendered address are dropped below, as there would be nothing to
    // show or to open.
    const shownPages: MenuItemState[] = configuration.navigationMenuEnabled ? pages : []
    const links = shownPages.flatMap(({ label, link }): QuickAction[] =>
      label && link?.render?.href
        ? [{ text: label, itemType: 'page', link: link.render, svgString: contactIcons['page']! }]
        : [],
    )
    // Positions serve as keys, since these actions have no id of their own.
    return [...contacts, ...links].map((action, at) => this.actionElement(action, String(at)))
  },
})
