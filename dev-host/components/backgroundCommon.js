// What backgrounds share. Its mixin finds the picture behind a component.
define(['dorvo-components'], ({ dorvoTypesDefinitions: keys }) => {
  const backgroundDetectionMixin = {
    propTypes: { compDesign: keys.Component.compDesign, compData: keys.Component.compData },
    getMediaImageData() {
      const { compDesign, compData } = this.props
      const { mediaRef } = compDesign?.background ?? compData?.background ?? {}
      return mediaRef?.type === 'QuvVideo' ? mediaRef.posterImageRef : mediaRef
    },
  }
  return { mixins: { backgroundDetectionMixin }, components: {} }
})
