// Draws everyday components with given props, and reports what is in the document then.
import { createElement, render, type VNode } from 'preact'
import { compRegistrar, rowsOf, skinsMap } from '../componentsCore'
import { popupLook } from '../features/popups/popupPage'
import type { ComponentInLayout } from '../layout/layouter'
import { startMeasures } from '../layout/measures'
import { completeAllElements } from '../model-runtime/binding/elements'
import { comboBoxSkins } from '../skins/fields/comboBoxes'
import { everydayComponents } from '.'
import { siteButtonLayout } from './basic/siteButtonLayout'
import { layers } from './containers/layered'
import { ComboBoxInput } from './fields/ComboBoxInput'

completeAllElements()

const list = rowsOf([ComboBoxInput]).map(row => ({ ...row, skins: comboBoxSkins }))
for (const { type, definition, skins } of [...everydayComponents, ...list]) {
  compRegistrar.register(type, definition)
  skinsMap.addBatch(skins)
}

const calls: unknown[] = []
const note =
  (name: string) =>
  (...args: unknown[]) =>
    void calls.push([name, ...args])

function show(type: string, props: object = {}, children: VNode<any>[] = []): void {
  const component = compRegistrar.getCompReactClass(type) as any
  render(createElement(component, { id: 'c', styleId: 's', structure: {}, ...props }, children), document.body)
}

/** Draws each component, and returns the tag, text and attributes of one of its elements. */
export const look = (rows: [type: string, props: object, selector: string][]) =>
  rows.map(([type, props, selector]) => {
    render(null, document.body)
    show(type, props)
    const element = document.querySelector(selector)
    if (!element) return null
    const attributes = Object.fromEntries([...element.attributes].map(({ name, value }) => [name, value]))
    return { tag: element.localName, text: element.textContent, ...attributes }
  })

/** The `data-state` of a menu button for each of these entries. */
export const menuButtonWords = (entries: object[]) =>
  entries.map(compData => {
    show('core.components.MenuButton', { skin: 'wysiwyg.viewer.skins.area.DefaultAreaSkin', compData })
    return document.getElementById('c')!.dataset['state']
  })

/** The payload that a chooser reports when the visitor chooses the option at this index. */
export function chooseEntry(options: object[], at: number): unknown {
  let chosen: unknown
  const onSelectionChange = ({ payload }: { payload: unknown }) => void (chosen = payload)
  show('wysiwyg.viewer.components.inputs.ComboBoxInput', {
    skin: 'MembersComboBoxInputSkin',
    compData: { options },
    onSelectionChange,
    setCompState() {},
    setRuntimeCompData() {},
  })
  const select = document.querySelector('select')!
  // Its placeholder comes first.
  select.selectedIndex = at + 1
  select.dispatchEvent(new Event('change', { bubbles: true }))
  return chosen
}

/**
 * What a screen reader announces of a button, where the Tab key stops in it, and how many clicks the space key causes.
 */
export function pressButton(props: object): { announced: string[]; stops: string[]; clicks: number } {
  show('wysiwyg.viewer.components.SiteButton', props)
  let clicks = 0
  document.getElementById('clink')!.addEventListener('click', () => clicks++)
  const stops = [...document.querySelectorAll<HTMLElement>('#c, #c *')].filter(({ tabIndex }) => tabIndex >= 0)
  stops[0]!.dispatchEvent(new KeyboardEvent('keydown', { key: ' ', bubbles: true }))
  const announced = [...document.querySelectorAll('#c[role], #c [role], #c a[href], #c button')]
  return {
    announced: announced.map(({ role, localName, id }) => `${role ?? localName} ${id}`),
    stops: stops.map(({ id }) => id),
    clicks,
  }
}

/** The difference between the widths of a button and its label, after the layout of each label. */
export function buttonAround(labels: string[]): number[] {
  const look = { align: 'center', margin: 0, padding: '' }
  // The skins of buttons do this too.
  document.body.style.whiteSpace = 'nowrap'
  return labels.map(label => {
    show('wysiwyg.viewer.components.SiteButton', {
      skin: 'wysiwyg.viewer.skins.button.BasicButton',
      compProp: look,
      compData: { label },
      structure: { layout: { width: 60, height: 40 } },
    })
    const [node, labelPart] = [document.getElementById('c')!, document.getElementById('clabel')!]
    const component = {
      id: 'c',
      node,
      layout: {},
      part: () => labelPart,
      measures: startMeasures(),
    } as unknown as ComponentInLayout
    siteButtonLayout.patch!(component, siteButtonLayout.measure!(component))
    return node.offsetWidth - labelPart.offsetWidth
  })
}

/** The CSS position of a fixed header on a phone, before and after it was measured. */
export function fixedHeader(height: number) {
  const place = () => document.getElementById('c')!.style.position
  document.body.style.height = '900px'
  const layoutFunctions: ((element: HTMLElement) => void)[] = []
  const registerLayoutFunc = (_: unknown, measure: (element: HTMLElement) => void) => void layoutFunctions.push(measure)
  const props = {
    structure: { layout: { fixedPosition: true } },
    isMobileView: true,
    style: { height },
    registerLayoutFunc,
  }
  show('wysiwyg.viewer.components.HeaderContainer', props)
  const before = place()
  layoutFunctions.forEach(measure => measure(document.getElementById('c')!))
  return new Promise(resolve => requestAnimationFrame(() => resolve([before, place()])))
}

