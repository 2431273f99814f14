// The facts about the site that parts of older applications need, whatever they show.
import { blogPageIds } from '../../../helpers/blogParts'
import { getMediaUrl } from '../../../helpers/look/fonts'
import { type Read, value } from '../../../model-runtime'
import { data } from '../../../view-model/data/data'
import { isMobileView, serviceTopology } from '../../../view-model/input/inputModel'
import { urlFormat } from '../../../view-model/site/addresses'
import { mayLoadOutside } from '../../../view-model/site/consent'
import { siteLanguageCode, textsOf } from '../../../view-model/site/languages'
import { allPageIds } from '../../../view-model/site/pages'
import { primaryPage } from '../../../view-model/site/site'

const english = {
  readMore: 'Read more',
  newer: 'Newer posts',
  older: 'Older posts',
  noPosts: 'There are no posts here.',
  noPost: 'This post doesn’t exist any more.',
  allPosts: 'All posts',
  play: 'Play the film',
  failed: 'This part could not be loaded.',
  retry: 'Try again',
  loading: 'Loading',
  share: 'Share',
  like: 'Like',
}
type Texts = typeof english
export const textsIn = (translated: Partial<Texts> | null | undefined): Texts => ({ ...english, ...translated })

/** The facts about the site that parts need. */
export interface PartSite {
  language: string
  texts: Texts
  /** Whether pages have plain paths. Older sites name their pages behind "#!". */
  hasPlainPaths: boolean
  /** The page for lists of posts, and the one for a single post. */
  postsPageId: string | undefined
  postPageId: string | undefined
  /** The address of all video players, if they don't come from their services. */
  playersUrl: string | undefined
  /** The folder of the icons for sharing. */
  iconsUrl: string
  /** Whether the page may load pictures of outside services. */
  mayLoadOutside: boolean
  isMobileView: boolean
  /** The rest of the page's address, which names a post or a tag. */
  rest: string | undefined
}
const blogPageOf = ($: Read, appPageId: string): string | undefined =>
  $(allPageIds).find(id => $(data.document_data, id)?.['appPageId'] === appPageId)

export const partSite = value(
  ($): PartSite => ({
    language: $(siteLanguageCode) ?? 'en',
    texts: textsIn($(textsOf)('blogTranslations', $(siteLanguageCode), null)),
    hasPlainPaths: $(urlFormat) === 'slash',
    postsPageId: blogPageOf($, blogPageIds.posts),
    postPageId: blogPageOf($, blogPageIds.singlePost),
    playersUrl: $(serviceTopology).videoPlayersUrl,
    iconsUrl: getMediaUrl($(serviceTopology).scriptsDomainUrl, 'new-blog-social-icons'),
    mayLoadOutside: $(mayLoadOutside),
    isMobileView: $(isMobileView),
    rest: $(primaryPage)?.pageAdditionalData,
  }),
)
