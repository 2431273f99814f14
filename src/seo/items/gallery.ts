// A picture or video of a gallery, opened at its own address.
import { adapterOf, raw, textAt } from './fields'
import { link, named, property, sharedTexts, title, type ItemType } from './template'

/**
 * Pairs the facts of one gallery entry with the tags written from them. In each field, the first
 * path is the one that the placeholders below use, and the second says where the value comes from:
 * `page.fullScreenUrl` is filled from `item.fullscreen_url`. A path renamed in one place must
 * therefore be renamed in the tags and in `offered`, too. Only `image` and `video` pass as
 * `item.type`; an `album` would become `website`. The tag `og:type` is `website` even for a video.
 * Shared links carry the full-screen address, while the canonical link names `page.url`.
 */
export const galleryItem: ItemType = {
  adapter: adapterOf({
    fields: {
      SITE_NAME: ['site.name', 'context.siteName'],
      PAGE_NAME: ['page.name', 'context.pageName'],
      INDEX_SITE: ['site.index', raw('context.indexSite')],
      INDEX_PAGE: ['page.index', raw('context.indexPage')],
      GALLERY_TYPE: ['item.type', item => ['image', 'video'].find(type => type === textAt(item, 'item.type')) ?? 'website'],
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
      ...sharedTexts,
      property('og:url', '{{page.fullScreenUrl}}'),
      property('og:site_name', '{{site.name}}'),
      property('og:type', 'website'),
      property('og:image', '{{item.image.url}}'),
      property('og:image:width', '{{item.image.width}}'),
      property('og:image:height', '{{item.image.height}}'),
      link('canonical', '{{page.url}}'),
      named('robots', 'index'),
    ],
  },
}
