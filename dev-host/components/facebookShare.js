// The share button. The package's value is the component itself: whoever loads the package registers it.
define(['dorvo-components', 'componentsCore'], function (library, core) {
  const keys = library.dorvoTypesDefinitions

  return {
    displayName: 'FacebookShare',
    mixins: [core.mixins.skinBasedComp],
    propTypes: {
      pageUrl: keys.Social.CurrentPageSocialUrl,
      pageTitle: keys.Component.currentUrlPageTitle,
      isAllowed: keys.RenderFlags.isSocialInteractionAllowed,
      share: keys.SocialShareHandler.handleShareRequest.isRequired,
    },
    // A button on a page belongs to no blog, so the request has neither a store nor a post.
    onShare() {
      const { isAllowed, share, pageUrl, pageTitle } = this.props
      if (isAllowed) share({ service: 'facebook', url: pageUrl, title: pageTitle })
    },
    // The skin has no parts: the root is the button, and takes over what inline content there is.
    getSkinProperties() {
      return { '': { tagName: 'button', onClick: this.onShare }, inlineContent: { children: 'Share' } }
    },
  }
})
