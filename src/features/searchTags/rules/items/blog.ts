// Types of the blog: a category and a post.
import { adapterOf, either, firstSigns, legacyTags, raw, textAt } from './fields'
import { facts, type ItemType, link, named, property, shared, title } from './template'

/**
 * Describes two kinds of blog pages as data: an adapter that says where values come from, and a
 * template that says which tags they fill. Each entry in the fields pairs a template name with its
 * source, which is a path in the item or a function of the item. The template refers to the first
 * part in double braces, so a renamed field must be changed in both places. For example,
 * category.title reaches the title tag as blog-category.name. Categories have a fixed robots
 * value, whereas a post computes its own.
 */
export const blogCategory: ItemType = {
  adapter: adapterOf({
    fields: {
      NAME: ['blog-category.name', 'category.title'],
      DESCRIPTION: ['blog-category.description', 'category.description'],
      IMAGE: ['blog-category.image', 'category.image.url'],
      IMAGE_HEIGHT: ['blog-category.image.height', 'category.image.height'],
      IMAGE_WIDTH: ['blog-category.image.width', 'category.image.width'],
      PAGE_URL: ['blog-category.url', 'category.canonicalUrl'],
      PREV_PAGE_URL: ['blog-category.prevUrl', 'category.prevUrl'],
      NEXT_PAGE_URL: ['blog-category.nextUrl', 'category.nextUrl'],
    },
  }),
  template: {
    tags: [
      title('{{blog-category.name}}'),
      named('description', '{{blog-category.description}}'),
      ...shared({
        url: 'blog-category.url',
        image: ['blog-category.image', 'blog-category.image.width', 'blog-category.image.height'],
      }),
      named('robots', 'index'),
      link('canonical', '{{blog-category.url}}'),
      link('prevUrl', '{{blog-category.prevUrl}}'),
      link('nextUrl', '{{blog-category.nextUrl}}'),
    ],
  },
}

/**
 * Some values of a post are computed rather than copied. If post.noIndex is set, blog-post.index
 * is "noindex" and goes into the robots tag, otherwise it is an empty string. The two disable
 * fields are negated settings: with isSchemaEnabled missing or false, blog-post.disable-schema is
 * true, so a post without postsSettings counts as having both features off. They are the last
 * argument of the tags that they govern, the structured data and the amphtml link. The names
 * site.name and site.business.logo have no entry in these fields, so they must come from the
 * values about the site.
 */
export const blogPost: ItemType = {
  adapter: adapterOf({
    fields: {
      INDEX_POST: ['blog-post.index', item => (raw('post.noIndex')(item) ? 'noindex' : '')],
      TITLE: ['blog-post.title', 'post.title'],
      HEADLINE: ['blog-post.headline', firstSigns(110, 'post.title')],
      DESCRIPTION: ['blog-post.description', 'post.description'],
      POST_PAGE_URL: ['blog-post.url', either('post.postPageUrl', 'post.canonicalUrl')],
      COVER_IMAGE: ['blog-post.cover.image', 'post.image.url'],
      COVER_IMAGE_HEIGHT: ['blog-post.cover.image.height', 'post.image.height'],
      COVER_IMAGE_WIDTH: ['blog-post.cover.image.width', 'post.image.width'],
      AUTHOR: ['blog-post.author', 'post.owner.name'],
      AUTHOR_IMAGE_URL: ['blog-post.author.image.url', 'post.owner.image.url'],
      AUTHOR_IMAGE_HEIGHT: ['blog-post.author.image.height', 'post.owner.image.height'],
      AUTHOR_IMAGE_WIDTH: ['blog-post.author.image.width', 'post.owner.image.width'],
      PUBLISHER_ID: ['blog-post.publisher.id', 'post.publisher.id'],
      PUBLISHER_NAME: ['blog-post.publisher.name', 'post.publisher.name'],
      PUBLISH_DATE: ['blog-post.publish.date', 'post.firstPublishedDate'],
      LAST_MODIFIED_DATE: ['blog-post.modified.date', 'post.lastPublishedDate'],
      AMP_URL: ['blog-post.amp.url', 'post.amphtml'],
      DISABLE_SCHEMA: ['blog-post.disable-schema', item => !raw('postsSettings.isSchemaEnabled')(item)],
      DISABLE_AMP: ['blog-post.disable-amp', item => !raw('postsSettings.isAmpEnabled')(item)],
      CATEGORIES: ['blog-post.categories', 'post.categories'],
    },
    getLegacySeoBlob: legacyTags,
    // The result is an empty object for every post, whatever the item holds.
    getBiData: () => ({}),
    // The slug is read straight from the item. The fields above have no entry for it, so a
    // template that needs it would need a new field first.
    getSlug: item => textAt(item, 'post.slug'),
  }),
  template: {
    tags: [
      title('{{blog-post.title}}'),
      named('description', '{{blog-post.description}}'),
      ...shared({
        url: 'blog-post.url',
        image: ['blog-post.cover.image', 'blog-post.cover.image.width', 'blog-post.cover.image.height'],
        type: 'article',
      }),
      property('article:author', '{{blog-post.author}}'),
      property('article:published_time', '{{blog-post.publish.date}}'),
      property('article:modified_time', '{{blog-post.modified.date}}'),
      link('amphtml', '{{blog-post.amp.url}}', '{{blog-post.disable-amp}}'),
      link('canonical', '{{blog-post.url}}'),
      named('robots', '{{blog-post.index}}'),
      facts(
        {
          '@context': 'https://schema.org',
          '@type': 'BlogPosting',
          author: {
            '@type': 'Person',
            name: '{{blog-post.author}}',
            image: {
              '@type': 'ImageObject',
              height: '{{blog-post.author.image.height}}',
              width: '{{blog-post.author.image.width}}',
              url: '{{blog-post.author.image.url}}',
            },
          },
          articleSection: '{{blog-post.categories}}',
          dateModified: '{{blog-post.modified.date}}',
          datePublished: '{{blog-post.publish.date}}',
          headline: '{{blog-post.headline}}',
          mainEntityOfPage: { '@id': '{{blog-post.url}}', '@type': 'ItemPage', url: '{{blog-post.url}}' },
          description: '{{blog-post.description}}',
          url: '{{blog-post.url}}',
          image: {
            '@type': 'ImageObject',
            height: '{{blog-post.cover.image.height}}',
            width: '{{blog-post.cover.image.width}}',
            url: '{{blog-post.cover.image}}',
          },
          publisher: {
            '@type': 'Organization',
            name: '{{site.name}}',
            logo: { '@type': 'ImageObject', url: '{{site.business.logo}}' },
          },
        },
        '{{blog-post.disable-schema}}',
      ),
    ],
  },
}
