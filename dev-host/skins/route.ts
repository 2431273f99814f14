// Serves the pages "/skins" and "/motion", and the scripts that draw them.
import { join } from 'node:path'
import { build } from 'vite'
import { root } from '../../scripts/prepare.mjs'
import type { Answer, Question } from '../answers'
import { pageRecords } from '../records'
import { pageShell } from '../shell'

/**
 * The page around the samples. It has the site's records, fonts and base styles, so that skins look as they do on the
 * site.
 */
export const samplePage =
  (script: string) =>
  async ({ site, origin, userAgent }: Question): Promise<Answer> => {
    const code = {
      folder: '',
      head: '',
      consent: '',
      siteCode: '',
      menus: '',
      pictures: '',
      body: `import('${script}')`,
    }
    return {
      type: 'text/html',
      body: await pageShell(site, pageRecords(site, { origin, userAgent }), code, {
        pageId: '',
        address: origin,
        tags: '',
      }),
    }
  }

/** Builds the script for each visit, so that it is always up to date. */
export const sampleScript = (entry: string) => async (): Promise<Answer> => {
  const result = await build({
    root,
    logLevel: 'warn',
    define: { 'import.meta.env.DEV': 'true', 'import.meta.env.PROD': 'false' },
    build: {
      write: false,
      minify: false,
      rollupOptions: { input: join(root, 'dev-host', entry), output: { codeSplitting: false } },
    },
  })
  const [first] = [result].flat()
  if (!first || !('output' in first)) throw new Error('The build watches files and gives no result.')
  return { type: 'text/javascript', body: first.output[0].code }
}

/** The hosting service has pictures for some skins. Here they are empty. */
export const emptyPicture = (): Answer => ({
  type: 'image/svg+xml',
  body: '<svg xmlns="http://www.w3.org/2000/svg"/>',
  isLasting: true,
})
