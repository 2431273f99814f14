// A small blog for tests. Its parts stand on the page "home". Each request waits until the test answers it, or is
// answered from collections.

import { type Collections, listService, relatedTo } from '../../../../dev-host/lists/listService'
import { blogAppPartNames, blogPageIds } from '../../../helpers/blogParts'
import type { Read } from '../../../model-runtime'
import type { DataItem } from '../../../page/records'
import { APP_PART } from '../../../view-model/structure/componentTypes'
import { testSite } from '../../../view-model/testSite'
import { componentProps } from './props'

export interface Asked {
  url: string
  body: any
  /** What was asked for at once. */
  operations: { name: string; params: any }[]
  answer(reply: unknown): void
  fail(): void
}
export type PartName = keyof typeof blogAppPartNames
type Parts = Partial<Record<PartName, Partial<DataItem>>>

const application = { type: 'quvapps', applicationId: 10, packageName: 'blog', datastoreId: 'store' }
export const isAt = (pageAdditionalData?: string, pageId = 'home') => ({ primaryPage: { pageId, pageAdditionalData } })

export type Answers = (url: string, body: any) => unknown
/** Answers as the data service, on the first day of 2020. */
export function answersFrom(collections: Collections): Answers {
  const ask = listService(collections, () => '2020-01-01T00:00:00.000Z')
  return (url, body) => {
    const { pathname, searchParams } = new URL(url)
    return pathname.endsWith('/related')
      ? relatedTo(searchParams.get('permalink') ?? undefined, collections['Posts'])
      : ask(pathname.replace('/apps/lists/1/', ''), body)
  }
}

/** `parts` has further fields for the data of each part, by its name. */
export function testBlog(parts: Parts, more: Record<string, unknown> = {}, answers?: Answers) {
  const asked: Asked[] = []
  const fetch = (
    url: string,
    options: RequestInit | undefined,
    _: string,
    answer: Asked['answer'],
    fail: () => void,
  ) => {
    if (url.endsWith('descriptor.json')) return answer({})
    const body = options?.body && JSON.parse(String(options.body))
    asked.push({ url, body, operations: body?.operations ?? [], answer, fail })
    if (answers) answer(answers(url, body))
  }
  const names = Object.keys(parts) as PartName[]
  const page = (name: keyof typeof blogPageIds) => ({
    type: 'AppPage',
    appPageType: 'AppPage',
    appPageId: blogPageIds[name],
  })
  const isPost = Boolean(parts.SINGLE_POST)
  const pages = {
    home: page(isPost ? 'singlePost' : 'posts'),
    other: page(isPost ? 'posts' : 'singlePost'),
    menu: { type: 'Page', pageUriSEO: 'menu' },
    masterPage: { type: 'Document' },
  }
  const items = names.map(name => {
    const item = { type: 'AppPart', appInnerID: '10', appPartName: blogAppPartNames[name], viewName: 'Standard' }
    return [name, { ...item, ...parts[name] }] as const
  })
  const nodes = names.map(name => [name, { componentType: APP_PART, parent: 'home', dataQuery: `#${name}` }] as const)
  const site = testSite({
    nodes: Object.fromEntries(nodes),
    data: { document_data: { ...Object.fromEntries(items), ...pages } },
    types: [APP_PART],
    library: { fetch },
    navigationInfos: isAt(),
    rendererModel: { siteInfo: {}, runningExperiments: {}, clientSpecMap: { 10: application } },
    viewerModel: { externalBaseUrl: 'https://bakery.example/' },
    dorvoBase: 'https://static.example/',
    QuvappsCoreAspect: { quvappsCore: {} },
    AppPartAspect: { quvappsClassics: {} },
    ...more,
  })
  const prop = (key: keyof typeof componentProps, name: PartName): any => {
    const source = componentProps[key]
    return typeof source === 'function' ? source(name, site.$read as Read) : site.$read(source as never, name)
  }
  return {
    site,
    asked,
    prop,
    /** What a part shows, or that it is loading or has failed. */
    show: (name: PartName) => prop('quvapssClassicsDorvoTypes.partData', name) ?? prop('DataApps.partState', name),
  }
}
/** The answer of the data service to several operations. */
export const results = (...payloads: unknown[]) => ({ payload: { results: payloads.map(payload => ({ payload })) } })