/** The calls that a click on a link causes, and whether the browser follows the link. */
export function clickLink(link: string, event: MouseEventInit = {}, isHandled = false) {
  const content = createElement('p', { dangerouslySetInnerHTML: { __html: `${link}<b>inside</b></a>` } })
  show(
    'FESK_SITE',
    {
      navigateTo: ({ href }: { href: string }) => calls.push(href),
      parseNavInfo: (address: string) => (address === '/shop' ? { pageId: 'shop' } : undefined),
      getPrimaryRootNavigationInfo: () => ({ primaryPage: { pageId: 'home' } }),
      getCustomClickOccurred: () => isHandled,
    },
    [content],
  )
  let isLeft = false
  const stay = (click: Event) => {
    isLeft = !click.defaultPrevented
    click.preventDefault()
  }
  // The site calls `preventDefault` on the clicks that it handles.
  window.addEventListener('click', stay)
  document.querySelector('b')!.dispatchEvent(new MouseEvent('click', { bubbles: true, cancelable: true, ...event }))
  return [...calls, isLeft]
}

/** The children that stay while the visitor may not see the page, and the beats that are sent for a hostile page id. */
export function lockedSite(pageId: string) {
  const children = ['SITE_ROOT', 'POPUPS_ROOT', 'aspectCompsContainer'].map(id => createElement('i', { id, key: id }))
  show(
    'FESK_SITE',
    {
      shouldShowAllFeskSiteContainerChildren: false,
      getPrimaryRootNavigationInfo: () => ({ primaryPage: { pageId } }),
    },
    children,
  )
  const beats: unknown[] = []
  Object.assign(window, { quvBiSession: { sendBeat: (...beat: unknown[]) => beats.push(beat) } })
  // Scripts in server markup run, but not those that the component library creates.
  const copy = document.createElement('div')
  copy.innerHTML = document.body.innerHTML
  const script = document.createElement('script')
  script.textContent = copy.querySelector('script')!.textContent
  document.body.append(script)
  return [[...document.querySelectorAll('i')].map(({ id }) => id), beats]
}

/** The left and top of a layer's children, in a window of 1000 by 600 pixels. */
export function layerPlaces(docked: Record<string, object>) {
  const ids = Object.keys(docked)
  const children = ids.map(id => createElement('i', { id, key: id, style: { width: '100px', height: '100px' } }))
  const components = ids.map(id => ({ id, isFixed: true, docked: docked[id] }))
  show('PINNED_ROOT_MAIN', { layers, meshParams: { components }, quvTopAdsHeight: 50 }, children)
  return ids.map(id => {
    const { left, top } = document.getElementById(id)!.getBoundingClientRect()
    return [id, left, top]
  })
}

/** Clicks into an open popup and then beside its content, and returns the names of the calls. */
export function popup(closeOnOverlayClick: boolean) {
  const box = createElement('i', {
    id: 'box',
    style: 'position:absolute;top:0;left:0;width:50px;height:50px',
    onClick: note('inside'),
  })
  const compProp = { desktop: { popup: { closeOnOverlayClick } } }
  show(
    'mobile.core.components.Page',
    {
      isPopupPage: true,
      popupLook,
      compProp,
      closePopupPage: note('close'),
      markVisitedPage: note('visited'),
      siteWidth: 980,
      pageMinHeightDefault: 500,
    },
    [box],
  )
  for (const place of [20, 200]) (document.elementFromPoint(place, place) as HTMLElement).click()
  return calls.map(call => (call as unknown[])[0])
}

/** The background layers of an open popup, from the bottom up. */
export function popupLayers(background: object) {
  show('mobile.core.components.Page', {
    isPopupPage: true,
    popupLook,
    siteWidth: 980,
    pageMinHeightDefault: 500,
    compData: { background },
  })
  return [...document.getElementById('cbackdrop')!.children].map(layer =>
    layer.querySelector('img') ? 'picture' : (layer as HTMLElement).style.backgroundColor,
  )
}

/** The children and the CSS of the master page on a site with grids. */
export function meshFrame(props: object) {
  const ids = ['SITE_HEADER', 'logo', 'PAGES_CONTAINER', 'SITE_FOOTER']
  const children = ids.map(id => createElement('i', { id, key: id }))
  show('mobile.core.components.MasterPage', { layers, isMeshLayoutMechanism: true, siteWidth: 980, ...props }, children)
  const master = document.getElementById('masterPage')!
  return [
    [...master.children].map(({ id, localName }) => id || localName),
    master.querySelector(':scope > style')?.textContent ?? '',
  ]
}

export function styleSheets(css: Record<string, string>) {
  show('CSS_CONTAINER', { css })
  return [[...document.querySelectorAll('#CSS_CONTAINER > *')].map(({ id }) => id), document.images.length]
}
