// Changes the elements of formatted texts. It is remembered what each tag becomes, as parsing all texts takes long.
import { filterHtml, isCleanTag, type TagChange } from './html'

/** Texts that the browser would write in another way than they are stored, such as "&eacute;". */
const isWrittenAnew = /&(?!(?:nbsp|amp|lt|gt);)|[<>\u00A0]/
/** Long rows of words with only spaces that don't break. Japanese texts are long rows too, but need no change. */
const hasLongRow = (text: string): boolean => !!text.match(/[^ \n]{60,}/g)?.some(row => row.includes('&nbsp;'))

export function tagChange(apply: TagChange['apply']): TagChange {
  /** The new tags by the old ones, or undefined for those that can't be changed alone. */
  const known = new Map<string, string | undefined>()

  function changed(tag: string): string | undefined {
    if (!known.has(tag)) {
      // With a step, the browser parses the tag.
      const alone = filterHtml(tag, {}, [({ firstElementChild: first }) => first && apply(first as HTMLElement)])
      const [, name = ''] = /^<([a-z][a-z0-9-]*)/i.exec(tag) ?? []
      known.set(tag, new RegExp(`^<${name}\\b[^<>]*>`, 'i').exec(alone)?.[0])
    }
    return known.get(tag)
  }

  return {
    apply,
    byTags(markup) {
      const text = markup.replace(/<[^<>]*>/g, ' ')
      if (isWrittenAnew.test(text) || hasLongRow(text)) return undefined
      let isKnown = true
      const result = markup.replace(/<[^<>]*>/g, tag => {
        const next = tag.startsWith('</') ? (isCleanTag(tag) ? tag : undefined) : changed(tag)
        isKnown &&= next !== undefined
        return next ?? ''
      })
      return isKnown ? result : undefined
    },
  }
}
