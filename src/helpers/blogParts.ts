// The ids of an older blog's parts and pages. They belong to the hosting service's applications.
import type { DataItem } from '../page/records'
import { settings } from './settings'

/** The parts. Each node of a blog names one of them in its data item. */
export const blogAppPartNames = {
  /** The posts that the page's address asks for, page by page. */
  FEED: 'c7d41e98-3b2a-4f5c-9e06-8a1f2d7b4c35',
  SINGLE_POST: '8b5f3d1a-6c2e-49a7-ae1d-c47b09e3f256',
  /** Posts that the owner chose by category or tag, page by page. */
  CUSTOM_FEED: '2f9c6a5e-71d3-4b08-95ce-0d8a3e6f1b74',
  POSTS_GALLERY: 'd04b7e83-5f1a-4c96-b2d7-9e3c58a0f612',
  TICKER: '93ae10c7-2b6d-4e5f-8a04-f1c7d92b3e68',
  FEATURED_POSTS: '6b18d5f2-c94e-4073-a1f6-3d7e0b85c92a',
  POSTS_LIST: 'e75c2a09-8d3f-41b6-9c07-b4f8e61d530a',
  /** The months in which there are posts. */
  ARCHIVE: '56de6ze4-95va-4391-9337-6702v8e77011',
  TAG_CLOUD: '1d7f93b6-0ea4-4c82-b5d9-68c2f0a7e3b1',
  RELATED_POSTS: 'a839e5c0-46f2-4d1b-87ce-52d0b9f1e764',
  CATEGORIES: 'categories',
} as const

/** The name of a part in reports. */
export const blogPartName = (item: DataItem | null | undefined): string | undefined =>
  Object.entries(blogAppPartNames).find(([, id]) => id === item?.['appPartName'])?.[0]

const [singlePost, posts] = settings.mappedAppPageIds
/** The pages. They are named in the data items of pages that belong to a blog. */
export const blogPageIds = { singlePost, posts }
