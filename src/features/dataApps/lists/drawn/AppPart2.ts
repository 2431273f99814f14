// A list that the site's owner has designed.
import { defineComponent, keys } from '../../../../componentsCore'
import { font, h } from '../../drawn/elements'
import { type PartState, partMixin } from '../../drawn/part'
import type { RichTextTools } from '../../drawn/richText'
import { drawList, type ViewTools } from './view'

const viewError = { desc: 'A part of a view could not be drawn.', errorCode: -20000 }

export const AppPart2 = defineComponent({
  displayName: 'AppPart2',
  statics: { compType: 'quvapps.integration.components.AppPart2' },
  mixins: [partMixin],
  propTypes: {
    items: keys.listBuilderDorvoTypes.partData,
    views: keys.listBuilderDorvoTypes.views,
    metadata: keys.listBuilderDorvoTypes.compMetadata,
    FunctionLibrary: keys.quvappsCoreDorvoTypes.FunctionLibrary,
    reportError: keys.quvappsCoreDorvoTypes.reportError,
    askAgain: keys.DataApps.askForListAgain,
  },
  /** The switches that the visitor has turned on, by the places in the list. */
  getInitialState(): { open: Record<string, boolean> } {
    return { open: {} }
  },

  getTransformedCssStates() {
    return { $state: this.partState() }
  },
  // The order of the checks matters. Items win over the metadata, so a list whose repeated request
  // failed goes on showing what it has. Without items, an error comes before loading, and metadata
  // with neither counts as content with nothing to draw.
  partState(): PartState {
    const { site, items, metadata } = this.props
    if (!site) return 'error'
    return items ? 'content' : metadata.error ? 'error' : metadata.loading ? 'loading' : 'content'
  },
  // `tools` reads the site's language, so it may only run once there is a site.
  getSkinProperties() {
    const { site, items, askAgain } = this.props
    if (!site) return {}
    return this.drawn(this.partState(), items && drawList(this.tools(), items), askAgain)
  },

  tools(): ViewTools & RichTextTools {
    const { site, views, FunctionLibrary, reportError } = this.props
    return {
      ...this.richTextTools(),
      language: site.language,
      views: views ?? {},
      library: new FunctionLibrary(),
      // `settingIn` in the view code calls this from its catch and goes on with undefined, so it
      // must not throw. Only `reason` tells one failure from another.
      report: error => reportError(viewError, { reason: String(error) }),
      // `key` is built from places, such as `list-0-2` for the third view of the first item. A
      // switch therefore keeps its state by position, not by item.
      component: (name, key, data, comp, inside) => {
        const type = `quvapps.integration.components.${name}`
        const isOpen = this.state.open[key] ?? false
        const onToggle = (isOn: boolean): void => this.setState({ open: { ...this.state.open, [key]: isOn } })
        const props = name === 'Toggle' ? { isOn: isOpen, onToggle } : {}
        const item = { ...(name === 'Toggle' ? comp : (data as object)), id: key }
        const drawn = this.createChildComponent(item, type, name, props)
        // `inside` runs only for an open switch, so the expressions in closed content aren't
        // evaluated.
        return h('div', { key, class: font.small }, drawn, isOpen && inside())
      },
    }
  },
})
