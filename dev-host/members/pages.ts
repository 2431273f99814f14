// The application whose pages show members to each other. Its router says which page an address below "/members" shows.
import { own } from '../../src/helpers/records'
import type { ApplicationEntry } from '../../src/page/records'
import { type Answer, json, type Question } from '../answers'

/** The application, as the site's table lists it. */
export const memberPagesApp: ApplicationEntry = {
  type: 'public',
  applicationId: 11,
  appDefinitionId: '9d1e6b3a-f25c-4a07-b8e4-3c6d0f92a1b7',
  instance: 'signed-for-member-pages',
  instanceId: 'member-pages-1',
  appFields: { platform: { routerServiceUrl: '/_api/member-pages' } as object },
  widgets: {},
}

/** Where the router sends visitors, and what it refuses. */
const moved: Record<string, object> = {
  '/': { redirectUrl: '/seconds', status: 302 },
  '/anna': { redirectUrl: '/members/ana', status: 301, message: 'She writes her name with one n.' },
  '/guests': { status: 403, message: 'Only members know who was here.' },
  '/guild': { redirectUrl: 'https://potters.example/members', status: 302 },
}

interface Asked {
  /** The pages that the site gives to this router. */
  pageRoles: Record<string, { id: string; title?: string }>
  routerSuffix: string
  fullUrl: string
}

export function memberPage({ body }: Question): Answer {
  const { fullUrl, pageRoles, routerSuffix } = JSON.parse(body) as Asked
  const target = own(moved, routerSuffix)
  if (target) return json({ result: target })
  const page = own(pageRoles, routerSuffix.slice(1))
  if (!page) return json({ result: { status: 404 } })
  const isPortuguese = new URL(fullUrl).searchParams.get('lang') === 'pt'
  const head = {
    title: `${page.title}, ${isPortuguese ? 'amiga da olaria' : 'friend of the pottery'}`,
    description: isPortuguese ? `O que ${page.title} tem na prateleira.` : `What ${page.title} has on the shelf.`,
    metaTags: { 'og:type': 'profile' },
  }
  return json({ result: { page: page.id, head, status: 200 } })
}
