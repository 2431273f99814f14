// Compares the drawings that the server cleans with those that the browser does.
import { expect, test, vi } from 'vitest'
import { openWindow } from '../../../dev-host/rendering/purifier.mjs'
import { inPage } from '../../../tests/browser'
import { purifySvg } from './readShape'

/**
 * The type argument and the string name the same module separately, so both must change when that
 * module moves.
 */
const page = inPage<typeof import('./markup.testPage')>('src/helpers/markup/markup.testPage.ts')

const inBoth = async (drawing: string) => {
  vi.stubGlobal('window', openWindow())
  // Says yes to whatever is asked, so this stub never turns a value down.
  vi.stubGlobal('CSS', { supports: () => true })
  // A rejection on the server becomes undefined, which the refusal cases wait for. One in the page
  // isn't caught and fails the test.
  return [await purifySvg(drawing).catch(() => undefined), await page.clean(drawing)]
}

/**
 * The css goes in unescaped, so a case can bring its own CDATA marks. What is given as more lands
 * inside the root's tag and must begin with a space.
 */
const svg = (css: string, content: string, more = ''): string =>
  `<?xml version="1.0" encoding="UTF-8"?><svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 90 90"${more}>${
    css && `<defs><style type="text/css">${css}</style></defs>`
  }${content}</svg>`
/**
 * Carries class names in several styles, so that one path serves most sheets. It lacks "b", so
 * rules for that class alone are compared only as text.
 */
const shape = '<path class="cls-1 st0 fil0 a" d="M0 0h90v90z"/>'
const gradient =
  '<linearGradient id="linear-gradient" x2="1"><stop offset="0" stop-color="#fff"/></linearGradient><g id="SVGID_2_"/>'

// One unknown declaration makes plainRules throw for the whole sheet, so all that a case contains
// must be in its tables. In "packed names", the last fill replaces the earlier ones and moves
// behind fill-rule: "fill-rule:evenodd;fill:currentcolor;".
test.each([
  ['one colour', svg('.cls-1{fill:#123;}', shape)],
  [
    'lists of classes',
    svg('\n  .cls-1, .cls-2 {\n    fill: #e52528;\n    stroke-width: 0px;\n  }\n\n .cls-2{}', shape),
  ],
  ['older classes', svg('\n\t.st0{fill:#FFFFFF;}\n\t.st1{opacity:0.50;enable-background:new    ;}\n', shape)],
  ['gradients', svg('.cls-1{fill:url(#linear-gradient)}.st0{clip-path:url("#SVGID_2_");}', gradient + shape)],
  [
    'lines',
    svg(
      '.a{fill:none;stroke:#1D1D1B;stroke-width:.75px;stroke-linecap:round;stroke-linejoin:round;stroke-miterlimit:10}' +
        '.b{stroke-width:7.6212345;stroke-miterlimit:22.9256;stroke-dasharray:12.0295,3.0074 0 1px;stroke-dashoffset:-.5}',
      shape,
    ),
  ],
  [
    'marked texts, and fonts that are left out',
    svg(
      `<![CDATA[\n@font-face { font-family:"X";src:url("//x.example/a.woff2?t=1") format("woff2")}
       .fil0 {fill:#373435;fill-rule:nonzero}\n /* {} */ .fnt0 {font-weight:normal;font-size:3.5278px;font-family:'Arial'}]]>`,
      shape,
    ),
  ],
  [
    'texts',
    svg(
      `.cls-1{font-family:MyriadPro-Bold, Myriad Pro;font-weight:700;letter-spacing:-.02em}.st0{font-family:'Gill Sans', serif}`,
      '<text class="cls-1" transform="translate(3 4)">Café &amp; <tspan x="0" y="9">Co</tspan></text>',
    ),
  ],
  ['blended parts', svg('.cls-1{isolation:isolate}.a{mix-blend-mode:multiply;opacity:.35;mask:url(#mask)}', shape)],
  ['packed names', svg('.a,.b{fill:red}.b{fill:Tan;fill-rule:evenodd;fill:currentColor}', shape)],
  ['the root by its id, and elements', svg('#Layer_1 .a path.b{fill:#000}* {fill:#fff}', shape, ' id="Layer_1"')],
  ['repeated parts', svg('.a{fill:#00f}#s{opacity:1}', `<symbol id="s">${shape}</symbol><use xlink:href="#s"/>`)],
  [
    'styles of single parts',
    svg(
      '.st0{fill:#FFF;}',
      `<g style="isolation: isolate">${shape}<path style="fill:#123;stroke-width:.5px;opacity:.5;fill-rule:evenodd"/></g>`,
      ' x="0px" y="0px" style="enable-background:new 0 0 90 90;" xml:space="preserve" version="1.1"',
    ),
  ],
  [
    'what the root says of all',
    svg(
      '.fil0 {fill:#373435}',
      shape,
      ' width="9mm" style="shape-rendering:geometricPrecision; text-rendering:geometricPrecision;' +
        ' image-rendering:optimizeQuality; fill-rule:evenodd; clip-rule:evenodd"',
    ),
  ],
  ['several sheets', svg('.a{fill:#00f}', `<style>.b{display:none}</style>${shape}`)],
])('the server draws as the browser does: %s', async (_, drawing) => {
  const [ours, browsers] = await inBoth(drawing)
  // Compares the exact text, so numbers and colours must be written alike: "#123" as "rgb(17, 34,
  // 51)", ".75px" as "0.75px".
  expect(ours).toEqual(browsers)
  // Equal results could also be two equal refusals, so this asks for a drawing that still has its
  // rules.
  expect(ours).toEqual({ svg: expect.stringContaining(':where(') })
})

test.each([
  '@import url(https://evil.example/a.css);.a{fill:red}',
  '@media screen{.a{fill:red}}',
  '.a{fill:url(https://evil.example/a.svg#b)}',
  '.a{fill:u\\72l(//evil.example)}',
  '.a{fill:red}}body{fill:red}',
  '.a){}body,:is(b{fill:red}',
  '.a:hover{fill:red}',
  '.a{fill:red;background:red}',
  '.a{fill:red!important}',
  '.a{font-family:"x;}body{color:red}',
  '.a{constructor:red}',
  '.a{fill:red',
])('the server leaves out what it does not know: %s', async css => {
  // The browser may answer otherwise here, so its result isn't compared.
  expect((await inBoth(svg(css, shape)))[0]).toBeUndefined()
})
