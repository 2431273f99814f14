// The RSS button: a linked picture that leads to the site's feed.
define(['coreUtils', 'dorvo-components', 'componentsCore', 'skins'], function (coreUtils, library, core, skins) {
  const keys = library.dorvoTypesDefinitions
  const { Image } = library.components

  const rssButton = {
    displayName: 'RSSButton',
    mixins: [core.mixins.skinBasedComp, core.mixins.createChildComponentMixin],
    // The picture is no component of the page, so the button asks for its props and hands them down.
    propTypes: {
      ...library.utils.dorvoTypesUtils.getDorvoTypesByDefinition(Image),
      id: keys.Component.id.isRequired,
      compData: keys.Component.compData.isRequired,
      style: keys.Component.style.isRequired,
      linkRenderInfo: keys.Link.renderInfo.isRequired,
      rootNavigationInfo: keys.Component.rootNavigationInfo.isRequired,
    },
    // The keys are the names of parts in the skin below, so renaming a part means changing both.
    // The picture gets the button's own size from `style`, 40 by 40 pixels for a layout of that
    // size.
    getSkinProperties() {
      const { compData, style, linkRenderInfo, rootNavigationInfo } = this.props
      return {
        link: coreUtils.linkRenderer.renderLink(compData.link, linkRenderInfo, rootNavigationInfo),
        image: this.createChildComponent(compData.image, 'core.components.Image', 'image', {
          imageData: compData.image,
          containerWidth: style.width,
          containerHeight: style.height,
          displayMode: 'full',
        }),
      }
    },
  }

  // The package registers itself while it loads, unlike the share button, which leaves that to its
  // loader.
  core.compRegistrar.register('wysiwyg.common.components.rssbutton.viewer.RSSButton', rssButton)
  // The part `image` is nested in the `a`, so a click on the picture follows the link. A page
  // reaches this skin by its name, through the theme entry that the node's `styleId` points to.
  skins.skinsMap.addBatch({
    'wysiwyg.common.components.rssbutton.viewer.skins.RSSButtonSkin': {
      react: [['a', 'link', [], {}, ['div', 'image', [], {}]]],
      exports: { image: { skin: 'skins.core.ImageNewSkin' } },
      css: { '%link': 'display:block;' },
    },
  })

  return { rssButton }
})
