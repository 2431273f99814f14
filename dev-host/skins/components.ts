// Samples that need the real component, because its code measures or builds what the skin shows.
import { upperFirst } from 'es-toolkit'
import { createElement, type VNode } from 'preact'
import { compRegistrar } from '../../src/componentsCore'
import { MENU } from '../../src/features/anchors/menu/types'
import { EXPANDABLE, TINY, VERTICAL } from '../../src/features/listMenus/types'
import { contactIcons } from '../../src/features/quickActions/icons'
import { story } from './contents'
import type { Box } from './items'

/** Draws a sample with the usual props, in the size of `box` and in the named state. */
export type Draw = (
  props: { id: string; styleId: string; skin: string; fontsMap: readonly string[] },
  box: Box,
  state?: string,
) => VNode

/** The position that the site gives to components. */
export const placed = { position: 'absolute', top: 0, left: 0 }

/**
 * The class is looked up when a sample is drawn, so `type` must be registered by then. `props` is
 * spread last: a caller that gives its own `style` or `structure` replaces the default whole, it
 * isn't merged. `listMenu` relies on this for both.
 */
function make(type: string, box: Box, props: object): VNode {
  const component = compRegistrar.getCompReactClass(type) as any
  return createElement(component, { structure: {}, style: { ...box, ...placed }, ...props } as object) as VNode
}

export const photo: Draw = (props, box) =>
  make('wysiwyg.viewer.components.WPhoto', box, {
    ...props,
    compProp: { displayMode: 'fill' },
    compData: { uri: 'jug.jpg', width: 1500, height: 1000 },
    renderType: 'fesk',
    cssFiltersSupported: true,
    devicePixelRatio: 1,
  })

/**
 * The ids double as file names and titles: "jug" gives "jug.jpg" and "The jug".
 */
const pots = ['jug', 'bowls', 'cups', 'plates', 'vases', 'kiln', 'wheel', 'bay'].map(id => ({
  id,
  uri: `${id}.jpg`,
  width: 1500,
  height: 1000,
  title: `The ${id}`,
  description: 'Stoneware',
}))
/**
 * Reads the laid-out width, so it gives undefined until an element with this id is in the
 * document.
 */
const widthOf = (id: string): number | undefined => document.getElementById(id)?.offsetWidth
/** A working gallery. */
export const gallery =
  (type: string, compProp: object = {}): Draw =>
  (props, box) =>
    make(`wysiwyg.viewer.components.${type}`, box, {
      ...props,
      compProp: { margin: 10, numCols: 3, alignText: 'left', ...compProp },
      compData: { id: 'pots', items: pots },
      renderType: 'fesk',
      cssFiltersSupported: true,
      devicePixelRatio: 1,
      isPlayingAllowed: true,
      // Measured at each call and not while drawing, because the elements only exist once the
      // gallery is mounted. For the id "g" it looks for "gimages" and "gitemsContainer".
      getSliderGalleryMeasures: (id: string) => ({
        imagesWidth: widthOf(`${id}images`),
        itemsContainerWidth: widthOf(`${id}itemsContainer`),
      }),
      setCompState: () => {},
      removeCompState: () => {},
      now: () => performance.now(),
      handleAction: () => {},
      translate,
    })

/**
 * One word serves as id, label and page id, so `currentUrlPageId: 'Home'` below matches the first
 * item. Without `items` the field is undefined; `listMenu` turns that into an empty list.
 */
const page = (id: string, items?: object[]) => ({ id, label: id, items, link: { type: 'PageLink', pageId: { id } } })
const menuItems = [page('Home'), page('Pots', [page('Jugs'), page('Bowls'), page('Cups')]), page('Studio')]

export const menu: Draw = (props, box, state) =>
  make('wysiwyg.viewer.components.menus.DropDownMenu', box, {
    ...props,
    menuItems,
    currentUrlPageId: 'Home',
    getTranslatedAriaLabel: () => 'Site',
    compProp: {
      alignButtons: 'center',
      stretchButtonsToMenuWidth: true,
      sameWidthButtons: true,
      moreButtonLabel: 'More',
    },
    // The state can only be set on a mounted component, hence the ref. It is called with null on
    // unmounting, which `?.` lets pass. Whatever the state is called, it hovers "1", the place of
    // "Pots", the one item with a list below it.
    ref: (component: any) => state && component?.setState({ hover: '1', hoverListPosition: 'center' }),
  })

