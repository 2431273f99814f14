// The served packages, each with a component as a page's document holds it: the structure node and the items that the
// node names. A query of the data or design starts with "#", one of the properties doesn't.
type Items = Record<string, Record<string, unknown>>

/**
 * A row is tied together by ids: the node's queries name entries of `data`, and those entries may
 * name further ones. For the RSS button, `#dataItem-rss` leads to the entry `dataItem-rss`, whose
 * `image` leads on to `rssIcon`. Both sides are loosely typed, so the compiler accepts a misspelt
 * reference.
 */
export interface ServedPackage {
  /** The packages that must be there before the component's class can be built. */
  packages: string[]
  /**
   * Usually built by `node()`. Its `componentType` has to be the name under which the package
   * registers its class, or under which the loader registers it, as with the share button.
   */
  node: Record<string, unknown>
  /**
   * The template type spells out `document_data`, `design_data`, `theme_data` and
   * `behaviors_data`. A row gives just the tables its component needs, down to `{}` for the share
   * button. The keys inside a table are bare ids, without the "#" of the queries.
   */
  data: Partial<Record<`${'document' | 'design' | 'theme' | 'behaviors'}_data` | 'component_properties', Items>>
  /** The application's entry in the application table. */
  clientSpecMap?: Items
  /** What the visitor must see. */
  visitor: string
}

/**
 * The visitor texts count with these sizes. The gallery's box of 320 by 210 with two columns, two
 * rows and a margin of 10 leaves (320 - 10) / 2 = 155 by (210 - 10) / 2 = 100 pixels for a
 * picture.
 */
const layout = (width: number, height: number) => ({
  x: 20,
  y: 40,
  width,
  height,
  scale: 1,
  rotationInDegrees: 0,
  fixedPosition: false,
})

/**
 * `rest` is spread last, so it replaces the defaults: the strip turns `type` into `Container`. The
 * merge is shallow, so a `layout` in `rest` has to be a whole box, as `layout()` makes it. The
 * subscribe form passes none and stays 300 by 200.
 */
const node = (id: string, componentType: string, rest: object) => ({
  id,
  type: 'Component',
  componentType,
  styleId: '',
  layout: layout(300, 200),
  ...rest,
})

/**
 * Turns a list into a table keyed by each item's own id, which keeps key and `id` equal. Of two
 * items with the same id the later one wins. `metaData` comes after the spread and so replaces one
 * that an item brings.
 */
const items = (...list: { id: string; type: string; [field: string]: unknown }[]): Items =>
  Object.fromEntries(list.map(item => [item.id, { ...item, metaData: { isPreset: false, schemaVersion: '1.0' } }]))

/**
 * The id goes in without "#", while whoever refers to the picture writes it with one. `rest`
 * overrides the defaults: the strip's picture is 2000 by 1250 instead of 1500 by 1000.
 */
const image = (id: string, uri: string, rest: object = {}) => ({
  id,
  type: 'Image',
  uri,
  width: 1500,
  height: 1000,
  title: '',
  description: '',
  ...rest,
})

/**
 * The keys are the names under which the route serves the files, but a module's own name can
 * differ: the row `Gallery` asks for `quvui.Gallery`. So take what to load from `packages`, not
 * from the key.
 */
