/*
 * Checks the CSS for variants on two levels: single declaration blocks, and the complete style
 * sheets of a site made from test data. The site tests go through one helper, which builds the
 * site, waits until the features that load late have joined, and returns the text of each sheet by
 * its key. Small builders write the records for conditions and for changes, so each test lists
 * just the nodes and data that matter to it. The expected selectors show how a condition on one
 * component reaches another, also within repeaters and blocks that are shown twice.
 */
import type { VNode } from 'preact'
import { expect, test } from 'vitest'
import { componentClass, defineComponent } from '../../componentsCore/defineComponent'
import { parts } from '../../view-model/joints'
import { stylesContainerElement } from '../../view-model/styles/styles'
import { testSite } from '../../view-model/testSite'
import { type Transformation, transformationCss, transitionCss } from './late'

const inPixels = (value: number) => ({ value, type: 'px' })
// Each case runs with 15 degrees as the component's own angle. A transform declaration replaces
// the one from the layout, so it has to repeat that angle: a rotation of 30 gives 45deg, and a
// mere translation still ends with rotate(15deg). Without any transform value, as for the hidden
// component, no transform is written and the layout's angle stays in force. The origin has no y,
// which is written as 0.
test.each<[string, Transformation, string]>([
  [
    'each function for the axes that it names',
    { scale: { x: 1.2, y: 1.2 }, translate: { y: inPixels(4) } },
    '{ transform: translateY(4px) scaleX(1.2) scaleY(1.2) rotate(15deg) }',
  ],
  ['its angle is added to that of the component', { rotate: 30 }, '{ transform: rotate(45deg) }'],
  ['what is hidden keeps its angle', { hidden: true }, '{ opacity: 0; visibility: hidden }'],
  [
    'layers by name',
    { zLayer: 'ABOVE_PINNED', origin: { x: { value: 50, type: 'percentage' } } },
    '{ z-index: 51; transform-origin: 50% 0 }',
  ],
  [
    'no value ends the rule',
    { translate: { x: { value: 1, type: 'px);} body{' } } },
    '{ transform: translateX(1) rotate(15deg) }',
  ],
  ['nothing said, no rule', {}, ''],
])('a transformation: %s', (_, given, expected) => expect(transformationCss(given, 15)).toBe(expected))
// Missing numbers become 0, and the property and timing get names, so even an empty record gives a
// complete declaration.
test('a transition that says nothing', () => expect(transitionCss({})).toBe('{ transition: all 0s ease 0s }'))

/**
 * The text contains the id of the style, so the expected sheets tell which style wrote a rule. The
 * media block holds a list of two selectors, to show that the start of a block stays as it is
 * while each selector inside it is narrowed.
 */
const getCompCss = (styleId: string, _: object, className?: string) => ({
  [styleId]: `.${className} {--from:${styleId}}\n@media print {.${className}_a,.${className}_b{--c:d}}`,
})
const Box = componentClass(defineComponent({ statics: { getCompCss } }))

const REFERENCE = 'wysiwyg.viewer.components.RefComponent'
/**
 * The second parameter names the parts to wait for. A test that needs another late feature has to
 * add it, or the sheets may be read too early.
 */
async function sheetsOf(input: Parameters<typeof testSite>[0], late = ['variants']): Promise<Record<string, string>> {
  const compClasses = { Box, 'wysiwyg.viewer.components.Repeater': Box, [REFERENCE]: Box }
  const site = testSite({ compClasses, ...input })
  // Late features come from dynamic imports, so the sheets are complete only after these parts
  // have been registered.
  await expect.poll(() => late.every(name => site.$read(parts, name))).toBe(true)
  // Preact passes a single child as it is and several as an array. Wrapping and flattening them
  // handles both.
  const { children } = (site.$read(stylesContainerElement) as VNode<any>).props
  return Object.fromEntries(
    [children].flat().map((sheet: VNode<any>) => [sheet.key, Object.values(sheet.props.cssData).join('\n')]),
  )
}
const hover = (componentId: string) => ({ type: 'Hover', componentId })
/**
 * References carry a leading "#", as in the site's data: change('more', 'overFrame') points to
 * "#more" under the condition "#overFrame".
 */
const change = (to: string, ...variants: string[]) => ({
  type: 'VariantRelation',
  variants: variants.map(id => `#${id}`),
  to: `#${to}`,
})

/**
 * The last two variants can't be written as conditions: one has a type without a selector, the
 * other names no component. Their rules must vanish, because without the condition they would
 * always apply.
 */
const effects = {
  nodes: {
    box: { type: 'Component', transformationQuery: '#moves', transitionQuery: '#glides' },
    frame: { components: ['box'] },
  },
  data: {
    variants_data: {
      overFrame: hover('frame'),
      overBox: hover('box'),
      odd: { type: 'Focus', componentId: 'box' },
      nowhere: { type: 'Hover' },
    },
    transformations_data: {
      moves: { type: 'RefArray', values: ['#still', '#onFrame', '#onBoth', '#onOdd', '#onNothing'] },
      still: { type: 'TransformData', rotate: 1 },
      more: { type: 'TransformData', rotate: 2 },
      onFrame: change('more', 'overFrame'),
      onBoth: change('more', 'overFrame', 'overBox'),
      onOdd: change('more', 'odd'),
      onNothing: change('more', 'nowhere'),
    },
    transitions_data: {
      glides: { type: 'RefArray', values: ['#slowly'] },
      slowly: { type: 'TransitionData', duration: 1 },
    },
  },
}
/**
 * The only rule without a condition, and thus the only one left on phones.
 */
