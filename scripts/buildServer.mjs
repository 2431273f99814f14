// Builds the viewer for the hosting server, which draws pages with it.
import { join } from 'node:path'
import { build } from 'vite'
import { root } from './prepare.mjs'

const purifier = join(root, 'dev-host/rendering/purifier.mjs')
const ownPurifier = {
  name: 'own-purifier',
  enforce: /** @type {const} */ ('pre'),
  resolveId: (id, importer) => (id === 'dompurify' && importer !== purifier ? purifier : undefined),
}

/** @param {string} folder where "server/main.js" goes, with what it loads */
export async function buildServer(folder) {
  await build({
    root,
    logLevel: 'warn',
    define: { 'import.meta.env.DEV': 'false', 'import.meta.env.PROD': 'true' },
    // All packages are bundled, so that there is only one component library.
    ssr: { noExternal: true, external: ['jsdom'] },
    plugins: [ownPurifier],
    build: {
      ssr: 'src/fesk-main/server/main.ts',
      outDir: `${folder}/server`,
      emptyOutDir: false,
      minify: false,
      rollupOptions: { output: { entryFileNames: 'main.js' } },
    },
  })
}
