// Parts of the view model that few pages need. Each is code of its own that comes when a page first wants it. Until then,
// and where it fails to load, its values are empty.
import { effectsOf, record, value, type Collection, type Read, type Source } from '../model-runtime'
import { items, type ViewerSite } from './input/inputModel'

/** A file that exports values and effects. Its effects start with it. `partsWanted.ts` says when a page needs one. */
const files = {
  appWindows: () => import('./structure/appWindows'),
  anchors: () => import('./structure/anchors'),
  apps: () => import('./apps'),
  appTags: () => import('./seo/appTags'),
  banner: () => import('./structure/banner'),
  fontRulers: () => import('./styles/fontRulers'),
  fontSheets: () => import('./styles/fontSheets'),
  galleries: () => import('./styles/galleryHeights'),
  members: () => import('./structure/memberDialog'),
  pageStyles: () => import('./styles/pageStyles'),
  pinnedLayers: () => import('./structure/pinnedLayers'),
  popups: () => import('./popups'),
  repeaterLayout: () => import('./structure/repeaterLayout'),
  seo: () => import('./seo'),
  siteCode: () => import('./siteCode'),
  templates: () => import('./structure/templates'),
  variants: () => import('./styles/variants'),
  warmup: () => import('./warmup'),
}
export type PartName = keyof typeof files
type Parts = { [N in PartName]: Awaited<ReturnType<(typeof files)[N]>> }

/** What arrived, by name. Null stands for code that could not be loaded. */
export const lateParts = items('lateParts') as Collection<Parts[PartName] | null>

/** For what is no value but a function that values call. */
export const latePart = <N extends PartName>($: Read, name: N): Parts[N] | null | undefined => $(lateParts, name) as Parts[N] | null | undefined

export const fromPart = <N extends PartName, T>(name: N, pick: (part: Parts[N]) => Source<T>): Source<T | undefined> =>
  value($ => {
    const part = latePart($, name)
    return part ? $(pick(part)) : undefined
  })

export const recordFromPart = <N extends PartName, T>(name: N, pick: (part: Parts[N]) => Collection<T>): Collection<T> =>
  record($ => {
    const part = latePart($, name)
    return part ? $(pick(part)) : {}
  })

export async function loadPart(this: ViewerSite, name: PartName): Promise<void> {
  const load: () => Promise<Parts[PartName]> = files[name]
  try {
    const part = await load().catch(load)
    // It may have been asked for twice. Its effects must not run twice.
    if (this.$read(lateParts, name)) return
    this.setLatePart(name, part)
    this.$startEffects(effectsOf(part))
  } catch (error) {
    console.error(`The page goes on without its part "${name}", which could not be loaded.`, error)
    this.setLatePart(name, null)
  }
}
