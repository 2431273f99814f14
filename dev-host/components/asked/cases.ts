// What packages do with the modules they ask for, where a name alone doesn't tell. `calls` run as they stand.
// `definitions` are components that a package registers, and what comes of them on a page.

/** The viewer's module of that name, as the loader hands it to a package. */
type Ask = (module: string) => any

export interface Call {
  claim: string
  sends: (ask: Ask) => unknown
  expects: unknown
}

export interface Definition {
  claim: string
  componentType?: string
  sends: (ask: Ask) => object
  expects: string
}

const keysOf = (ask: Ask) => ask('dorvo-components').dorvoTypesDefinitions
const skinBased = (ask: Ask) => ask('componentsCore').mixins.skinBasedComp

// Prop keys whose name and place in the tree are easily confused.
const propKeyCalls: Call[] = [
  'Browser.browser',
  'reportBI',
  'PublicModel.renderType',
  'Utils.logging.performance.now',
  'mobile.isZoomed',
  'Mobile.siteZoomRatio',
  'RendererModel.multilingual.currentLanguage',
  'Component.styleParam.textAlignment',
].map(key => ({
  claim: `the required form of ${key} stands for the same key`,
  sends: ask => key.split('.').reduce((record, name) => record[name], keysOf(ask)).isRequired.id,
  expects: key,
}))

