/*
 * Sends markup to the functions of svg.page.ts and checks the plain data that comes back. One test
 * covers what cleaning keeps and removes, one the refusal of a shape without a size, and one the
 * reading of colours and size.
 */
import { expect, test } from 'vitest'
import { inPage } from '../../tests/browser'

const page = inPage<typeof import('./svg.page')>('src/coreUtils/svg.page.ts')

test('a shape keeps its form and nothing that runs or loads', async () => {
  // The two uses differ in their address alone: "#a" points into the document and must stay, while
  // the https one must go.
  const { svg } = (await page.clean(
    `<svg viewBox="0 0 10 10" data-type="color" onload="x()"><script>x()</script><path d="M0 0h9" data-color="1" fill="#fff"/>
     <use href="#a"/><use href="https://evil.example/a.svg#b"/><image href="https://evil.example/track.png"/></svg>`,
  )) as { svg: string }
  expect(svg).toContain('d="M0 0h9"')
  expect(svg).toContain('href="#a"')
  expect(svg).not.toMatch(/onload|script|evil/)
})
test('a shape without a size is refused', async () => {
  expect(await page.clean('<svg><path d="M0 0"/></svg>')).toEqual({ error: 'SVG does not have viewBox nor width and height' })
})
test('colours and size', async () => {
  expect((await page.read('<svg data-type="ugc" width="20px" height="10"><path data-color="1" fill="#abc"/></svg>')).info).toEqual({
    color1: '#abc', svgType: 'ugc', viewBox: '0 0 20 10', bbox: '',
  })
})