const options = ['Bowls', 'Cups', 'Jugs'].map(text => ({ text, value: text }))

/**
 * The state reaches the component in up to three ways: its name always, "disabled" also as a
 * property, and "error" also as a message. Other names change nothing else.
 */
export const comboBox: Draw = (props, box, state) =>
  make('wysiwyg.viewer.components.inputs.ComboBoxInput', box, {
    ...props,
    compData: { label: 'Kind', options, value: 'Bowls' },
    compProp: { isDisabled: state === 'disabled' },
    componentPreviewState: state,
    errorMessage: state === 'error' ? 'Please choose one.' : undefined,
    setCompState: () => {},
  })

/**
 * Works like `comboBox`, except that the error text goes into `message`, not `errorMessage`.
 */
export const textInput: Draw = (props, box, state) =>
  make('wysiwyg.viewer.components.inputs.TextInput', box, {
    ...props,
    compData: { label: 'Name', value: 'Ann' },
    compProp: { isDisabled: state === 'disabled', textAlignment: 'left', labelMargin: 4 },
    componentPreviewState: state,
    message: state === 'error' ? 'Please write your name.' : undefined,
    setCompState: () => {},
  })

/**
 * Each kind needs an entry in `contactIcons`: the `!` only quiets the type check, and a missing
 * one would leave `svgString` undefined.
 */
const actions = ['phone', 'email', 'address', 'social', 'page', 'page'].map(itemType => ({
  text: upperFirst(itemType),
  itemType,
  link: { href: '#' },
  svgString: contactIcons[itemType]!,
}))
/**
 * Gives back the third argument, the text itself, and ignores the other two. Samples further up
 * may use this constant because they read it only when they are drawn.
 */
const translate = (_: string, __: string, text: string): string => text
/** A frame in place of the window, for components that keep to the window's edges. */
const inWindow = (box: Box, shown: VNode): VNode =>
  createElement('div', { style: { ...box, position: 'relative', contain: 'strict' } }, shown) as VNode

/**
 * The strict containment of `inWindow` makes the frame the reference for fixed positions too, so
 * the bar keeps to the edges of `box` instead of the real window's.
 */
export const quickActionBar: Draw = (props, box, state) =>
  inWindow(
    box,
    make('wysiwyg.viewer.components.QuickActionBar', box, {
      ...props,
      added: actions,
      translate,
      ref: (component: any) => state && component?.setState({ isOpen: true }),
    }),
  )

/**
 * Replaces the page link of an item by one that is already rendered, and copies the item, so
 * `menuItems` stays as it is for `menu`.
 */
const linked = (items: readonly object[]): object[] => items.map(item => ({ ...item, link: { render: { href: '#' } } }))
/** A phone's menu. The sample stands for the window over which it opens. */
export const listMenu: Draw = (props, box, state) => {
  // "Tiny" is tested first and wins over "Expandable"; a skin with neither gets the vertical menu.
  const isTiny = props.skin.includes('Tiny')
  const type = isTiny ? TINY : props.skin.includes('Expandable') ? EXPANDABLE : VERTICAL
  // Both levels get links. "Home" has no list and gets an empty one.
  const items = linked(menuItems.map(({ items = [], ...item }) => ({ ...item, items: linked(items) })))
  const button = { width: 40, height: 40 }
  // This menu's list opens below its button, so the button needs room on its left.
  const atRight = props.skin.endsWith('TinyMenuSkin') && {
    style: { ...button, ...placed, left: box.width - button.width },
  }
  const menu = make(type, isTiny ? button : box, {
    ...props,
    ...atRight,
    menuItems: items,
    translate,
    structure: { layout: box },
    window: new Proxy({}, { get: () => () => {} }),
    ref: (component: any) => state && component?.setState({ isOpen: true }),
  })
  // Only the tiny menu needs the frame, as its own element is just the button; the others fill
  // `box` themselves.
  return isTiny ? inWindow(box, menu) : menu
}

/**
 * Id and name are the same, so the active anchor "Our clay" below matches the second place.
 */
