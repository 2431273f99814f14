// Which packages hold the class of a component type. Types that are not listed come with the viewer, or are a package
// by themselves.

const viewer = 'wysiwyg.viewer.components.'
const common = 'wysiwyg.common.components.'
/** For types whose name follows a part with the same name in small letters, which takes the place of the star. */
const folders = `${common}*.viewer.`
const lists = 'quvapps.integration.components.'
const galleries = 'tpa.viewer.components.'

/** Where the first field is empty, the package is named after the component. */
const rows: readonly [packages: string, prefix: string, types: string][] = [
  [
    '',
    viewer,
    'AdminLoginButton WTwitterFollow FacebookShare VKShareButton ItunesButton inputs.FileUploader ' +
      'PopupCloseTextButton Displayer MatrixGallery SiteRegionContainer Repeater inputs.RadioButton ' +
      'documentmedia.DocumentMedia Icon GoogleMap SoundCloudWidget TwitterFeed ' +
      'FlickrBadgeWidget ExpandableMenu WGooglePlusOne PinterestFollow WTwitterTweet HtmlComponent MediaPlayer ' +
      'SlideShowGallery BoxSlideShowSlide PopupContainer MessageView FlashComponent MobileActionsMenu ' +
      'inputs.Checkbox Table EbayItemsBySeller',
  ],
  [
    '',
    folders,
    'YouTubeSubscribeButton SkypeCallButton PinItPinWidget SubscribeForm ImageButton SpotifyPlayer SpotifyFollow ' +
      'BackToTopButton FacebookLikeBox PinterestPinIt DisqusComments',
  ],
  ['', lists, 'inputs.TextArea'],
  ['svgShape', viewer, 'svgshape.SvgShape PopupCloseIconButton VectorImage BackToTopButton'],
  ['facebookComments', viewer, 'WFacebookComment'],
  ['verticalAnchorsMenu', `${common}verticalanchorsmenu.viewer.`, 'VerticalAnchorsMenu VerticalAnchorsMenuItem'],
  ['linkBar', viewer, 'LinkBar LinkBarItem'],
  ['radioButton radioGroup', viewer, 'inputs.RadioGroup'],
  ['checkbox checkboxGroup', viewer, 'inputs.CheckboxGroup'],
  [
    'backgroundCommon',
    viewer,
    'background.bgMedia background.bgImage background.html5Video background.iframeVideo background.bgOverlay',
  ],
  ['linkBar', viewer, 'LinkBar LinkBarItem'],
  ['datePicker', viewer, 'inputs.DatePicker Calendar Month Day'],
  ['contactForm', viewer, 'ContactForm DynamicContactForm'],
  ['textArea', viewer, 'inputs.TextAreaInput'],
  ['loginSocialBar icon svgShape', viewer, 'LoginSocialBar'],
  ['loginSocialBar icon', viewer, 'LoginSocialButton'],
  ['paypalButton', viewer, 'PayPalButton'],
  ['svgCommon', viewer, 'svgPrimitive'],
  ['facebookLike', viewer, 'WFacebookLike'],
  ['rssButton', folders, 'RSSButton'],
  [
    'tinyMenu loginSocialBar icon svgShape',
    viewer,
    'mobile.TinyMenu mobile.TinyMenuMemberSection mobile.TinyMenuLanguageSection',
  ],
  ['dorvo-components/popover', viewer, 'Popover'],
  ['inlinePopup', viewer, 'MenuContainer MenuToggle InlinePopup InlinePopupToggle'],
  ['audioPlayer audioCommon', viewer, 'AudioPlayer'],
  ['loginButton dialogs', viewer, 'LoginButton'],
  ['mediaControls svgShape', viewer, 'MediaOverlayControls'],
  [
    'mediaControls',
    viewer,
    'MediaControls MediaControlPlay MediaControlFullscreen MediaControlVolume MediaControlProgress ' +
      'MediaControlTime MediaControlStoryboard',
  ],
  ['singleAudioPlayer audioCommon', folders, 'SingleAudioPlayer'],
  ['quickActionBar', viewer, 'QuickActionBar QuickActionBarItem'],
  ['stripSlideShowSlide boxSlideShowSlide', viewer, 'StripContainerSlideShowSlide'],
  ['stripContainer backgroundCommon', viewer, 'StripContainer'],
  ['exitMobileModeButton', folders, 'ExitMobileMode'],
  [
    'tpaGalleries',
    galleries,
    'Masonry Accordion Impress Freestyle Collage Honeycomb StripShowcase StripSlideshow Thumbnails',
  ],
  ['tpaGalleries', viewer, 'tpapps.TPA3DGallery tpapps.TPA3DCarousel'],
  ['tpaComponents', '', 'tpa.viewer.classes.TPAWorker'],
  [
    'tpaComponents',
    `${viewer}tpapps.`,
    'TPAWidget TPAGluedWidget TPASection TPAMultiSection TPAModal TPAPopup TPAPreloaderOverlay TPAUnavailableMessageOverlay',
  ],
  ['tpaNativeWidgets', `${viewer}tpapps.`, 'TPAWidgetNative TPAWidgetNativeDeadcomp'],
  ['stripSlideShow', viewer, 'BoxSlideShow StripContainerSlideShow StateBox StateStrip'],
  ['imageZoom', '', 'wysiwyg.components.imageZoom wysiwyg.components.ImageZoomDisplayer'],
  ['imageZoom', viewer, 'MediaZoom MobileMediaZoom TouchMediaZoom TouchMediaZoomItem SliderGallery'],
  ['verticalMenu comboBoxInput', folders, 'VerticalMenu'],
  ['quvappsCore', lists, 'Icon ImageButton Toggle'],
  ['quvappsCore', viewer, 'ImageButtonWithText'],
  ['gridComponent', viewer, 'Grid'],
  ['dialogs', viewer, 'dialogs.NotificationDialog dialogs.EnterPasswordDialog inputs.ErasableTextInput'],
  [
    'dialogs',
    `${viewer}dialogs.siteMemberDialogs.`,
    'SignUpDialog MemberLoginDialog RequestPasswordResetDialog ResetPasswordDialog WelcomeDialog ' +
      'NoPermissionsToPageDialog EmailVerificationDialog SentConfirmationEmailDialog',
  ],
  ['dialogs', '', 'wysiwyg.components.viewer.inputs.InputWithValidation'],
  ['controller', '', 'platform.components.AppController'],
  ['quvappsClassics', viewer, 'inputs.ColorOption inputs.TextOption'],
  [
    'quvappsClassics',
    '',
    'ecommerce.integration.components.MobileColorOption ecommerce.integration.components.MobileTextOption',
  ],
  ['quvappsClassics', common, 'NumericStepper inputs.OptionsListInput inputs.SelectOptionsList'],
  ['quvFreemiumBanner', viewer, 'QuvFreemiumBanner2 QuvCoBrandingFreemiumBanner QuvFreemiumBanner'],
  ['quvappsCore quvappsClassics', lists, 'AppPartZoom AppPart'],
  ['quvappsCore quvappsClassics', viewer, 'MediaRichText'],
  ['quvappsCore quvappsBuilder', lists, 'AppPart2'],
]

