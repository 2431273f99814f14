// What search engines and social services learn of a blog: the title, the beginning and the picture of a post, or which
// posts a list shows. They are told, too, that a post doesn't exist.
import { blogPageIds } from '../../../helpers/blogParts'
import { getMediaFullStaticUrl } from '../../../helpers/pictures'
import { value } from '../../../model-runtime'
import { effect, serviceTopology, type ViewerSite, viewerModel } from '../../../view-model/input/inputModel'
import { sharedBy } from '../../../view-model/joints'
import { resolvedSiteData, urlOf } from '../../../view-model/site/addresses'
import { siteLanguageCode } from '../../../view-model/site/languages'
import { primaryPageData } from '../../../view-model/site/pages'
import { isInSSR, primaryPage, primaryPageId } from '../../../view-model/site/site'
import { partSite } from '../core/site'
import { pictureAddress } from './drawn/tools'
import { listNamedBy } from './listNames'
import { shownPost } from './parts'
import { beginningOf, nameOf } from './posts'

interface Tags {
  TITLE?: string
  DESCRIPTION?: string
  CANONICAL?: string | undefined
  META_TAGS?: readonly { property: string; content: string | undefined }[]
  STRUCTURED_DATA?: readonly object[]
}
const tagNames = ['TITLE', 'DESCRIPTION', 'CANONICAL', 'META_TAGS', 'STRUCTURED_DATA'] as const

// About as much as search engines show.
const LONGEST = 160

/** They come with the code for all tags. */
const pageFacts = value($ => {
  const late = sharedBy($, 'SeoAspect')
  return late && $(late.legacyAppSeoData)
})
const titleOf = value($ => {
  const site = $(viewerModel).siteDisplayName
  return (...words: readonly (string | undefined)[]) => [...words, site].filter(Boolean).join(' | ')
})

/** The address of a post whose name isn't in the page's address. There, the newest one is shown. */
const otherAddress = value($ => {
  const [page, permalink] = [$(primaryPage), $(shownPost)?.permalink]
  return page?.pageAdditionalData || !permalink
    ? undefined
    : urlOf($(resolvedSiteData), { ...page, pageAdditionalData: permalink })
})

const tagsOfPost = value(($): Tags => {
  const post = $(shownPost)
  if (post === null) return { TITLE: $(titleOf)($(partSite).texts.noPost) }
  if (!post) return {}
  const { author, date, _updatedAt } = post
  const title = nameOf(post)
  const { mediaRootUrl, staticMediaUrl } = $(serviceTopology)
  const description = beginningOf(post, LONGEST)
  const image = pictureAddress(
    post,
    path => getMediaFullStaticUrl(mediaRootUrl, staticMediaUrl, path),
    $(viewerModel).externalBaseUrl,
  )
  const social = { 'og:type': 'article', 'og:image': image, 'og:url': $(otherAddress) }
  return {
    TITLE: $(titleOf)(title),
    DESCRIPTION: description,
    CANONICAL: $(otherAddress),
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
        mainEntityOfPage: $(otherAddress) ?? $(pageFacts)?.url,
      },
    ],
  }
})

/** Lists differ by what their address names: a tag, a category, a month and a further page. */
const tagsOfList = value(($): Tags => {
  const { page, words } = listNamedBy($(primaryPage)?.pageAdditionalData, $(siteLanguageCode) ?? 'en')
  // The address counts pages from 0, and visitors from 1.
  const number = Number(page) > 0 ? `(${Number(page) + 1})` : ''
  if (!words.length && !number) return {}
  return { TITLE: $(titleOf)(...words, `${$(pageFacts)?.pageTitleOnly ?? ''} ${number}`.trim()) }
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