const still = '#box { transform: rotate(1deg) }'
test('a component moves while the pointer is over it or over another one, and on phones it stays as it is', async () => {
  // With two conditions, the second belongs to the box itself, so the selector already ends with
  // the box and its id isn't added again. With the frame alone, " #box" has to follow.
  const onHover = [
    '#frame:hover #box { transform: rotate(2deg) }',
    '#frame:hover #box:hover { transform: rotate(2deg) }',
  ]
  // The box is of type Component, so the transition also covers all its descendants. For other
  // types it would cover just the direct children.
  const transition = '#box, #box * { transition: all 1s ease 0s }'
  expect(await sheetsOf(effects)).toEqual({ 'effects-box': [still, ...onHover, transition].join('\n') })
  // On phones, rules with conditions are dropped, and so is each entry that isn't a TransformData,
  // which removes the transition.
  expect(await sheetsOf({ ...effects, isMobileView: true })).toEqual({ 'effects-box': still })
})

test('a turned component that is scaled stays turned: the later sheet knows its angle', async () => {
  const sheets = await sheetsOf({
    nodes: { box: { transformationQuery: '#moves', layout: { rotationInDegrees: 15 } } },
    data: {
      transformations_data: {
        moves: { type: 'RefArray', values: ['#large'] },
        large: { type: 'TransformData', scale: { x: 2 } },
      },
    },
    rendererModel: { siteInfo: {}, runningExperiments: { bv_internalStyleForRotated: 'new' } },
  })
  // Comparing entries checks the order too, which toEqual ignores for the keys of an object. Both
  // selectors are equally specific, so the later sheet wins and must contain the angle.
  expect(Object.entries(sheets)).toEqual([
    ['rotated-style-box', '#box {transform: rotate(15deg)}'],
    ['effects-box', '#box { transform: scaleX(2) rotate(15deg) }'],
  ])
})

test("a style's rules for a variant count for each copy of a repeater's item", async () => {
  const sheets = await sheetsOf({
    nodes: {
      list: { componentType: 'wysiwyg.viewer.components.Repeater', dataQuery: '#items', components: ['item'] },
      item: { parent: 'list', components: ['box'] },
      box: { parent: 'item', styleId: 'look' },
    },
    data: {
      document_data: { items: { type: 'Repeater', items: ['i1', 'i2'] } },
      theme_data: {
        look: { type: 'RefArray', values: ['#plain', '#changed'] },
        plain: { type: 'ComponentStyle' },
        lit: { type: 'ComponentStyle' },
        changed: change('lit', 'overItem'),
      },
      variants_data: { overItem: hover('item') },
    },
  })
  // One rule serves all copies, whose ids start with the original id and two underscores. The
  // space between the selectors limits the effect to the box inside the item under the pointer.
  const over = '[id^="item__"]:hover [id^="box__"]'
  // The plain style comes first and unchanged. In the other, a selector that starts with a class
  // is written twice: for the component itself and for what is inside it. The two selectors of the
  // media block thus become four.
  expect(Object.values(sheets)).toEqual([
    [
      '.look {--from:plain}',
      '@media print {.look_a,.look_b{--c:d}}',
      `${over}.look, ${over} .look {--from:lit}`,
      `@media print {${over}.look_a, ${over} .look_a, ${over}.look_b, ${over} .look_b {--c:d}}`,
    ].join('\n'),
  ])
})

test('in a block that the page shows twice, each copy follows the pointer over its own neighbour', async () => {
  // The nodes of the block belong to a page of their own, and two components refer to it through
  // the same data.
  const elsewhere = { metaData: { pageId: 'shelf' } }
  const shown = { componentType: REFERENCE, dataQuery: '#block' }
  const sheets = await sheetsOf(
    {
      nodes: {
        first: shown,
        second: shown,
        frame: { components: ['box'], ...elsewhere },
        box: { parent: 'frame', transformationQuery: '#moves', styleId: 'look', ...elsewhere },
      },
      data: {
        document_data: {
          block: { type: 'InternalRef', rootCompId: 'frame', pageId: 'shelf' },
          shelf: { type: 'Page' },
        },
        transformations_data: {
          moves: { type: 'RefArray', values: ['#onFrame'] },
          more: { type: 'TransformData', rotate: 2 },
          onFrame: change('more', 'overFrame'),
        },
        theme_data: {
          look: { type: 'RefArray', values: ['#changed'] },
          lit: { type: 'ComponentStyle' },
          changed: change('lit', 'overFrame'),
        },
        variants_data: { overFrame: hover('frame') },
      },
      templatesRefs: { first: 'frame', second: 'frame' },
      library: { hostApi_setPagesToLoad() {} },
    },
    ['variants', 'references'],
  )
  // The style sheet is shared by both copies, so it matches ids by their ending. Effects are
  // written per component, so their selectors name the frame with the same prefix as the box:
  // first_r_box follows first_r_frame.
  expect(sheets).toMatchObject({
    look: expect.stringContaining('[id$="frame"]:hover [id$="box"].look, '),
    'effects-first_r_box': '#first_r_frame:hover #first_r_box { transform: rotate(2deg) }',
    'effects-second_r_box': '#second_r_frame:hover #second_r_box { transform: rotate(2deg) }',
  })
})
