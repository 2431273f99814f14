import { expect, test } from 'vitest'
import { inPage } from '../../../tests/browser'
import type { Text } from './text.testPage'

const page = inPage<typeof import('./text.testPage')>('src/components/text/text.testPage.ts')
const link = (data: object) => ({ text: '<p>See <a class="x" dataquery="#l">it</a></p>', links: { '#l': data } })
const text = '<p class="font_8">a <span style="color: #000; font-size: 13px">b</span> <i>c</i></p>'
const onPhone = (compProp: object) => ({ text, compProp, isMobileView: true })
const minimum = { minHeight: 80 }

const rows: [claim: string, text: Text, parts: string[]][] = [
  ['a link keeps its own attributes', link({ href: '/shop', target: '_self' }),
    ['<a class="x" href="/shop" target="_self">']],
  ['a name that leads nowhere is text', { ...link({}), links: {} }, ['<a class="x">it</a>']],
  ['a value stays in its attribute', link({ href: '/"onclick="alert(1)' }),
    ['<a class="x" href="/&quot;onclick=&quot;alert(1)">']],
  ['a link runs no script', link({ href: 'java\tscript:alert(1)', onclick: 'alert(1)' }), ['<a class="x">it</a>']],
  ['nor does the text', { text: '<p onclick="alert(1)">a<script>alert(1)</script><iframe src="/"></iframe></p>' },
    ['><p>a</p><']],
  ['a number is one as well', { text: 5 as never }, ['>5<']],
  ['an address in it is a link', { text: '<p>ana@clay.pt</p>' }, ['<a href="mailto:ana@clay.pt"']],
  ['unless its owner says no', { text: '<p>ana@clay.pt</p>', data: { noAutoLinkGeneration: true } },
    ['<p>ana@clay.pt</p>']],
  ['on phones sizes are others', onPhone({}),
    ['class="font_8" style="font-size: 27px;"', 'font-size: 14px', '<i>c</i>']],
  ['and colours can be lighter', onPhone({ brightness: 2 }), ['color: rgb(255, 85, 85)', 'color: rgb(36, 36, 36)']],
  ['or all the same', onPhone({ brightness: 2, overrideColor: '0,0,255,0.5' }),
    ['"color: rgba(0, 0, 255, 0.5); font-size: 14px;"']],
  [
    'a text can run from top to bottom',
    { text: '<p>a</p>', compProp: { verticalText: true } },
    ['style="width: auto; height: 200px; pointer-events: none;"><div data-vertical-text="true"'],
  ],
  [
    'a clipped one keeps its width',
    { compProp: { verticalText: true }, style: { width: 300, overflowX: 'hidden' } },
    ['width: 300px; overflow-x: hidden; height: auto;'],
  ],
  ['a box has a smallest size', { compProp: minimum }, ['data-min-height="80"', 'min-height: 80px']],
  ['but not on phones', { compProp: minimum, isMobileView: true },
    ['style="width: 300px; height: auto; pointer-events: none;"']],
  ['in a grid that is its designed one', { isMeshLayoutMechanism: true }, ['data-min-height="200"']],
  [
    'another alignment wins in the part that holds the text',
    { skin: 'wysiwyg.viewer.skins.WRichTextSkin', compProp: { overrideAlignment: 'center' } },
    ['height: auto;"><div id="trichTextContainer" class="srichTextContainer s_richTextContainer s_override-center">'],
  ],
]

test('each text stands in the page as it should', async () => {
  const markups = await page.markupsOf(rows.map(([, text]) => text))
  rows.forEach(([claim, , parts], at) => parts.forEach(part => expect(markups[at], claim).toContain(part)))
})
