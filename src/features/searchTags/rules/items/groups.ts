// Types of groups: a post, and the four tabs of a group.
import { adapterOf, either, firstSigns } from './fields'
import { INDEX_PAGE } from './site'
import { facts, type ItemType, link, named, property, shared, title } from './template'

/** For fields that templates can use, but that applications never fill. */
const unknown = (): string => ''

/**
 * The title and the description are cut from the same body, to 60 and 200 characters: a body of 99
 * gives a title part of 60 and a description of all 99. The picture is the first attachment, or
 * the group's logo if there is none. Fields with the unknown origin still appear in the values, as
 * an empty text; with no origin at all, valuesOf would leave their keys out. Nothing is offered
 * here, so getKeys lists each of these keys with userVisibility false.
 */
export const groupPost: ItemType = {
  adapter: adapterOf({
    fields: {
      INDEX_PAGE,
      POST_CONTENT: ['post.description', 'post.entity.body'],
      POST_CONTENT_60: ['group.post.content.60', firstSigns(60, 'post.entity.body')],
      POST_CONTENT_200: ['group.post.content.200', firstSigns(200, 'post.entity.body')],
      GROUP_NAME: ['group.name', 'group.details.title'],
      POST_URL: ['group.post.url', unknown],
      POST_AUTHOR: ['groups.post.author', 'author.name.nick'],
      POST_PUBLISH_DATE: ['groups.post.publish.date', 'post.createdAt'],
      POST_MODIFIED_DATE: ['groups.post.modified.date', unknown],
      DISABLE_SCHEMA: ['groups.post.disable-schema', unknown],
      POST_OWNER_IMAGE_HEIGHT: ['post.owner.image.height', unknown],
      POST_OWNER_IMAGE_WIDTH: ['post.owner.image.width', unknown],
      POST_OWNER_IMAGE_URL: ['post.owner.image.url', 'author.imageUrl'],
      COMMENTS_COUNT: ['post.comments.count', 'post.comments.total'],
      LIKE_COUNT: ['post.interaction.like.count', 'interactionStatistic'],
      POST_IMAGE_HEIGHT: ['post.coverImage.height', unknown],
      POST_IMAGE_WIDTH: ['post.coverImage.width', unknown],
      POST_IMAGE_URL: ['post.coverImage.url', either('attachments.0.uri', 'group.details.logoUrl')],
      POST_PUBLISHER_ID: ['publisher.id', unknown],
      POST_PUBLISHER_LOGO_URL: ['publisher.logo.url', 'group.details.logoUrl'],
    },
  }),
  template: {
    tags: [
      title('{{group.post.content.60}} | {{group.name}}'),
      named('description', '{{group.post.content.200}}'),
      named('robots', 'index'),
      ...shared({
        url: 'group.post.url',
        image: ['post.coverImage.url', 'post.coverImage.width', 'post.coverImage.height'],
      }),
      link('canonical', '{{group.post.url}}'),
      property('article:author', '{{groups.post.author}}'),
      property('article:published_time', '{{groups.post.publish.date}}'),
      property('article:modified_time', '{{groups.post.modified.date}}'),
      facts(
        {
          '@context': 'https://schema.org',
          '@type': 'DiscussionForumPosting',
          author: {
            '@type': 'Person',
            name: '{{groups.post.author}}',
            image: {
              '@type': 'ImageObject',
              height: '{{post.owner.image.height}}',
              width: '{{post.owner.image.width}}',
              url: '{{post.owner.image.url}}',
            },
          },
          articleSection: '{{group.name}}',
          dateModified: '{{groups.post.modified.date}}',
          datePublished: '{{groups.post.publish.date}}',
          headline: '{{post.title}}',
          mainEntityOfPage: { '@id': '{{post.url}}', '@type': 'ItemPage' },
          description: '{{post.description}}',
          url: '{{post.url}}',
          commentCount: '{{post.comments.count}}',
          interactionStatistic: {
            interactionType: 'http://schema.org/LikeAction',
            userInteractionCount: '{{post.interaction.like.count}}',
          },
          image: {
            '@type': 'ImageObject',
            height: '{{post.coverImage.height}}',
            width: '{{post.coverImage.width}}',
            url: '{{post.coverImage.url}}',
          },
          publisher: {
            '@type': 'Organization',
            '@id': '{{publisher.id}}',
            name: '{{group.name}}',
            logo: { '@type': 'ImageObject', url: '{{publisher.logo.url}}' },
          },
        },
        '{{groups.post.disable-schema}}',
      ),
    ],
  },
}

/**
 * What sets one tab of a group apart from another. The fields, the shared tags and the canonical
 * link are the same for all four and are made in groupTab.
 */
interface Tab {
  /** The name of the tab's title in the item. */
  name: string
  /**
   * A template for the page's title, with placeholders in braces, not a finished text. It need not
   * use the tab's own title.
   */
  title: string
  robots: 'index' | 'noindex'
}
/**
 * The title is renamed to text because the body calls the imported title function, which a
 * parameter of that name would hide. The tab's name becomes the last step of a path: "members"
 * reads tabs.members, so a dot in a name would be taken as a further step. If the item lacks that
 * entry, group.tab.title is an empty text. The adapter has no site.name of its own; getAdapter
 * adds it from the site's fields, and the feed's title relies on that.
 */
const groupTab = ({ name, title: text, robots }: Tab): ItemType => ({
  adapter: adapterOf({
    fields: {
      INDEX_PAGE,
      GROUP_TAB_TITLE: ['group.tab.title', `tabs.${name}`],
      GROUP_NAME: ['group.name', 'group.details.title'],
      GROUP_DESCRIPTION: ['group.description', 'group.details.description'],
      GROUP_IMAGE_URL: ['group.image.url', 'group.details.logoUrl'],
      GROUP_IMAGE_WIDTH: ['group.image.width', unknown],
      GROUP_IMAGE_HEIGHT: ['group.image.height', unknown],
      GROUP_TAB_URL: ['group.tab.url', unknown],
    },
  }),
  template: {
    tags: [
      title(text),
      named('description', '{{group.description}}'),
      named('robots', robots),
      ...shared({ url: 'group.tab.url', image: ['group.image.url', 'group.image.width', 'group.image.height'] }),
      link('canonical', '{{group.tab.url}}'),
    ],
  },
})

/**
 * The placeholders are filled per item, so three tabs can share this one text. With tabs.members
 * "Who" and a group called "Potters", the members tab gets "Who | Potters".
 */
const ownTitle = '{{group.tab.title}} | {{group.name}}'
/**
 * The feed stands for the group as a whole, so its title has the group and the site, as in
 * "Potters | Pots". Its tab title is still read from tabs.discussion, but the template doesn't use
 * it.
 */
export const groupFeed = groupTab({ name: 'discussion', title: '{{group.name}} | {{site.name}}', robots: 'index' })
export const groupAbout = groupTab({ name: 'about', title: ownTitle, robots: 'index' })
/**
 * The list of members and the media are kept out of search results, while the feed and the about
 * tab are open to them.
 */
export const groupMembers = groupTab({ name: 'members', title: ownTitle, robots: 'noindex' })
export const groupMedia = groupTab({ name: 'media', title: ownTitle, robots: 'noindex' })
