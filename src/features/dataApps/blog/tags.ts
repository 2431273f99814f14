// What search engines and social services learn of a blog: the title, the beginning and the picture of a post, or which
// posts a list shows. They are told, too, that a post doesn't exist.
import { decoded } from '../../../helpers/addresses/address'
import { blogPageIds } from '../../../helpers/blogParts'
import { getMediaFullStaticUrl } from '../../../helpers/pictures'
import { value } from '../../../model-runtime'
import { effect, serviceTopology, type ViewerSite, viewerModel } from '../../../view-model/input/inputModel'
import { sharedBy } from '../../../view-model/joints'
import { siteLanguageCode } from '../../../view-model/site/languages'
import { primaryPageData } from '../../../view-model/site/pages'
import { isInSSR, primaryPage, primaryPageId } from '../../../view-model/site/site'
import { day, fullMonth } from '../drawn/elements'
import { textIn } from '../markup'
import { coverOf } from './drawn/tools'
import { shownPost } from './parts'
import type { Post } from './posts'

interface Tags {
  TITLE?: string
  DESCRIPTION?: string
  META_TAGS?: readonly { property: string; content: string | undefined }[]
  STRUCTURED_DATA?: readonly object[]
}
const tagNames = ['TITLE', 'DESCRIPTION', 'META_TAGS', 'STRUCTURED_DATA'] as const

// About as much as search engines show.
const LONGEST = 160
function beginningOf({ description, mediaText, text }: Post): string {
  const whole = textIn(description?.text || text?.text || mediaText?.text)
  return whole.length > LONGEST ? `${whole.slice(0, whole.lastIndexOf(' ', LONGEST))} …` : whole
}

/** They come with the code for all tags. */
const pageFacts = value($ => {
  const late = sharedBy($, 'SeoAspect')
  return late && $(late.legacyAppSeoData)
})
const titleOf = value($ => {
  const site = $(viewerModel).siteDisplayName
  return (...words: readonly (string | undefined)[]) => [...words, site].filter(Boolean).join(' | ')
})

const tagsOfPost = value(($): Tags => {
  const post = $(shownPost)
  if (!post) return {}
  const { title = '', author, date, _updatedAt } = post
  const { mediaRootUrl, staticMediaUrl } = $(serviceTopology)
  const description = beginningOf(post)
  const image = getMediaFullStaticUrl(mediaRootUrl, staticMediaUrl, coverOf(post)?.src ?? '')
  const social = { 'og:type': 'article', 'og:image': image }
  return {
    TITLE: $(titleOf)(title),
    DESCRIPTION: description,
    META_TAGS: Object.entries(social).map(([property, content]) => ({ property, content })),
    STRUCTURED_DATA: [
      {
        '@context': 'https://schema.org',
        '@type': 'BlogPosting',
        headline: title,
        description,
        image,
        datePublished: date?.iso,
        dateModified: _updatedAt,
        ...(author && { author: { '@type': 'Person', name: author } }),
        mainEntityOfPage: $(pageFacts)?.url,
      },
    ],
  }
})

/** Lists differ by what their address names: a tag, a category, a month or a further page. */
const tagsOfList = value(($): Tags => {
  const steps = ($(primaryPage)?.pageAdditionalData ?? '').split('/').filter(step => step !== 'Featured')
  const [kind, given] = [steps[0], decoded(steps[1] ?? '')]
  if (!kind || !given) return {}
  const named = kind === 'Date' ? day(`${given}-01`, $(siteLanguageCode) ?? 'en', fullMonth) || given : given
  return { TITLE: $(titleOf)(named, $(pageFacts)?.pageTitleOnly) }
})

const tags = value(($): Tags => {
  const page = $(primaryPageData)?.['appPageId']
  return page === blogPageIds.singlePost ? $(tagsOfPost) : page === blogPageIds.posts ? $(tagsOfList) : {}
})

export const announcement = effect(announce, $ => $(pageFacts) && [$(primaryPageId), $(tags)])
function announce(this: ViewerSite, pageId: string, said: Tags): void {
  this.$runInBatch(() => {
    // Without a new value, the page's own tags count again.
    for (const name of tagNames) this.setOverride('TPA', name, pageId, said[name])
  })
}

/** Search engines drop an address that is answered so. */
export const refusal = effect(
  function refuse(this: ViewerSite) {
    this.setSeoReturnedStatusCode(404)
  },
  $ => $(isInSSR) && $(shownPost) === null && [],
)
