// A part of a blog as an installed application draws it: posts that are videos. Their pictures come as on a page, and
// one video has none.
import { createElement, type VNode } from 'preact'
import { useEffect, useReducer, useState } from 'preact/hooks'
import { componentProps } from '../../src/features/dataApps/props'
import { testSite } from '../../src/view-model/testSite'
import type { Draw } from './components'

const PART = 'quvapps.integration.components.AppPart'

const fills = { width: '100%', aspectRatio: '16 / 9', objectFit: 'cover' }
const titles: Record<string, string> = { 1: 'The fire', 2: 'At the wheel', 3: 'The film that broke' }
const posts = Object.keys(titles).map(
  videoId => [videoId, { _type: 'VideoPost', video: { videoId, videoType: 'VIMEO' } }] as const,
)
type Post = (typeof posts)[number][1] & { video: { imageSrc?: string } }

const openSite = () =>
  testSite({
    nodes: { feed: { componentType: PART, parent: 'home', dataQuery: '#feed' } },
    data: { document_data: { feed: { type: 'AppPart', appInnerID: 9 } } },
    types: [PART],
    serviceTopology: window.serviceTopology,
    rendererModel: { siteInfo: {}, clientSpecMap: { 9: { type: 'quvapps', applicationId: 9, packageName: 'blog' } } },
    AppPartAspect: { metadata: { items: { posts: 'loaded' } } },
    QuvappsCoreAspect: {
      quvappsCore: {},
      quvapps: { blog: { items: { Posts: Object.fromEntries(posts) }, feed: posts.map(([id]) => ['Posts', id]) } },
    },
    library: {
      fetch: (from: string, _options: unknown, _type: string, arrived: (answer: unknown) => void, failed: () => void) =>
        void fetch(from)
          .then(answer => (answer.ok ? answer.json() : Promise.reject(answer)))
          .then(arrived, failed),
    },
  })

function Blog({ id, styleId }: { id: string; styleId: string }): VNode {
  const [site] = useState(openSite)
  const [, draw] = useReducer((count: number) => count + 1, 0)
  useEffect(() => {
    const listener = (): void => draw(undefined)
    site.$addListener(listener)
    return () => site.$removeListener(listener)
  }, [])
  const shown = site.$read(componentProps['quvapssClassicsDorvoTypes.partData'], 'feed') as Post[]
  const figures = shown.map(({ video: { videoId, imageSrc } }) =>
    createElement(
      'figure',
      { key: videoId, style: { flex: 1, margin: 0 } },
      createElement('img', { src: imageSrc, alt: '', style: fills }),
      createElement('figcaption', {}, titles[videoId]),
    ),
  )
  const list = createElement('div', { class: `${styleId}inlineContent`, style: { display: 'flex', gap: 12 } }, figures)
  return createElement('div', { id, class: styleId, 'data-state': 'content' }, list) as VNode
}
export const blog: Draw = props => createElement(Blog, props) as VNode