const places = ['Welcome', 'Our clay', 'Visit'].map(name => ({ type: 'AnchorLink', id: name, name }))
const noAction = () => {}
export const anchorsMenu: Draw = (props, box) =>
  make(MENU, box, {
    ...props,
    translate,
    activeAnchor: { activeAnchorComp: { id: 'Our clay' } },
    getAnchorLinkItems: () => places,
    getBrightness: () => null,
    registerToMeanColor: noAction,
    unregisterToMeanColor: noAction,
  })

/**
 * Any state name means open, and none means closed. `isOpen` and `isTargetOpen` get the same
 * value, so the sample isn't caught halfway. The box only sizes the frame; button and container
 * have fixed sizes.
 */
export const openBox: Draw = (props, box, state) => {
  const isButton = props.skin.includes('Toggle')
  const [type, size] = isButton
    ? ['MenuToggle', { width: 48, height: 48 }]
    : ['MenuContainer', { width: 200, height: 240 }]
  const isOpen = Boolean(state)
  return inWindow(
    box,
    make(`wysiwyg.viewer.components.${type}`, size, {
      ...props,
      translate,
      isOpen,
      isTargetOpen: isOpen,
      colorsMap: [],
      children: isButton ? null : [story],
    }),
  )
}

/**
 * Carries the id that the slide box lists in `structure.components`.
 */
const Leaf = ({ id }: { id?: string }): VNode => createElement('div', { id } as object, story)
/** A slide show or state box with two slides, which can be changed by its arrows or dots. */
export const slideBox: Draw = (props, box) => {
  // The dot in "Slide." matters: without it, names with "SlideShow" would count as single slides.
  // The tests are case-sensitive, so "stripSlideShow" doesn't match "Strip" and needs its own.
  const { skin } = props
  const isSlide = skin.includes('Slide.')
  const name = isSlide
    ? 'BoxSlideShowSlide'
    : skin.includes('stripSlideShow')
      ? 'StripContainerSlideShow'
      : skin.includes('boxSlideShow')
        ? 'BoxSlideShow'
        : skin.includes('Strip')
          ? 'StateStrip'
          : 'StateBox'
  // For the id "s" these are "sleaf1" and "sleaf2". The children below are made from the same
  // list, and `slidesIndexes` must have as many entries.
  const components = [1, 2].map(at => `${props.id}leaf${at}`)
  const nothing = (): void => {}
  return inWindow(
    box,
    make(`wysiwyg.viewer.components.${name}`, box, {
      ...props,
      translate,
      colorsMap: [],
      siteWidth: box.width,
      compProp: {},
      structure: { components },
      slidesIndexes: [0, 1],
      setCompState: nothing,
      removeCompState: nothing,
      handleAction: nothing,
      stopAutoPlay: nothing,
      children: isSlide ? [story] : components.map(id => createElement(Leaf, { id, key: id })),
    }),
  )
}

const asked = [
  ['name', 'Your name'],
  ['email', 'Your address'],
  ['message', 'Your message'],
] as const
/**
 * `underway` is a new map for each drawing, so samples share no sending in progress.
 */
export const contactForm: Draw = (props, box, state) =>
  make('wysiwyg.viewer.components.ContactForm', box, {
    ...props,
    underway: new Map(),
    fields: asked.map(([fieldType, fieldLabel], index) => ({
      index,
      fieldType,
      fieldLabel,
      required: true,
      hidden: true,
    })),
    // Faults are keyed by form id and field index: "field0" is the name field, the first in
    // `asked`. Any state shows this fault.
    ref: (component: any) =>
      state &&
      component?.setState({ stage: 'incomplete', faults: { [`${props.id}field0`]: 'Please write your name.' } }),
  })
/**
 * "Overlay" in the skin decides both the component, `MediaOverlayControls` or `MediaControls`, and
 * the size: a square of 48, or the whole box.
 */
export const videoControls: Draw = (props, box) => {
  const isOverlay = props.skin.includes('Overlay')
  return make(
    `wysiwyg.viewer.components.Media${isOverlay ? 'Overlay' : ''}Controls`,
    isOverlay ? { width: 48, height: 48 } : box,
    {
      ...props,
      playbackState: 'paused',
      // Has to agree with the paused `playbackState` above.
      isMeantToPlay: () => false,
      controlsData: { playerId: '', hasAudio: true, allowReplay: true, canPause: true },
      getTranslatedAriaLabel: (_: string, __: string, label: string) => label,
      handleBehavior: () => {},
    },
  )
}
