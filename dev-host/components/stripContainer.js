// A full-width strip with a media background: colour, picture or video layers behind its children.
define(['components', 'backgroundCommon', 'dorvo-components', 'componentsCore', 'layout'], function (
  components,
  backgroundCommon,
  library,
  core,
  layout,
) {
  const keys = library.dorvoTypesDefinitions
  // The class and its layout functions are registered separately and meet only through this name,
  // so every call below has to use the same one.
  const type = 'wysiwyg.viewer.components.StripContainer'
  const { mediaLogicMixins, mediaBehaviors } = components.mediaCommon
  const { BACKDROP_PATHS_TO_REQUEST_MEASURE, measure, patch } = layout.specificComponents.backdropLayout

  const stripContainer = {
    displayName: 'StripContainer',
    mixins: [
      mediaLogicMixins.fill,
      core.mixins.skinBasedComp,
      core.mixins.createChildComponentMixin,
      library.mixins.inlineContentMixin,
      backgroundCommon.mixins.backgroundDetectionMixin,
    ],
    propTypes: { browser: keys.Browser.browser, reportBI: keys.reportBI, renderType: keys.PublicModel.renderType },
    statics: { behaviors: mediaBehaviors.fill },
    getDefaultSkinName() {
      return 'wysiwyg.viewer.skins.stripContainer.DefaultStripContainer'
    },
    // True whatever the node says: a layout width of 980 doesn't keep the strip from counting as
    // screen-wide.
    isScreenWidth() {
      return true
    },
    // The empty key stands for the root element. The fill layers and the children go into separate
    // parts, which lets the background lie behind the content.
    getSkinProperties() {
      return {
        '': { 'data-render-type': this.props.renderType },
        background: this.createFillLayers(),
        inlineContent: { children: this.getChildrenRenderer({}) },
      }
    },
  }

  layout.registerRequestToMeasureDom(type)
  // Each path is itself a list of part names, hence the brackets around `inlineContent`. It joins
  // the backdrop's paths, so the children's holder is measured along with the layers.
  layout.registerRequestToMeasureChildren(type, [...BACKDROP_PATHS_TO_REQUEST_MEASURE, ['inlineContent']])
  // The engine's fifth argument is its site data, the fifth of `measure` a box.
  layout.registerCustomMeasure(type, (id, measureMap, nodesMap, structureInfo) =>
    measure(id, measureMap, nodesMap, structureInfo),
  )
  layout.registerPatcher(type, patch)

  core.compRegistrar.register(type, stripContainer)
  return { stripContainer }
})
