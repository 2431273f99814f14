// The page to measure with as the viewer shows it, drawn from skins by the real component core.
import { ThemeRenderer } from '../src/components/theme'
import { componentClass, defineComponent, keys, skinBasedComp, skinsMap } from '../src/componentsCore'
import { el, skin } from '../src/componentsCore/skin-utils/format'
import { createFeskSiteElement } from '../src/model-runtime'
import { adopt } from '../src/model-runtime/renderClientSide'
import type { FeskInstance } from '../src/view-model'
import { siteFrom } from '../src/view-model/testSite'
import { put } from './hand'

skinsMap.addBatch({
  'bench.box': skin({ parts: [el('div#inlineContent')] }),
  'bench.text': skin({ parts: [el('p#label')] }),
})

/** How often a text was drawn. */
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
      Box: componentClass(Box), Text: componentClass(Text),
      'wysiwyg.viewer.components.ThemeRenderer': componentClass(ThemeRenderer),
    },
  })

export function showSite(documents: Record<string, unknown>, page: Element): FeskInstance {
  const site = startSite(documents)
  site.$runInBatch(() => put(createFeskSiteElement(site), page))
  return site
}

/** The first task over the server's markup: what is in the window is live. The rest waits for others. */
export const adoptSite = (documents: Record<string, unknown>, page: Element) =>
  adopt(startSite(documents), page, () => {})
