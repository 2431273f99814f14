// The page "/skins": shows all skins. There are hundreds, so each is drawn when it comes near the window.
import { createElement, render, type VNode } from 'preact'
import { useEffect, useRef, useState } from 'preact/hooks'
import { everydayComponents } from '../../src/components'
import { compRegistrar, skinsMap } from '../../src/componentsCore'
import { createSkinCss, type ThemeData } from '../../src/componentsCore/skin-utils/compile'
import type { SkinDefinition } from '../../src/componentsCore/skin-utils/format'
import { components as anchorsMenus } from '../../src/features/anchors/menu/late'
import { components as contactForms } from '../../src/features/contactForms/late'
import { components as fields } from '../../src/features/fields/late'
import { components as lists } from '../../src/features/fields/lists'
import { components as galleries } from '../../src/features/galleries/late'
import { components as inlinePopups } from '../../src/features/inlinePopups/late'
import { components as listMenus } from '../../src/features/listMenus/late'
import { components as players } from '../../src/features/players/late'
import { components as quickActions } from '../../src/features/quickActions/late'
import { themeColorsCss, themeFontsCss } from '../../src/helpers/look/themeCss'
import { completeAllElements } from '../../src/model-runtime/binding/elements'
import { everydaySkins } from '../../src/skins'
import { lateSkins } from '../../src/skins/late'
import { placed } from './components'
import { type Family, families } from './families'
import styles from './page.css?inline'
import { Sample } from './sample'
import { type State, sampleCss, states, withState } from './states'

/**
 * Loosens the types, so that components and elements with unusual props can be written alike.
 * Wrong props are therefore not reported by the compiler.
 */
const h = createElement as (type: any, props?: object | null, ...children: unknown[]) => VNode

interface Shown {
  name: string
  skin: SkinDefinition
  family: Family
  theme: ThemeData
}

function Row({ isHidden, ...shown }: Shown & { isHidden: boolean }): VNode {
  const element = useRef<HTMLElement>(null)
  const [isNear, setNear] = useState(false)
  useEffect(() => {
    // Only ever sets true, so a row that has been drawn stays drawn when it is scrolled away. A
    // row hidden by the filter does not intersect, and is drawn when it is shown again and near.
    const come = (entries: IntersectionObserverEntry[]) => entries.some(entry => entry.isIntersecting) && setNear(true)
    const observer = new IntersectionObserver(come, { rootMargin: '600px' })
    observer.observe(element.current!)
    return () => observer.disconnect()
  }, [])
  // The row keeps this size while it is still empty. Without it the empty rows would be nearly
  // flat, and many more of them would be near the window at once.
  const { width, height } = shown.family
  return h(
    'article',
    {
      id: shown.name,
      class: 'skin',
      ref: element,
      hidden: isHidden,
      style: { minWidth: width, minHeight: height + 60 },
    },
    h('h3', {}, shown.name),
    isNear && h(Samples, shown),
  )
}

let count = 0
function Samples({ name, skin, family, theme }: Shown): VNode {
  // The id is made once for each mounted row, so it stays the same when typing in the filter draws
  // the row again. It is also the prefix of the CSS, which keeps the rules of one skin away from
  // the others.
  const [styleId] = useState(() => `skin${count++}`)
  const { serviceTopology: env } = window
  const css = createSkinCss({ skin, params: family.chosen ?? {}, theme, prefix: styleId, env }, skinsMap.get)
  // The search in the CSS is used only if the family names no states at all. An empty list gives
  // false for each state, which `??` keeps, so only the normal sample remains.
  const shown = states.filter(state => family.states?.includes(state.name) ?? state.rules.test(css))
  const box = { width: family.width, height: heightOf(skin, family) }

  const draw = (id: string, state?: State): VNode => {
    // A real component gets just the name of the state, and sets its own parts.
    if (family.draw) return family.draw({ id, styleId, skin: name, fontsMap: theme.font }, box, state?.name)
    const parts = family.parts?.(skin, box, theme.font)
    const style = { ...placed, ...box }
    // The style comes last, so nothing from the root's attributes or the state can replace the
    // size and place of the sample.
    return h(Sample, { skin, id, styleId, box, parts, field: state?.field, ...withState(family.root, state), style })
  }
  // The undefined entry is the normal state. It takes index 0, so the ids of the first skin start
  // with "skin0-0-", then "skin0-1-".
  const figures = [undefined, ...shown].map((state, at) =>
    h(
      'figure',
      { class: 'skin-state', 'data-show': state?.name },
      h('div', { style: { ...box, marginBottom: family.room } }, draw(`${styleId}-${at}-`, state)),
      h('figcaption', {}, state?.name ?? 'normal'),
    ),
  )
  return h('div', { class: 'skin-states' }, h('style', {}, sampleCss(css, styleId)), figures)
}