export const calls: Call[] = [
  ...propKeyCalls,

  // Registries
  {
    claim: 'registrations are chained',
    sends: ask => {
      const registrar = ask('componentsCore').compRegistrar
      return registrar.register('case.One', { displayName: 'One' }).register('case.Two', {}) === registrar
    },
    expects: true,
  },
  {
    claim: 'a mixin for a type that comes later waits for it',
    sends: ask => {
      const registrar = ask('componentsCore').compRegistrar
      registrar.extend('case.Later', { statics: { extended: true } })
      registrar.register('case.Later', { displayName: 'Later', render: () => null })
      return registrar.getCompReactClass('case.Later').extended
    },
    expects: true,
  },
  {
    claim: 'the later skin of one name wins',
    sends: ask => {
      const { skinsMap } = ask('skins')
      skinsMap.addBatch({ 'case.Skin': { react: [], exports: { pad: 1 } } })
      skinsMap.addBatch({ 'case.Skin': { react: [], exports: { pad: 2 } } })
      skinsMap.addBatch(undefined)
      return ask('skins').params.getSkinExports('case.Skin')
    },
    expects: { pad: 2 },
  },
  {
    claim: 'a requirement that nobody checks any more can still be registered',
    sends: ask => {
      const registrar = ask('componentsCore').dataRequirementsCheckerRegistrar
      const checker = () => []
      registrar.registerCheckerForCompType('case.One', checker)
      return registrar.getCheckerForCompType('case.One') === checker
    },
    expects: true,
  },
  {
    claim: 'a behavior type without a handler gets one that does nothing',
    sends: ask => ask('coreUtils').behaviorHandlersFactory.getHandler('case').handle([], {}, {}),
    expects: undefined,
  },

  // Members of mixins, read from the record itself: no component, no props, no state
  {
    claim: 'a menu mixin flattens items without a component',
    sends: ask =>
      ask('componentsCore')
        .mixins.mobileDropDownMenuMixin.flattenMenuItems([
          { label: 'Food', items: [{ label: 'Fish', link: { type: 'PageLink' } }] },
        ])
        .map((item: { label: string }) => item.label),
    expects: ['Fish'],
  },
  {
    claim: 'the count of a menu item stands before the label in right-aligned text',
    sends: ask =>
      ask('componentsCore').mixins.mobileDropDownMenuMixin.getItemText({ label: 'News', displayCount: 4 }, 'right'),
    expects: '(4) News',
  },
  {
    claim: 'a component without a state has a public state',
    sends: ask => ask('dorvo-components').mixins.validatableMixin.getPublicState(null).shouldShowValidationIndication,
    expects: false,
  },
  {
    claim: 'a frame has 20 seconds to report that it lives',
    sends: ask => ask('tpaComponents').tpaMixins.tpaCompBase.ALIVE_TIMEOUT,
    expects: 20000,
  },
  {
    claim: 'two skin-based mixins with own styles never share a record',
    sends: ask => {
      const { customSkinBasedComp } = ask('componentsCore').mixins
      return customSkinBasedComp({}) === customSkinBasedComp({})
    },
    expects: false,
  },

  // Utilities
  {
    claim: 'mobile utilities of the core are about fonts, not devices',
    sends: ask => ask('coreUtils').mobileUtils.getMobileFontSize(29),
    expects: 27,
  },
  {
    claim: 'a link that misses its page renders as no link',
    sends: ask => ask('coreUtils').linkRenderer.renderLink({ type: 'PageLink' }, {}, { pageId: 'home' }),
    expects: {},
  },
  {
    claim: 'a menu item gives its page as a reference again',
    sends: ask =>
      ask('coreUtils').linkUtils.getRelevantLinkDataFromMenuItem({
        link: { type: 'PageLink', target: '_self', pageId: { id: 'c1dmp' } },
      }),
    expects: { type: 'PageLink', pageId: '#c1dmp' },
  },
  {
    claim: 'a mail address is trimmed',
    sends: ask => ask('coreUtils').linkUtils.getEmailLink({ recipient: ' fish@example.org ' }),
    expects: 'mailto:fish@example.org',
  },
  {
    claim: 'a theme colour in braces without opacity is transparent',
    sends: ask => ask('coreUtils').colorParser.getColor({ 11: '#FF0000' }, '{color_11}', 0),
    expects: 'transparent',
  },
  {
    claim: 'the names whose flag is set become a list of classes',
    sends: ask => ask('coreUtils').classNames({ open: true, late: 0, red: 'yes' }),
    expects: 'open red',
  },
  {
    claim: 'an address without a protocol gets that of the page, and any other keeps its own',
    sends: ask =>
      ['//a.example/b', 'a.example:80/b', 'http://a.example'].map(address =>
        ask('coreUtils').urlUtils.addProtocolIfMissing(address, 'https:'),
      ),
    expects: ['https://a.example/b', 'https://a.example:80/b', 'http://a.example'],
  },
  {
    claim: 'an address is written with the room for the consent that the page fills in later',
    sends: ask => {
      const { buildFullUrl, parseUrl } = ask('coreUtils').urlUtils
      const parsed = parseUrl('https://a.example/b?size=2#top')
      return buildFullUrl({ ...parsed, query: { ...parsed.query, 'consent-policy': '{{consentPolicy}}' } })
    },
    expects: 'https://a.example/b?size=2&consent-policy=%7B%7BconsentPolicy%7D%7D#top',
  },
  {
    claim: 'a path in a record is made on the way, and what is there stays',
    sends: ask => {
      const { ensurePath, setInPath, resolvePath, filter } = ask('coreUtils').objectUtils
      const record = { blog: { posts: { a: { likes: 1 } } } }
      ensurePath(record, ['blog', 'posts'])
      ensurePath(record, ['blog', 'tags'])
      setInPath(record, ['blog', 'posts', 'b', 'likes'], 5)
      const loved = filter(record, ({ likes }: { likes?: number }) => likes! > 2)
      return [record, resolvePath(record, ['blog', 'posts', 'a', 'likes']), resolvePath(record, ['none', 'a']), loved]
    },
    expects: [{ blog: { posts: { a: { likes: 1 }, b: { likes: 5 } }, tags: {} } }, 1, undefined, [{ likes: 5 }]],
  },
  {
    claim: 'a child stands in the middle of a content area',
    sends: ask => ask('coreUtils').contentAreaUtil.getContentAreaStyle(980, 0.5),
    expects: { marginLeft: 'calc((100% - 980px) * 0.5)' },
  },
  {
    claim: 'version 1.10 follows 1.9',
    sends: ask => ask('coreUtils').versionUtils.versionGreaterEqual('1.10', '1.9'),
    expects: true,
  },
  {
    claim: 'a query value that is no text is left out of a frame address',
    sends: ask =>
      new (ask('tpaComponents').common.TPAUrlBuilder)('https://app.example.org/widget?theme=light')
        .addWidth(300)
        .addHeight('200')
        .addLocale('')
        .build(),
    expects: 'https://app.example.org/widget?theme=light&height=200',
  },
  {
    claim: 'a gallery skin that nobody described takes no room',
    sends: ask => ask('galleriesCommon').utils.galleriesHelperFunctions.getSkinHeightDiff('case.NoSkin'),
    expects: 0,
  },
  {
    claim: 'a gallery with fewer pictures than places has one page',
    sends: ask => ask('componentsCore').utils.galleryPagingCalculations.getCounterText(0, 3, 2, 4),
    expects: '1/1',
  },
  {
    claim: 'a child part carries the style of its parent and its own name',
    sends: ask =>
      ask('dorvo-components').utils.createChildComponentUtils.getChildStyleDataFromSkinPart(
        'image',
        { image: { skin: 'skins.core.ImageNewSkin' } },
        'style-rss',
      ),
    expects: { skin: 'skins.core.ImageNewSkin', styleId: 'style-rssimage' },
  },
  {
    claim: 'an image without an id gives an empty answer of the full shape',
    sends: ask => ask('image-client').getData('fill', { id: ' ' }, { width: 20, height: 20, htmlTag: 'img' }),
    expects: { uri: '', css: { img: {}, container: {} }, attr: { img: {}, container: {} } },
  },
  {
    claim: 'phones have a list of components of their own, and anchors among these',
    sends: ask => {
      const box = (id: string, y: number) => ({ id, componentType: 'Box', layout: { x: 0, y, width: 100, height: 50 } })
      const page = { id: 'p', components: [box('wide', 0)], mobileComponents: [box('above', 0), box('below', 60)] }
      const { createPageAnchors, createChildrenAnchors } = ask('coreUtils').layoutAnchors
      return [{ forceMobileStructure: true }, {}].flatMap(flags =>
        [createPageAnchors, createChildrenAnchors].map(create => Object.keys(create(page, {}, flags, {}))),
      )
    },
    expects: [['above', 'below'], ['above', 'below'], ['wide'], ['wide']],
  },
  {
    claim: 'a skin may write its rules itself, and gets the values and tools for that',
    sends: ask => {
      const skin = {
        params: { bg: 'BG_COLOR_ALPHA', fnt: 'FONT', gap: 'SIZE', none: 'BORDER_SIDES' },
        paramsDefaults: { bg: '#102030', fnt: 'normal normal 400 40px/1.4em arial', gap: 4, none: 'all' },
        css: { '%': 'color:red' },
        $render: (selector: string, { bg, fnt, gap, none }: Record<string, string>, tools: any) =>
          `${selector}{color:${bg};margin:${gap};font:${tools.clampFontSize(fnt, 10, 20)}}${selector}b{top:0${none}}`,
      }
      return ask('skins').skinsRenderer.createSkinCss(skin, { gap: 7 }, { color: [], font: [] }, 'r')
    },
    expects:
      '.r{color:rgba(16, 32, 48, 1);margin:7px;font:normal normal 400 20px/1.4em arial,helvetica,sans-serif;}.rb{top:0}',
  },
  {
    claim: 'a field without a label is at least 25 pixels high',
    sends: ask => ask('textCommon').labelUtils.measureComponentWithLabel({ inputHeight: 20 }, null, {}, false),
    expects: 25,
  },
  {
    claim: 'the label of a button is one line, as high as the button',
    sends: ask => {
      document.body.innerHTML = '<div id="ask" data-height="40"><p id="asklabel">Ask</p></div>'
      return ask('dorvo-components-layout').siteButtonLayout(document.getElementById('ask'))[1].changes
    },
    expects: { lineHeight: '40px' },
  },
]

