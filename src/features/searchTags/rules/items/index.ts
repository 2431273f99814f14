// The types of pages: an ordinary page, or one item of an application. Each type has fields and a template for its
// tags.
import { own } from '../../../../helpers/records'
import type { SeoFieldValues } from '../placeholders'
import type { SeoTagPayload } from '../tags'
import { blogCategory, blogPost } from './blog'
import { eventPage } from './events'
import { adapterOf, type ItemRecord, type SeoItemAdapter } from './fields'
import { forumCategory, forumPost } from './forum'
import { galleryItem } from './gallery'
import { groupAbout, groupFeed, groupMedia, groupMembers, groupPost } from './groups'
import { offeredSiteKeys, olderStaticPage, siteFields, staticPage } from './site'
import { storeProduct } from './store'
import type { ItemType } from './template'

export type { ItemRecord, SeoItemAdapter } from './fields'

const itemTypes = {
  STATIC_PAGE: olderStaticPage,
  STATIC_PAGE_V2: staticPage,
  STORES_PRODUCT: storeProduct,
  FORUM_POST: forumPost,
  FORUM_CATEGORY: forumCategory,
  PRO_GALLERY_ITEM: galleryItem,
  BLOG_POST: blogPost,
  BLOG_CATEGORY: blogCategory,
  GROUPS_FEED: groupFeed,
  GROUPS_POST: groupPost,
  GROUPS_MEDIA: groupMedia,
  GROUPS_ABOUT: groupAbout,
  GROUPS_MEMBERS: groupMembers,
  EVENTS_PAGE: eventPage,
} satisfies Record<string, ItemType>

type TypeName = 'DEFAULT' | keyof typeof itemTypes
const typeNames = ['DEFAULT', ...Object.keys(itemTypes)] as TypeName[]
export const ITEM_TYPES = Object.fromEntries(typeNames.map(name => [name, name])) as { readonly [N in TypeName]: N }
/** The type of an ordinary page. */
export const ORDINARY = ITEM_TYPES.STATIC_PAGE_V2

const typeNamed = (name: string | undefined): ItemType | undefined => own<ItemType>(itemTypes, name)

const defaultAdapter: SeoItemAdapter = {
  ...adapterOf({ fields: {} }),
  getData: item => item,
  getLegacySeoBlob: () => ({ tags: [] }),
  getBiData: () => ({ id: null, name: null }),
}

const site = adapterOf({ fields: siteFields, offered: offeredSiteKeys })
/** The fields of the type and those that every page has. If both have a field, the type's counts. */
export function getAdapter(itemType: string | undefined): SeoItemAdapter {
  const adapter = typeNamed(itemType)?.adapter
  if (!adapter) return defaultAdapter
  return {
    ...adapter,
    IDs: { ...site.IDs, ...adapter.IDs },
    getData: (item, mediaUrl) => ({ ...site.getData(item, mediaUrl), ...adapter.getData(item, mediaUrl) }),
    getKeys: options => [...(options?.exposeBusinessKeys ? site.getKeys() : []), ...adapter.getKeys()],
  }
}

/**
 * The values of an item's fields. An unknown type gets the fields of an ordinary page, so that its title isn't empty.
 */
export function fieldsOfItem(itemType: string | undefined, item: ItemRecord, mediaUrl: string): SeoFieldValues {
  const values = getAdapter(itemType).getData(item, mediaUrl)
  return typeNamed(itemType) ? values : { ...getAdapter(ORDINARY).getData(item, mediaUrl), ...values }
}

const noTags: SeoTagPayload = {}
/** The default template of a type. The record is shared, so it must not be changed. */
export const getPatternBlob = (itemType: string | undefined): SeoTagPayload => typeNamed(itemType)?.template ?? noTags

/** The item that a page shows. */
export interface SeoItemPayload {
  itemType: string
  itemData: ItemRecord
  /** The tags that the application gives the item. */
  seoData: SeoTagPayload
  /** Whether the item's tags replace those of the page. */
  asNewPage?: boolean
}
export const getDefaultItemPayload = (): SeoItemPayload => ({
  itemType: ORDINARY,
  itemData: {},
  seoData: {},
  asNewPage: false,
})