/** The height of a sample, within the limits that the skin exports. */
function heightOf({ exports: { minH = 0, maxH = Infinity } }: SkinDefinition, { height }: Family): number {
  // A height of 48 with a `minH` of 60 gives 60. The upper limit is applied last, so it wins if
  // the two contradict each other.
  return Math.min(Math.max(height, Number(minH)), Number(maxH))
}

function Page({ theme, only }: { theme: ThemeData; only: string | null }): VNode {
  const [text, setText] = useState('')
  // The browser looks for the hash before the script has made the rows, so the jump is made here,
  // after the first drawing.
  useEffect(() => document.getElementById(decodeURIComponent(location.hash.slice(1)))?.scrollIntoView(), [])
  const link = (name: string) => {
    const isShown = name === (only ?? '')
    return h('a', { href: name ? `?family=${name}` : '?', 'aria-current': isShown && 'page' }, name || 'all')
  }
  const filter = h('input', {
    type: 'search',
    placeholder: 'Filter by name',
    onInput: ({ target }: { target: HTMLInputElement }) => setText(target.value.toLowerCase()),
  })
  // Rows that do not match are hidden, not removed, so they keep their samples. With an empty
  // filter every name matches.
  const rows = (family: Family) =>
    Object.entries(family.skins).map(([name, skin]) =>
      h(Row, { name, skin, family, theme, isHidden: !name.toLowerCase().includes(text), key: name }),
    )
  return h(
    'main',
    { class: 'skins' },
    h('style', {}, styles),
    h('nav', { class: 'skins-bar' }, filter, ['', ...Object.keys(families)].map(link)),
    Object.entries(families)
      .filter(([name]) => !only || name === only)
      .map(([name, family]) => [h('h2', {}, name), h('div', { class: 'skins-family' }, rows(family))]),
  )
}

async function start(): Promise<void> {
  const rows = [
    ...everydayComponents,
    ...contactForms,
    ...galleries,
    ...fields,
    ...lists,
    ...quickActions,
    ...inlinePopups,
    ...listMenus,
    ...anchorsMenus,
    ...players,
  ]
  // Components and skins have to be registered before `render`, because the samples look them up
  // while they are drawn.
  for (const { type, definition } of rows) compRegistrar.register(type, definition)
  skinsMap.addBatch({ ...everydaySkins, ...lateSkins })
  // The theme is awaited before anything is drawn, since the CSS of each skin is made from its
  // colours and fonts.
  const master = await (await fetch('/page-service/page/masterPage')).json()
  const theme: ThemeData = master.data.theme_data.THEME_DATA
  const textContent = `${themeColorsCss(theme.color)}\n${themeFontsCss(theme.font, theme.color)}`
  document.head.append(Object.assign(document.createElement('style'), { textContent }))
  document.title = 'Skins'
  const only = new URLSearchParams(location.search).get('family')
  completeAllElements()
  render(h(Page, { theme, only }), document.getElementById('SITE_CONTAINER')!)
}

void start()