export const definitions: Definition[] = [
  {
    claim: 'a measure may answer with a list of changes',
    sends: ask => ({
      mixins: [skinBased(ask)],
      measureComponent: (node: HTMLElement) => [
        { node, type: 'css', changes: { height: 40 } },
        { node, type: 'css', changes: {} },
        { node, type: 'data', changes: { lines: 2 } },
      ],
      getSkinProperties: () => ({}),
    }),
    expects: 'The element is 40 pixels high, in the measure map too. The change without entries does nothing.',
  },
  {
    claim: 'a measure may answer with a function, which writes later',
    sends: ask => ({
      propTypes: { id: keysOf(ask).Component.id.isRequired },
      mixins: [skinBased(ask)],
      measureComponent(this: { props: { id: string } }) {
        return (patchers: { css: (id: string, css: object) => void }) => patchers.css(this.props.id, { height: 40 })
      },
      getSkinProperties: () => ({}),
    }),
    expects: 'The element is 40 pixels high after the layout.',
  },
  {
    claim: 'a measure may answer with nothing',
    sends: ask => ({ mixins: [skinBased(ask)], measureComponent() {}, getSkinProperties: () => ({}) }),
    expects: 'The element keeps the size of its layout, and the components after it are laid out too.',
  },
  {
    claim: 'a component needs no state',
    sends: ask => ({ mixins: [skinBased(ask)], getSkinProperties: () => ({ '': { title: 'No state' } }) }),
    expects: 'The element has its title and no attribute data-state.',
  },
  {
    claim: 'an application mixin works without the frame around it',
    sends: ask => ({
      mixins: [skinBased(ask), ask('tpaComponents').tpaMixins.tpaCompApi],
      getSkinProperties(this: { getDeviceType: () => string; isCompListensTo: (kind: string) => boolean }) {
        return { '': { 'data-device': this.getDeviceType(), 'data-listens': String(this.isCompListensTo('SCROLL')) } }
      },
    }),
    expects: 'data-device is "desktop" and data-listens "false" for a component whose data names no application.',
  },
  {
    claim: 'a child of a type that no page has is rendered',
    sends: ask => ({
      mixins: [skinBased(ask), ask('componentsCore').mixins.createChildComponentMixin],
      propTypes: ask('dorvo-components').utils.dorvoTypesUtils.getDorvoTypesByDefinition(
        ask('dorvo-components').components.FiveGridLine,
      ),
      getSkinProperties(this: { createChildComponent: (...child: unknown[]) => unknown }) {
        const look = { skin: 'wysiwyg.viewer.skins.line.SolidLine', styleId: 'case-line' }
        const line = this.createChildComponent({ id: 'line' }, 'wysiwyg.viewer.components.FiveGridLine', look)
        return { '': { addChildren: [line] } }
      },
    }),
    expects: 'The line is inside the component. Its id is the component\'s id followed by "line".',
  },
  {
    claim: 'a child of an unknown type is left out',
    sends: ask => ({
      mixins: [skinBased(ask), ask('componentsCore').mixins.createChildComponentMixin],
      getSkinProperties(this: { createChildComponent: (...child: unknown[]) => unknown }) {
        const gone = this.createChildComponent({ id: 'gone' }, 'case.NoSuchType', { skin: '', styleId: '' })
        return { '': { title: 'Still here', addChildren: [gone] } }
      },
    }),
    expects: 'The component shows its title and no child. The console names the type.',
  },
  {
    claim: 'a component is given what its prop keys name',
    sends: ask => ({
      mixins: [skinBased(ask)],
      propTypes: {
        browser: keysOf(ask).Browser.browser,
        report: keysOf(ask).reportBI,
        renderType: keysOf(ask).PublicModel.renderType,
      },
      getSkinProperties(this: { props: { browser: { chrome?: boolean }; report: unknown; renderType: string } }) {
        const { browser, report, renderType } = this.props
        return { '': { title: `${renderType} ${typeof report} ${browser.chrome === true}` } }
      },
    }),
    expects: 'In Chrome the title is "fesk function true".',
  },
  {
    claim: "a layout function reads the component's data item, with its references resolved",
    componentType: 'wysiwyg.common.components.rssbutton.viewer.RSSButton',
    sends: ask => {
      ask('layout').registerPatcher(
        'wysiwyg.common.components.rssbutton.viewer.RSSButton',
        (
          id: string,
          patchers: { attr: (id: string, attributes: object) => void },
          _measureMap: unknown,
          { dataItem }: { dataItem: { image: { uri: string } } },
        ) => patchers.attr(id, { 'data-picture': dataItem.image.uri }),
      )
      return { mixins: [skinBased(ask)], getSkinProperties: () => ({}) }
    },
    expects: 'data-picture is the uri of the picture that the data item names by its id.',
  },
  {
    claim: "a layout function reads the component's design item",
    componentType: 'wysiwyg.viewer.components.MediaBox',
    sends: ask => {
      ask('layout').registerPatcher(
        'wysiwyg.viewer.components.MediaBox',
        (
          id: string,
          patchers: { attr: (id: string, attributes: object) => void },
          _measureMap: unknown,
          { designDataItem }: { designDataItem: { background: { type: string } } },
        ) => patchers.attr(id, { 'data-background': designDataItem.background.type }),
      )
      return { mixins: [skinBased(ask)], getSkinProperties: () => ({}) }
    },
    expects: 'data-background is "BackgroundMedia" for a box with a background.',
  },
  {
    claim: 'a component may wait until the page is drawn',
    sends: ask => ({
      mixins: [skinBased(ask)],
      getInitialState: () => ({ isOnPage: false }),
      componentDidMount(this: any) {
        this.callAfterRenderDone(() => this.setState({ isOnPage: document.getElementById(this.props.id) !== null }))
      },
      getSkinProperties(this: any) {
        return { '': { title: String(this.state.isOnPage) } }
      },
    }),
    expects: 'The title is "true".',
  },
  {
    claim: 'a component may read params that its skin lacks',
    sends: ask => ({
      mixins: [skinBased(ask), ask('componentsCore').mixins.skinInfo],
      getSkinProperties(this: any) {
        const { gap } = this.getParams(['gap'])
        const params = [
          gap,
          this.getParamFromDefaultSkin('gap'),
          this.getParamFromSkin('gap', 'skins.core.VerySimpleSkin'),
        ]
        return { '': { title: params.map(({ value }) => typeof value).join() } }
      },
    }),
    expects: 'The title is "undefined,undefined,undefined".',
  },
  {
    claim: 'a gallery that can play says whether it does, and whether its button is shown',
    sends: ask => ({
      mixins: [skinBased(ask), ask('galleriesCommon').mixins.galleryAutoPlayMixin],
      getSkinProperties: () => ({}),
    }),
    expects: 'Without pictures, data-state is "autoplayOff hidePlayButton".',
  },
  {
    claim: 'a text may have a root of its own, and can change its words by itself',
    sends: ask => ({
      mixins: [ask('dorvo-components').mixins.textCompMixin],
      convertCompDataTextToHTML: ({ compData }: { compData: { text: string } }) =>
        `<abbr title="${compData.text}"></abbr>`,
      getRootProps(this: any) {
        return { title: Object.values(this.getRootStyle({ top: 5, height: 20 })).join() }
      },
      componentDidMount(this: any) {
        this.updateHTML({ compData: { text: 'Later' } })
        this.forceUpdate()
      },
    }),
    expects: 'The title is "5,auto". Inside is an element with the title "Later".',
  },
  {
    claim: 'a measure may leave sizes to the browser, and may change what has no id',
    sends: ask => ({
      mixins: [skinBased(ask)],
      measureComponent: (node: HTMLElement) => [
        { node, type: 'css', changes: { height: 'auto', 'min-height': '' } },
        { node: node.firstChild, type: 'css', changes: { height: 15 } },
      ],
      getSkinProperties: () => ({
        '': { addChildren: [ask('dorvo-components').utils.createReactElement('hr', { key: 'line' })] },
      }),
    }),
    expects: 'The line in it is 15 pixels high. The components after it keep their places.',
  },
  {
    claim: 'a player reads how it stands in the window, and is told when that changes',
    sends: ask => ({
      mixins: [skinBased(ask)],
      propTypes: { sight: keysOf(ask).viewportStates, media: keysOf(ask).SiteAspects.mediaAspect },
      getInitialState: () => ({ told: {} }),
      componentDidMount(this: any) {
        const viewport = { callback: (told: object) => this.setState({ told }) }
        this.props.media.registerPlayer(this.props.id, { services: { viewport } })
      },
      getSkinProperties(this: any) {
        const [read, told] = [this.props.sight, this.state.told].map(sight => [sight?.in, sight?.out, sight?.ratio])
        return { '': { title: `${read} ${told}` } }
      },
    }),
    expects: 'Below the window, the title is "false,true,0 ,,". In the window it is "true,false,1 true,false,1".',
  },
  {
    claim: 'a component may draw a script, and hears when it has loaded',
    sends: ask => ({
      mixins: [skinBased(ask)],
      getInitialState: () => ({ heard: [] }),
      getSkinProperties(this: any) {
        const callback = (news: { fromCache: boolean }) =>
          this.setState({ heard: [...this.state.heard, news.fromCache] })
        const scriptData = { script: { NAME: 'Case', SRC: 'data:text/javascript,' }, callbacks: [{ callback }] }
        const { createReactElement } = ask('dorvo-components').utils
        const script = createReactElement(ask('components').scriptClass, { key: 'Case', id: 'Case', scriptData })
        return { '': { title: this.state.heard.join(), addChildren: [script] } }
      },
    }),
    expects: 'The title is "false". A second "false" or "true" would be one call too many.',
  },
  {
    claim: 'a component may register its measure itself',
    sends: ask => ({
      mixins: [skinBased(ask)],
      propTypes: { measureWith: keysOf(ask).Layout.registerLayoutFunc },
      componentDidMount(this: { props: { measureWith: Function }; refs: Record<string, HTMLElement> }) {
        this.props.measureWith(this.refs[''], (node: HTMLElement) => [{ node, type: 'css', changes: { height: 40 } }])
      },
      getSkinProperties: () => ({}),
    }),
    expects: 'The element is 40 pixels high.',
  },
]

/** Packages by their value. The loader gives the viewer exactly this. */
export const values = [
  {
    claim: 'a package may be the component itself',
    package: 'slideShowGallery',
    sends: { displayName: 'SlideShowGallery', render: () => null },
    expects: 'wysiwyg.viewer.components.SlideShowGallery is registered, with this very value.',
  },
  {
    claim: 'a package may carry its component under a name that says nothing',
    package: 'dorvo-components/popover',
    sends: { Component: { displayName: 'Popover', render: () => null } },
    expects: 'wysiwyg.viewer.components.Popover is registered, with the member Component.',
  },
  {
    claim: 'a package that only registers things has no value',
    package: 'icon',
    sends: undefined,
    expects: "The package counts as loaded, and the page doesn't wait for it.",
  },
]
