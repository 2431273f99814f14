// Galleries that are applications in a frame. They share everything with other application frames but the address.
define(['tpaComponents', 'dorvo-components', 'componentsCore'], function (tpaComponents, library, core) {
  const keys = library.dorvoTypesDefinitions
  const { tpaCompBase, tpaUrlBuilder, tpaCompApi } = tpaComponents.tpaMixins

  const masonry = {
    displayName: 'Masonry',
    mixins: [core.mixins.skinBasedComp, tpaCompBase, tpaUrlBuilder, tpaCompApi],
    propTypes: { compData: keys.Component.compData.isRequired },
    getBaseUrl() {
      const { widgets } = this.getAppData()
      const { widgetUrl, mobileUrl } = widgets[this.props.compData.widgetId]
      return this.isUnderMobileView() ? mobileUrl : widgetUrl
    },
    mutateIframeUrlQueryParam(query) {
      return { ...query, width: this.state.initialWidth }
    },
  }

  core.compRegistrar.register('tpa.viewer.components.Masonry', masonry)
  return { masonry }
})
