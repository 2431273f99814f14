// Applies the changes that applications, site code and routers make while a page runs.
import { isRecord } from '../../../helpers/records'
import { convertPlatformLinksModel, convertPlatformMetaTagsModel } from './converters'
import { addSchema, removeTagsByType } from './edit'
import { isMediaItem, transformQuvImageToPublicURL } from './mediaItem'
import { resolvePayload } from './merge'
import type { SeoTagPayload, Tags } from './tags'
import { setCanonical, setDescription, setIndexable, setTitle } from './values'

type Step = (tags: SeoTagPayload, value: any, mediaUrl: string) => SeoTagPayload

const ifText =
  (set: (tags: Tags, value: string) => SeoTagPayload): Step =>
  (tags, value) =>
    typeof value === 'string' ? set(tags, value) : tags
const withPublicImages = (list: unknown, mediaUrl: string): unknown =>
  Array.isArray(list) &&
  list
    .filter(isRecord)
    .map(({ content, ...tag }) => ({
      ...tag,
      content: isMediaItem(content) ? transformQuvImageToPublicURL(content, mediaUrl) : content,
    }))

/** The changes are applied in this order, so a description in the list of meta tags wins. */
const steps = {
  TITLE: ifText(setTitle),
  DESCRIPTION: ifText(setDescription),
  STRUCTURED_DATA: (tags, list) => [list].flat().reduce(addSchema, tags),
  CANONICAL: ifText(setCanonical),
  ROBOTS: (tags, isIndexable) => setIndexable(tags, Boolean(isIndexable)),
  META_TAGS: (tags, list, mediaUrl) =>
    resolvePayload([tags, convertPlatformMetaTagsModel(withPublicImages(list, mediaUrl))]),
  LINKS: (tags, list) => resolvePayload([tags, convertPlatformLinksModel(list)]),
} satisfies Record<string, Step>

export type RuntimeTag = keyof typeof steps
export const runtimeTags = Object.keys(steps) as RuntimeTag[]
/** New values by tag. */
export type RuntimeValues = Partial<Record<RuntimeTag, unknown>>

export const createOverrideSchema = (values: RuntimeValues, mediaUrl: string): SeoTagPayload =>
  runtimeTags.reduce<SeoTagPayload>(
    (tags, name) => (values[name] === undefined ? tags : steps[name](tags, values[name], mediaUrl)),
    { tags: [] },
  )

const replacedTypes = { LINKS: 'link', META_TAGS: 'meta', STRUCTURED_DATA: 'script' } as const

/** Removes the tags that site code replaces by a list of its own, even if that list is empty. */
export const withoutReplacedTags = (layers: readonly Tags[], ofSiteCode: RuntimeValues): Tags =>
  Object.entries(replacedTypes).reduce<Tags>(
    (tags, [name, type]) => (ofSiteCode[name as RuntimeTag] === undefined ? tags : removeTagsByType(tags, type)),
    resolvePayload(layers),
  )
