// A picture or video of a gallery, opened at its own address.
import { adapterOf, textAt } from './fields'
import { INDEX_PAGE, PAGE_NAME, siteFields } from './site'
import { type ItemType, link, named, shared, title } from './template'

const { SITE_NAME, INDEX_SITE } = siteFields

/**
 * The item has two addresses: the canonical link takes page.url, from page_url, while the shared
 * tags take page.fullScreenUrl, from fullscreen_url. The item.type field lets through only the
 * exact words "image" and "video"; another word, a different case or no type at all gives
 * "website", so the field is never empty. Sizes are read as text, so a width of 640 becomes "640".
 * Without a page name, the title is just that of the item, as "Bay" in the tests.
 */
export const galleryItem: ItemType = {
  adapter: adapterOf({
    fields: {
      SITE_NAME,
      PAGE_NAME,
      INDEX_SITE,
      INDEX_PAGE,
      GALLERY_TYPE: [
        'item.type',
        item => ['image', 'video'].find(type => type === textAt(item, 'item.type')) ?? 'website',
      ],
      TITLE: ['item.title', 'item.title'],
      DESCRIPTION: ['item.description', 'item.description'],
      PAGE_URL: ['page.url', 'item.page_url'],
      FULLSCREEN_URL: ['page.fullScreenUrl', 'item.fullscreen_url'],
      IMAGE_URL: ['item.image.url', 'item.image.url'],
      IMAGE_WIDTH: ['item.image.width', 'item.image.width'],
      IMAGE_HEIGHT: ['item.image.height', 'item.image.height'],
      VIDEO_URL: ['item.videoUrl', 'item.video_url'],
      THUMBNAIL_URL: ['item.thumbnail.url', 'item.thumbnail.url'],
      THUMBNAIL_WIDTH: ['item.thumbnail.width', 'item.thumbnail.width'],
      THUMBNAIL_HEIGHT: ['item.thumbnail.height', 'item.thumbnail.height'],
    },
    offered: 'item.title item.description item.image.url page.name item.type page.url page.fullScreenUrl site.name',
  }),
  template: {
    tags: [
      title('{{item.title}} | {{page.name}}'),
      named('description', '{{item.description}}'),
      ...shared({ url: 'page.fullScreenUrl', image: ['item.image.url', 'item.image.width', 'item.image.height'] }),
      link('canonical', '{{page.url}}'),
      named('robots', 'index'),
    ],
  },
}
