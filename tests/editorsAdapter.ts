// What the editor hands to the viewer: its adapter, which has the pages in their flat form.
import type { Page } from 'playwright-core'

const adapter = `define([], () => ({
  async initDocumentServicesDocument() {
    const { pages, masterPageJsonFileName, topology: [{ baseUrl, parts }] } = rendererModel.pageList
    return {
      async fetchPage(id) {
        const flat = ({ children, components = children, mobileComponents, ...own }, parent, found = {}) => {
          found[own.id] = { ...own, parent, components: components && components.map(({ id }) => id), metaData: { pageId: id } }
          for (const part of components || []) flat(part, own.id, found)
          return found
        }
        const file = id === 'masterPage' ? masterPageJsonFileName : pages.find(page => page.pageId === id).pageJsonFileName
        const document = await (await fetch(baseUrl + parts.replace('{filename}', file))).json()
        return { ...document, structure: flat({ id, ...document.structure }) }
      },
    }
  },
  async createDocumentServices(services) {
    window.services = Object.keys(services)
  },
}))`

/** Shows a page of a site at an address of the editor, as the editor does. */
export async function showInEditor(page: Page, shown: string, address: string): Promise<void> {
  await page.route('**/fesk-ds-adapter.min.js', route =>
    route.fulfill({ body: adapter, contentType: 'text/javascript' }),
  )
  await page.route(address, async route => {
    const response = await route.fetch({ url: shown })
    const body = (await response.text())
      .replace('publicModel=', `dmBase='${new URL(shown).origin}/adapters',unused=`)
      .replace('"previewMode":false', '"previewMode":true')
    return route.fulfill({ response, body })
  })
  await page.goto(address)
  await page.waitForFunction('window.APP_LOADED')
}
