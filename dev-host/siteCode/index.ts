// The site owner's scripts: plain files in the folder "code" of a site, named after their pages. The one of the master
// page runs on all pages. A saved change shows after a reload.
import { existsSync, readdirSync } from 'node:fs'
import { readFile } from 'node:fs/promises'
import { basename, join } from 'node:path'
import type { ApplicationEntry, ClientSpecMap, RendererModel } from '../../src/page/records'
import { type Answer, type Question, Refusal } from '../answers'
import type { Site } from '../siteFolder'

const codeAppId = '3f0a9c57-81d2-4e6b-b4f8-62c7d5e01a93'
const instanceId = 'd1b84f60-7ce3-4a25-9f17-05a8e3c6b92d'

/** The application that stands for the owner's code. */
const application = {
  type: 'siteextension',
  applicationId: 20,
  appDefinitionId: 'quv-code',
  instance: `signed-for-code.${Buffer.from(JSON.stringify({ uid: null, permissions: '' })).toString('base64url')}`,
  instanceId,
  widgets: {},
  appFields: { platform: {} },
  permissions: { revoked: false },
} as unknown as ApplicationEntry

const codeFolder = ({ folder }: Site): string => join(folder, 'code')
/** The ids of the pages that have a script. */
function scriptedPages(site: Site): string[] {
  const folder = codeFolder(site)
  const files = existsSync(folder) ? readdirSync(folder).filter(file => file.endsWith('.js')) : []
  return files.map(file => basename(file, '.js')).filter(id => Object.hasOwn(site.pages, id))
}

export const codeApplications = (site: Site): ClientSpecMap =>
  scriptedPages(site).length ? { [application.applicationId]: application } : {}
/** What the server writes about the scripts. Sites without any have nothing of it. */
export function codeRecords(site: Site): Partial<RendererModel> {
  const pages = scriptedPages(site)
  return pages.length
    ? {
        quvCodeModel: { appData: { codeAppId } },
        pagesPlatformApplications: Object.fromEntries(pages.map(id => [id, [application.appDefinitionId]])),
      }
    : {}
}

const script = (body: string | Buffer): Answer => ({ type: 'text/javascript', body })

/** What the service's own worker needs besides. Ours has it all. */
export const workersOwnProgram = (): Answer => script('// The worker of the development host has all that it needs.\n')

/** The owner's script of a page. */
export async function pageScript({ site }: Question, file: string): Promise<Answer> {
  const code = await readFile(join(codeFolder(site), file)).catch(() => undefined)
  if (!code) throw new Refusal(404, `There is no script ${file}.`)
  return script(code)
}
