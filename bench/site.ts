// The page to measure with, drawn by the viewer with real components.
import { ThemeRenderer } from '../src/components/theme'
import { componentClass, defineComponent, keys, skinBasedComp, skinsMap } from '../src/componentsCore'
import { el, skin } from '../src/componentsCore/skin-utils/format'
import { createFeskSiteElement } from '../src/model-runtime'
import { adopt } from '../src/model-runtime/binding/adoption'
import type { FeskInstance } from '../src/view-model'
import { siteFrom } from '../src/view-model/siteFrom'
import { put } from './hand'

skinsMap.addBatch({
  'bench.box': skin({ parts: [el('div#inlineContent')] }),
  'bench.text': skin({ parts: [el('p#label')] }),
})

/** The number of times that texts were drawn. */
export const renders = { count: 0 }

const Text = defineComponent({
  displayName: 'Text',
  mixins: [skinBasedComp],
  propTypes: { siteWidth: keys.siteWidth },
  getSkinProperties() {
    renders.count++
    return { label: { children: this.props.compData?.text } }
  },
})
const Box = defineComponent({
  displayName: 'Box',
  mixins: [skinBasedComp],
  getSkinProperties() {
    return { inlineContent: { children: this.props.children } }
  },
})

export const startSite = (documents: Record<string, unknown>): FeskInstance =>
  siteFrom({
    ...documents,
    compClasses: {
      Box: componentClass(Box),
      Text: componentClass(Text),
      'wysiwyg.viewer.components.ThemeRenderer': componentClass(ThemeRenderer),
    },
  })

export function showSite(documents: Record<string, unknown>, page: Element): FeskInstance {
  const site = startSite(documents)
  site.$runInBatch(() => put(createFeskSiteElement(site), page))
  return site
}

/** Runs the first task of adoption, which covers what is visible. Later tasks adopt the rest. */
export const adoptSite = (documents: Record<string, unknown>, page: Element) =>
  adopt(startSite(documents), page, () => {})
