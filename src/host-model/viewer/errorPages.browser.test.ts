// Checks that the messages of the error pages can be seen where only a style sheet places things.
import { expect, test } from 'vitest'
import { siteOf } from '../../../dev-host'
import { openLive, phone, serve, takeConsole } from '../../../tests/browser'

test.each([
  ['a desktop', {}],
  ['a phone', phone],
])('on a responsive site, the footer stands below the message that a page isn’t there, on %s', async (_, device) => {
  const site = siteOf([])
  // What the service's style sheet does. It knows the site's footer, but no error page.
  const html = '<style>#SITE_FOOTER { position: relative !important; height: 600px }</style>'
  site.records = {
    rendererModel: { siteMetaData: { isResponsive: true } },
    publicModel: {
      htmlEmbeds: [{ id: 'sheet', position: 'head', embedType: 'custom', loadOnce: true, content: { html } }],
    },
  }
  const host = await serve({ site })
  const page = await openLive(`${host.address}/nowhere`, device)
  const message = (await page.locator('#__404__dp-text').boundingBox())!
  const footer = (await page.locator('#SITE_FOOTER').boundingBox())!
  expect(message.height).toBeGreaterThan(200)
  expect(footer.y).toBeGreaterThanOrEqual(message.y + message.height)
  takeConsole()
})
