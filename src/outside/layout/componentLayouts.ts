// The layout of components that only packages of the hosting service bring. The packages draw them, and leave their
// size and place to us.
import { asHighAsContent } from '../../layout/contentHeight'
import { type Layouter, setStyle } from '../../layout/layouter'

/**
 * Builds the list of layouters for component types that external packages draw. Each entry joins
 * full type names, put together from a prefix and short names, with size rules, with functions, or
 * with both. The measure functions here correct the shared measures, and where patch needs a
 * result, it gets the one that measure of the same layouter returned. A type can stand in more
 * than one entry, as those in `sizedByContent` do, so look for all its entries before changing
 * one.
 */
const named = (start: string, names: string): string[] => names.split(' ').map(name => start + name)
const widgets = (names: string): string[] => named('wysiwyg.viewer.components.', names)
const shared = (names: string): string[] => named('wysiwyg.common.components.', names)
const galleries = (names: string): string[] => named('tpa.viewer.components.', names)
const newer = (names: string): string[] => named('quvui.', names)

/** What other services draw is as large as they want. */
const drawnSizes = [
  ...widgets('FlashComponent WGooglePlusOne FlickrBadgeWidget WTwitterFollow WTwitterTweet AdminLoginButton'),
  ...widgets('ItunesButton WFacebookLike VKShareButton tpapps.TPA3DGallery tpapps.TPA3DCarousel inputs.TextAreaInput'),
  ...shared('pinterestpinit.viewer.PinterestPinIt facebooklikebox.viewer.FacebookLikeBox'),
  ...shared('spotifyfollow.viewer.SpotifyFollow skypecallbutton.viewer.SkypeCallButton'),
  ...shared('youtubesubscribebutton.viewer.YouTubeSubscribeButton'),
  ...galleries('Impress Thumbnails Honeycomb Accordion Masonry Freestyle Collage'),
  ...newer('RatingsDisplay RatingsInput'),
]
const sizedByContent = [
  ...widgets('FacebookShare PinterestFollow PayPalButton'),
  ...newer('LineShareButton'),
  'platform.components.AppController',
]
/**
 * Reads the leading whole number: "12px" gives 12. A missing attribute, or text such as "auto",
 * gives 0, so the sums below never meet NaN.
 */
const pixels = (text: string | undefined): number => Number.parseInt(text ?? '', 10) || 0

/** A document with its icon above its name. */
const documentLayout: Layouter<{ width: number; icon: { width: number; height: number } }> = {
  types: widgets('documentmedia.DocumentMedia'),
  parts: ['label'],
  // A box 100 wide with a label of 120 by 20, an image height of 90, a top padding of 10 and 5 on
  // either side becomes 120 wide. Its icon gets 120 - 10 = 110 by 90 - 10 - 20 = 60.
  measure({ id, node: { dataset }, measures }) {
    const [labelWidth = 0, labelHeight = 0] = [measures.width[`${id}label`], measures.height[`${id}label`]]
    const width = Math.max(measures.width[id] ?? 0, labelWidth)
    // Stored as well as returned, so that whatever reads the measures afterwards finds the widened
    // box.
    measures.width[id] = width
    measures.minWidth[id] = labelWidth
    const room = pixels(dataset['contentImageHeight']) - pixels(dataset['contentPaddingTop']) - labelHeight
    const sides = pixels(dataset['contentPaddingLeft']) + pixels(dataset['contentPaddingRight'])
    // A tall label can use up all the height. The icon then keeps one pixel instead of a negative
    // height.
    return { width, icon: { width: width - sides, height: Math.max(1, room) } }
  },
  patch({ node, part }, { width, icon }) {
    setStyle(part('img'), icon)
    setStyle(node, { width })
  },
}

export const componentLayouts: readonly Layouter[] = [
  { types: drawnSizes, width: 'element', height: 'element' },
  {
    types: [
      ...widgets('SoundCloudWidget'),
      ...shared('spotifyplayer.viewer.SpotifyPlayer disquscomments.viewer.DisqusComments'),
    ],
    width: 'larger',
    height: 'larger',
  },
  { types: sizedByContent, width: 'element', patch: ({ node }) => setStyle(node, { width: '' }) },
  // Other services fill these later. Until then they keep their designed height.
  { ...asHighAsContent(sizedByContent), inside: () => {} },
  asHighAsContent([...widgets('inputs.RadioGroup inputs.CheckboxGroup LoginButton'), ...newer('Pagination Tags')]),
  asHighAsContent(widgets('inputs.Checkbox'), ({ dataset }) => dataset['hasLabel'] === 'true'),
  asHighAsContent(newer('DrapelHorizontalMenu'), ({ dataset }) => dataset['menuMode'] === 'wrap'),
  {
    types: shared('subscribeform.viewer.SubscribeForm'),
    width: 'larger',
    height: 'larger',
    parts: ['wrapper'],
    measure({ id, measures }) {
      // A wrapper that is missing or has no height leaves the component's own height in place.
      measures.height[id] = measures.height[`${id}wrapper`] || measures.height[id]
    },
  },
  {
    types: galleries('StripShowcase StripSlideshow'),
    patch({ node, part }) {
      setStyle(node, { left: 0, width: '100%' })
      setStyle(part('iframe'), { width: '100%' })
    },
  },
  {
    types: galleries('Collage'),
    // The attribute is text, so only exactly "true" makes the frame fill its container. Otherwise
    // it gets the component's measured width.
    patch: ({ id, node, measures, part }) =>
      setStyle(part('iframe'), { width: node.dataset['isScreenWidth'] === 'true' ? '100%' : measures.width[id] }),
  },
  documentLayout,
  {
    // The picture's part is named after its item.
    types: shared('rssbutton.viewer.RSSButton'),
    patch({ layout: { width, height }, part, site, structure }) {
      const picture = site.item(structure, 'dataQuery')?.['image']
      // The size is the one from the layout, not a measured one. Without a picture nothing is
      // written.
      if (picture?.id) setStyle(part(picture.id), { width, height })
    },
  },
]
