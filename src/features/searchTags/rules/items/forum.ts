// Types of the forum: a category and a post.
import { adapterOf, either, eitherRaw, firstSigns } from './fields'
import { INDEX_PAGE, siteFields } from './site'
import { facts, type ItemType, link, named, property, shared, title } from './template'

/**
 * These pairs are the very ones that the site's own adapter reads, so when getAdapter lays a forum
 * type over the site's fields, site.name keeps its value. Only the list of keys shows the overlap:
 * with exposeBusinessKeys, site.name comes once from the site and once from the type.
 */
const { SITE_NAME, INDEX_SITE } = siteFields
/**
 * Both forum types spread this first, so an entry of their own with the same name would replace
 * the one from here.
 */
const commonFields = { SITE_NAME, INDEX_SITE, INDEX_PAGE }

/**
 * Each entry pairs the key that templates write in braces with the path where the item keeps the
 * value; the two often differ. An item with category.title "Glazes" and category.totalPosts 12
 * gives category.name "Glazes" and category.posts.amount "12", since plain paths are read as text
 * and a missing value becomes an empty text. The 0 in the image paths is the first place in the
 * list. The offered text must repeat the keys, not the paths: a key that is misspelt there is
 * still listed, but with userVisibility false.
 */
export const forumCategory: ItemType = {
  adapter: adapterOf({
    fields: {
      ...commonFields,
      NAME: ['category.name', 'category.title'],
      DESCRIPTION: ['category.description', 'category.description'],
      IMAGE: ['category.image', 'category.images.0.src'],
      IMAGE_WIDTH: ['category.image.width', 'category.images.0.width'],
      IMAGE_HEIGHT: ['category.image.height', 'category.images.0.height'],
      CATEGORY_PAGE_URL: ['category.url', 'category.refersTo'],
      POST_AMOUNT: ['category.posts.amount', 'category.totalPosts'],
      VIEW_AMOUNT: ['category.views.amount', 'category.totalViews'],
    },
    offered:
      'category.name category.posts.amount category.views.amount category.description category.url category.image site.name',
  }),
  template: {
    tags: [
      title('{{category.name}} | {{site.name}}'),
      named('description', '{{category.description}}'),
      ...shared({ url: 'category.url', image: ['category.image', 'category.image.width', 'category.image.height'] }),
      named('robots', 'index'),
      link('canonical', '{{category.url}}'),
    ],
  },
}

/**
 * Keys are flat names, so post.content and post.content.full stand side by side: the first 300
 * characters for the description, the whole text for the facts. The headline is cut too, so a
 * title of 200 characters gives 110. The cover is the first image, or the first video's src if
 * that is empty. The eitherRaw fields keep the type of the value, so a width of 4 stays a number,
 * and they pass over 0 as if it were missing. A post that was never edited gets its creation date
 * as its modified date. The space that ends the first half of the offered text keeps post.url and
 * post.author apart.
 */
export const forumPost: ItemType = {
  adapter: adapterOf({
    fields: {
      ...commonFields,
      TITLE: ['post.title', 'post.title'],
      HEADLINE: ['post.headline', firstSigns(110, 'post.title')],
      CATEGORY_NAME: ['post.category.name', 'post.category.label'],
      CONTENT: ['post.content', firstSigns(300, 'post.contentText')],
      CONTENT_FULL: ['post.content.full', 'post.contentText'],
      COMMENT_AMOUNT: ['post.comments.amount', 'post.totalComments'],
      LIKE_AMOUNT: ['post.likes.amount', 'post.likeCount'],
      VIEW_AMOUNT: ['post.views.amount', 'post.viewCount'],
      COVER_IMAGE: ['post.cover.image', eitherRaw('post.images.0.src', 'post.videos.0.src')],
      COVER_IMAGE_HEIGHT: ['post.cover.image.height', eitherRaw('post.images.0.height', 'post.videos.0.height')],
      COVER_IMAGE_WIDTH: ['post.cover.image.width', eitherRaw('post.images.0.width', 'post.videos.0.width')],
      VIDEO: ['post.video', eitherRaw('post.videos.0.videoUrl')],
      VIDEO_HEIGHT: ['post.video.height', eitherRaw('post.videos.0.height')],
      VIDEO_WIDTH: ['post.video.width', eitherRaw('post.videos.0.width')],
      POST_PAGE_URL: ['post.url', 'post.refersTo'],
      AUTHOR: ['post.author', 'post.owner.name'],
      AUTHOR_PROFILE_URL: ['post.author.profile.url', 'post.owner.profile.url'],
      PUBLISH_DATE: ['post.publish.date', 'post.createdDate'],
      LAST_MODIFIED_DATE: ['post.modified.date', either('post.editedDate', 'post.createdDate')],
    },
    offered:
      'post.title post.content post.comments.amount post.likes.amount post.views.amount post.category.name post.url ' +
      'post.author site.name post.publish.date post.modified.date post.cover.image',
    // This replaces the default of adapterOf, which spreads the given members last. Callers get an
    // empty record for a forum post, where a category gives undefined.
    getBiData: () => ({}),
  }),
  template: {
    tags: [
      title('{{post.title}} | {{site.name}}'),
      named('description', '{{post.content}}'),
      ...shared({
        url: 'post.url',
        image: ['post.cover.image', 'post.cover.image.width', 'post.cover.image.height'],
        type: 'article',
      }),
      property('article:author', '{{post.author}}'),
      property('article:published_time', '{{post.publish.date}}'),
      property('article:modified_time', '{{post.modified.date}}'),
      link('canonical', '{{post.url}}'),
      named('robots', 'index'),
      facts({
        '@context': 'https://schema.org/',
        '@type': 'DiscussionForumPosting',
        headline: '{{post.headline}}',
        mainEntityOfPage: { '@id': '{{post.url}}', '@type': 'ItemPage', url: '{{post.url}}' },
        articleBody: '{{post.content.full}}',
        articleSection: '{{post.category.name}}',
        author: { '@type': 'Person', name: '{{post.author}}', sameAs: '{{post.author.profile.url}}' },
        datePublished: '{{post.publish.date}}',
        dateModified: '{{post.modified.date}}',
        image: {
          '@type': 'ImageObject',
          height: '{{post.cover.image.height}}',
          width: '{{post.cover.image.width}}',
          contentUrl: '{{post.cover.image}}',
          url: '{{post.url}}',
          representativeOfPage: true,
        },
        video: '{{post.video}}',
        interactionStatistic: {
          '@type': 'InteractionCounter',
          interactionType: 'https://schema.org/ReplyAction',
          userInteractionCount: '{{post.comments.amount}}',
        },
        publisher: {
          '@type': 'Organization',
          name: '{{site.business.name}}',
          sameAs: '{{site.url}}',
          logo: { '@type': 'ImageObject', url: '{{site.business.logo}}' },
        },
      }),
    ],
  },
}
