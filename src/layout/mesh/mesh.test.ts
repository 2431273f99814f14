// Checks how the children of a container are placed in a CSS grid.
import { expect, test } from 'vitest'
import { getMeshResults } from './meshResults'
import { computeGridData } from './placement'
import { getComponentBoundingBox, structure2mesh } from './structure2mesh'

type Box = [top: number, height: number]
/**
 * Boxes get their index as id. Rows come out in the order in which the boxes begin, from top to
 * bottom, so each case lists its boxes by rising `top`.
 */
const grid = (height: number, ...boxes: Box[]) => {
  const { places, wedges, numberOfRows, containerMinHeight } = computeGridData(
    { height },
    boxes.map(([top, height], at) => ({ id: `${at}`, top, height })),
  )
  const rows = [...places.values()].map(({ rowStart, rowEnd, marginTop, marginBottom }) => [
    rowStart,
    rowEnd,
    marginTop,
    marginBottom,
  ])
  return {
    rows,
    wedges: wedges.map(({ rowStart, rowEnd, height }) => [rowStart, rowEnd, height]),
    numberOfRows,
    containerMinHeight,
  }
}

// Values left out of a case aren't checked, but a listed array must match in length, so `wedges:
// []` demands that there are none. In the case with the large gap, 200 - 100 = 100 is more than
// 70: the margin shrinks to 10, and a wedge takes a row of its own. It spans rows 1 and 2 and is
// 200 high, since it is measured from the top of row 1.
test.each<[string, number, Box[], Partial<ReturnType<typeof grid>>]>([
  [
    'a container keeps its height if its content ends far above the bottom',
    300,
    [[20, 100]],
    { rows: [[1, 2, 20, 0]], wedges: [], numberOfRows: 1, containerMinHeight: 300 },
  ],
  [
    'a small gap becomes a margin',
    200,
    [
      [0, 100],
      [150, 50],
    ],
    {
      rows: [
        [1, 2, 0, 50],
        [2, 3, 0, 0],
      ],
      wedges: [],
      numberOfRows: 2,
      containerMinHeight: 'auto',
    },
  ],
  [
    'a large gap is kept open by an invisible element',
    250,
    [
      [0, 100],
      [200, 50],
    ],
    {
      rows: [
        [1, 2, 0, 10],
        [3, 4, 0, 0],
      ],
      wedges: [[1, 3, 200]],
    },
  ],
  [
    'a component that overlaps the lower half of another is pushed by it',
    150,
    [
      [0, 100],
      [50, 100],
    ],
    {
      rows: [
        [1, 2, 0, -50],
        [2, 3, 0, 0],
      ],
    },
  ],
  [
    'a component behind others covers all their rows',
    200,
    [
      [0, 200],
      [10, 50],
      [100, 50],
    ],
    {
      rows: [
        [1, 4, 0, 0],
        [1, 2, 10, 40],
        [2, 3, 0, 50],
      ],
      numberOfRows: 3,
    },
  ],
  ['an empty container is as high as designed', 80, [], { rows: [], numberOfRows: 0, containerMinHeight: 80 }],
])('%s', (_, height, boxes, expected) => expect(grid(height, ...boxes)).toMatchObject(expected))

test('a rotated component takes the space of the upright box around it', () => {
  const turned = { id: 'a', left: 100, top: 200, width: 100, height: 100, rotationInDegrees: 45 }
  expect(getComponentBoundingBox(turned)).toMatchObject({ left: 79, top: 179, width: 142, height: 142 })
  const { rules, rotatedComponents } = structure2mesh({ height: 400, components: [turned] }, 'content')
  // The square's diagonal is about 141.4, so the upright box is 142 wide and high and begins near
  // 250 - 70.7, at 179. The child's `top` counts from there: 200 - 179 = 21. Its `left` remains
  // the designed 100.
  expect(rules.slice(-2).map(({ of, style }) => [of, style['height'], style['left'], style['top']])).toEqual([
    ['wrapper', '142px', undefined, undefined],
    ['turned', undefined, '100px', '21px'],
  ])
  expect(rotatedComponents).toEqual(['a'])
})

// The distance of 20 becomes a margin on the docked side, but a `left` offset for `hCenter`. The
// designed `left` of 700 must not show up anywhere.
test.each([
  ['left', '0px 0 0px 20px', 'start', 0],
  ['right', '0px 20px 0px 0', 'end', 0],
  ['hCenter', '0px 0 0px 0', 'center', '20px'],
])('a component docked to "%s" stands there, whatever its designed place', (side, margin, justified, left) => {
  const docked = { id: 'a', left: 700, top: 0, width: 100, height: 100, docked: { [side]: { px: 20 } } }
  const { style } = structure2mesh({ height: 100, components: [docked] }, 'content').rules.find(({ id }) => id === 'a')!
  expect([style['left'], style['margin'], style['justify-self']]).toEqual([left, margin, justified])
})

test('beside a box that sticks out below, a text that grows stays inside the container', () => {
  // The text ends at 170 and the box at 420, with no beginning between them, so both ends form one
  // point at 420. The text's gap of 250 shrinks to 10, and the 60 pixels by which the box sticks
  // out are added, which makes 70.
  const [text, box] = [
    { id: 'text', top: 70, height: 100 },
    { id: 'box', top: 60, height: 360 },
  ]
  const { rules } = structure2mesh({ height: 360, components: [text, box] }, 'content')
  // Rules without the property drop out, so the expected lists also tell how many rules set it.
  const margins = (name: string) => rules.flatMap(({ style }) => style[name] ?? [])
  // 60 pixels for the grid's own margin, and the usual gap.
  expect([margins('margin-bottom'), margins('margin')]).toEqual([['-60px'], ['70px 0 70px 0', '60px 0 0px 0']])
})

test('each rule names its element by id, and inside repeaters also the copies', () => {
  const container = {
    height: 100,
    components: [
      { id: 'box2', top: 0, height: 20 },
      { id: '"]{}', top: 30, height: 20 },
    ],
  }
  const css = (isRepeated: boolean) =>
    getMeshResults(container, { id: 'box', part: 'content', isRepeated }).css['box-mesh-styles']!
  // Each line holds one rule. Braces inside an id are escaped, so the first space with a brace
  // ends the selectors.
  const selectors = (isRepeated: boolean) =>
    css(isRepeated)
      .split('\n')
      .map(line => line.slice(0, line.indexOf(' {')))
  expect(selectors(false)).toEqual([
    '#boxcontent',
    '#boxcontent-gridWrapper',
    '#boxcontent-gridContainer',
    '#box2',
    String.raw`#\22 \5d \7b \7d `,
  ])
  // The two underscores matter: `box2` also begins with `box`, and a bare prefix would match its
  // copies too.
  expect(selectors(true)[3]).toBe('#box2,[id^="box__"][id$="content-gridContainer"] > [id^="box2__"]')
})

test('an invalid width can not add rules', () => {
  const { css } = getMeshResults({ width: '1px} body{color:red' }, { id: 'box', part: 'content' })
  // The pattern allows a single pair of braces on the container's line, so a width that closed the
  // rule early would fail here.
  expect(css['box-mesh-styles']).toMatch(/^#boxcontent \{[^{}]*\}$/m)
})
