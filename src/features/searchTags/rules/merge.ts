// Merges the layers of tags: from site, page, application and site code. Later layers win.
import { mergeKeyOf, type SeoTag, type SeoTagPayload, type Tags, tagsOf } from './tags'

/**
 * Whether a tag belongs to the custom ones. They count as a group: a layer that has some replaces those of all earlier
 * layers.
 */
const isOfGroup = ({ custom, allowMultiple }: SeoTag): boolean => Boolean(custom || allowMultiple)

export function mergedTags(layers: readonly Tags[]): readonly SeoTag[] {
  let merged: readonly SeoTag[] = []
  for (const layer of layers) {
    const tags = tagsOf(layer)
    const kept = tags.some(isOfGroup) ? merged.filter(tag => !isOfGroup(tag)) : merged
    merged = withoutEarlier([...kept, ...tags])
  }
  return merged
}

function withoutEarlier(tags: readonly SeoTag[]): SeoTag[] {
  const seen = new Set<string>()
  const isLast = (tag: SeoTag): boolean => {
    const key = tag.allowMultiple ? undefined : mergeKeyOf(tag)
    if (key === undefined) return true
    if (seen.has(key)) return false
    seen.add(key)
    return true
  }
  return [...tags].reverse().filter(isLast).reverse()
}

export const resolvePayload = (layers: readonly Tags[]): SeoTagPayload => ({ tags: mergedTags(layers) })