export const served: Record<string, ServedPackage> = {
  rssButton: {
    packages: ['rssButton'],
    node: node('comp-rss', 'wysiwyg.common.components.rssbutton.viewer.RSSButton', {
      styleId: 'style-rss',
      layout: layout(40, 40),
      dataQuery: '#dataItem-rss',
    }),
    data: {
      document_data: items(
        { id: 'dataItem-rss', type: 'RssButton', image: '#rssIcon', link: '#rssLink' },
        image('rssIcon', 'jug.jpg', { alt: 'RSS' }),
        { id: 'rssLink', type: 'ExternalLink', url: 'https://example.org/feed.xml', target: '_blank' },
      ),
      theme_data: {
        'style-rss': {
          id: 'style-rss',
          skin: 'wysiwyg.common.components.rssbutton.viewer.skins.RSSButtonSkin',
          style: { properties: {} },
        },
      },
    },
    visitor: 'A picture of 40 by 40 pixels. A click opens the feed in a new window.',
  },

  facebookShare: {
    packages: ['facebookShare'],
    // This component has neither data nor properties.
    node: node('comp-share', 'wysiwyg.viewer.components.FacebookShare', {
      skin: 'skins.core.VerySimpleSkin',
      layout: layout(90, 28),
    }),
    data: {},
    visitor: 'A button "Share". A click opens a small window that shares this page.',
  },

  Gallery: {
    packages: ['quvui.Gallery'],
    node: node('comp-gallery', 'quvui.Gallery', {
      skin: 'quvui.Gallery',
      layout: layout(320, 210),
      dataQuery: '#dataItem-gallery',
      propertyQuery: 'propItem-gallery',
    }),
    data: {
      // "#gone" is a picture that was deleted. The list still names it.
      document_data: items(
        { id: 'dataItem-gallery', type: 'ImageList', items: ['#fish', '#gone', '#chips', '#peas'] },
        image('fish', 'bowls.jpg', { title: 'Fish &amp; chips' }),
        image('chips', 'cups.jpg'),
        image('peas', 'plates.jpg', { crop: { x: 0, y: 0, width: 400, height: 900 } }),
      ),
      component_properties: items({
        id: 'propItem-gallery',
        type: 'MatrixGalleryProperties',
        numCols: 2,
        maxRows: 2,
        margin: 10,
      }),
    },
    visitor: 'Three pictures of 155 by 100 pixels, two above and one below, 10 pixels apart.',
  },

  subscribeForm: {
    packages: ['subscribeForm'],
    node: node('comp-subscribe', 'wysiwyg.common.components.subscribeform.viewer.SubscribeForm', {
      skin: 'wysiwyg.common.components.subscribeform.viewer.skins.SubscribeFormSkin',
      dataQuery: '#dataItem-subscribe',
      propertyQuery: 'propItem-subscribe',
    }),
    data: {
      document_data: items({ id: 'dataItem-subscribe', type: 'SubscribeForm' }),
      component_properties: items({ id: 'propItem-subscribe', type: 'SubscribeFormProperties' }),
    },
    visitor: 'A field for the e-mail address and a button "Subscribe". Sending thanks the visitor.',
  },

  stripContainer: {
    packages: ['stripContainer', 'backgroundCommon'],
    node: node('comp-strip', 'wysiwyg.viewer.components.StripContainer', {
      type: 'Container',
      skin: 'wysiwyg.viewer.skins.stripContainer.DefaultStripContainer',
      layout: layout(980, 400),
      designQuery: '#design-strip',
      components: [],
    }),
    data: {
      design_data: items(
        { id: 'design-strip', type: 'MediaContainerDesignData', background: '#background-strip' },
        {
          id: 'background-strip',
          type: 'BackgroundMedia',
          mediaRef: '#sea',
          color: '{color_11}',
          colorOpacity: 1,
          fittingType: 'fill',
          alignType: 'center',
        },
        image('sea', 'bay.jpg', { width: 2000, height: 1250 }),
      ),
    },
    visitor: 'A strip across the whole window, 400 pixels high and filled by the picture, without gaps beside it.',
  },

  tpaGalleries: {
    packages: ['tpaGalleries'],
    node: node('comp-masonry', 'tpa.viewer.components.Masonry', {
      skin: 'wysiwyg.viewer.skins.TPAWidgetSkin',
      layout: layout(600, 400),
      dataQuery: '#dataItem-masonry',
    }),
    data: {
      document_data: items({ id: 'dataItem-masonry', type: 'TPAWidget', applicationId: '13', widgetId: 'masonry' }),
    },
    clientSpecMap: {
      // The table's keys are texts, the entries' ids are numbers.
      13: {
        applicationId: 13,
        appDefinitionId: 'gallery-app',
        appDefinitionName: 'Masonry',
        type: 'public',
        instance: 'signature.eyJpbnN0YW5jZUlkIjoiZ2FsbGVyeSJ9',
        widgets: {
          masonry: {
            widgetId: 'masonry',
            widgetUrl: '//galleries.example.org/masonry?theme=light',
            mobileUrl: '//galleries.example.org/masonry/mobile',
          },
        },
      },
    },
    visitor: 'A frame of 600 by 400 pixels with the application. Its address keeps "theme=light" and adds width=600.',
  },
}