/** The package named after a component: `radioButton` for `inputs.RadioButton`. */
const ownName = (type: string): string => type.replace(/^.*\./, '').replace(/^./, sign => sign.toLowerCase())
export const packagesByType: ReadonlyMap<string, readonly string[]> = new Map(
  rows.flatMap(([packages, prefix, types]) =>
    types
      .split(' ')
      .map(type => [prefix.replace('*', type.toLowerCase()) + type, (packages || ownName(type)).split(' ')]),
  ),
)

/** Components that the hosting service serves to browsers in files of their own. The page doesn't wait for them. */
const servedAlone =
  'RichTextBox ToggleSwitch Slider SearchBox Captcha Pagination AddressInput DrapelLine Tags RatingsInput TimePicker ' +
  'RatingsDisplay VideoPlayer LineShareButton MusicPlayer DrapelButton ProgressBar BarChart CustomElementComponent ' +
  'SignatureInput SelectionTagsList DrapelHorizontalMenu ImageX FeskComponent'
const servedTypes = new Set(servedAlone.split(' ').map(name => `quvui.${name}`))

export const isServedAlone = (packageName: string): boolean => packageName.startsWith('quvui.')

/** The packages of a component type. Each may build on those before it. */
export const getPackagesForComponent = (type: string): readonly string[] =>
  servedTypes.has(type) ? [type] : (packagesByType.get(type) ?? [])
