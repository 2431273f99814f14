// Tells site code that a picture of a gallery was opened. The actions are those of the gallery.
import { defineMixin, keys, required } from '../../componentsCore'

export const galleryImageExpandedActionMixin = defineMixin({
  propTypes: {
    id: keys.Component.id,
    rootId: keys.Component.rootId,
    compData: required(keys.Component.compData),
    performanceNow: keys.Utils.logging.performance.now,
    handleAction: keys.Behaviors.handleAction,
  },
  given: {} as { galleryCompId?: string; imageIndex?: number },
  handleImageExpandedAction() {
    const { galleryCompId: sourceId, imageIndex, performanceNow, handleAction } = this.props
    const { rootId: pageId, compData: item } = this.props
    if (!sourceId) return
    for (const name of ['itemClicked', 'imageExpanded', 'imageChanged']) {
      const event = { item, timeStamp: performanceNow(), imageIndex, name: 'imageExpanded' }
      handleAction({ name, pageId, sourceId, type: 'comp' }, event)
    }
  },
})
