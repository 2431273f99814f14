// Checks that nothing in an owner's texts, drawings and names runs in the pages of his visitors, whether the server or
// the browser draws them.
import { mkdirSync, mkdtempSync, rmSync, writeFileSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { expect, onTestFinished, test } from 'vitest'
import { button, siteOf, text } from '../dev-host'
import { drawing, photo } from '../dev-host/site/parts'
import { openPage, serve } from './browser'

const picture = (name: string): string => `<img src="data:," onerror="run('${name}')">`
/** Ends whatever it may stand in. */
const escape = (name: string): string => `"'></style></script></title></textarea></noscript>-->${picture(name)}`

const texts = [
  // Of these nothing may stay, so the text is empty.
  `<script>run('script')</script>`,
  `<svg onload="run('svg')"></svg>`,
  `<iframe srcdoc="<script>parent.run('frame')</script>"></iframe>`,
  // Browsers read these otherwise than simple parsers.
  `<!doctype html><p>Still here</p><!--><img src="data:," onerror="run('comment')">-->`,
  `<p title="</p>${picture('attribute').replaceAll('"', '&quot;')}">Still here</p>`,
  `<a href="java&amp;#115;cript:run('address')" HREF="javascript:run('name')">Still here</a>`,
  `<noscript><p title="</noscript>${picture('noscript').replaceAll('"', "'")}"></noscript>`,
]

const shape = `<?xml version="1.0"?><!DOCTYPE svg PUBLIC "-//W3C//DTD SVG 1.1//EN" "svg11.dtd">
<svg viewBox="0 0 9 9" onload="run('drawing')"><title>&lt;/title&gt;&lt;img src="data:," onerror="run('title')"&gt;</title>
<foreignObject>${picture('foreign')}</foreignObject><path d="M0 0h9v9z" data-color="1" fill="#fff"/></svg>`

test('nothing that an owner writes runs but his embedded codes', async () => {
  const folder = mkdtempSync(join(tmpdir(), 'site-'))
  onTestFinished(() => rmSync(folder, { recursive: true }))
  mkdirSync(join(folder, 'media', 'shapes'), { recursive: true })
  writeFileSync(join(folder, 'media', 'shapes', 'shape.svg'), shape)
  const box = (at: number) => [0, at * 60, 300, 50] as const
  const site = siteOf(
    [
      ...texts.map((markup, at) => text(markup, box(at))),
      { ...drawing('shape.svg', escape('drawing text'), ['clay'], box(8), box(8)), id: `drawing${escape('id')}` },
      button(escape('label'), undefined, box(9)),
      { ...photo('none', escape('picture text'), box(10)), id: 'constructor' },
    ],
    { title: escape('site name') },
  )
  const codes = (['head', 'bodyStart', 'bodyEnd'] as const).map(position => ({
    id: position,
    position,
    embedType: 'custom' as const,
    loadOnce: true,
    content: { html: `<script>run('${position}')</script>` },
  }))
  const host = await serve({
    site: { ...site, folder, records: { publicModel: { htmlEmbeds: codes } } },
    rendersPages: true,
  })
  for (const query of ['', '?clientSideRender=true']) {
    const page = await openPage()
    await page.route('**/media/*/v1/**', route => route.fulfill({ contentType: 'image/svg+xml', body: '<svg/>' }))
    const ran: string[] = []
    await page.exposeFunction('run', (name: string) => void ran.push(name))
    await page.goto(`${host.address}/${query}`)
    expect(await page.evaluate('isStreaming')).toBe(query === '')
    await page.waitForFunction('window.APP_LOADED')
    await page.locator('#SITE_CONTAINER svg path').waitFor()
    expect(await page.getByText('Still here').count()).toBe(3)
    expect(await page.locator('[id="constructor"]').count()).toBe(1)
    expect(ran).toEqual(['head', 'bodyStart', 'bodyEnd'])
  }
})
