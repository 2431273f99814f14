// Which packages a component type needs, for packages that load others: the classes that the viewer brings along are
// packages of their own there. Some packages register their components only when they are asked to.

import { type ComponentDefinition, compRegistrar } from '../componentsCore'
import { own } from '../helpers/records'
import { getPackagesForComponent, SERVED } from '../host-model/viewer'

type Register = (type: string, definition: ComponentDefinition, isWhole?: boolean) => unknown
type Callback = (
  loaded: any,
  registerComponent: Register,
  registerAspect: (name: string, aspect: unknown) => unknown,
) => void

const viewer = 'wysiwyg.viewer.components.'
const common = 'wysiwyg.common.components.'
/** For types whose name follows a part with the same name in small letters, which takes the place of the star. */
const folders = `${common}*.viewer.`
/** The types whose packages are those that the viewer asks for. */
const sameTypes: readonly [prefix: string, types: string][] = [
  [
    viewer,
    'AdminLoginButton WTwitterFollow FacebookShare VKShareButton ItunesButton inputs.FileUploader ' +
      'PopupCloseTextButton Displayer MatrixGallery SiteRegionContainer Repeater inputs.RadioButton ' +
      'documentmedia.DocumentMedia Icon GoogleMap SoundCloudWidget TwitterFeed FlickrBadgeWidget ExpandableMenu ' +
      'WGooglePlusOne PinterestFollow WTwitterTweet HtmlComponent MediaPlayer SlideShowGallery BoxSlideShowSlide ' +
      'PopupContainer MessageView FlashComponent MobileActionsMenu inputs.Checkbox Table EbayItemsBySeller ' +
      'svgshape.SvgShape PopupCloseIconButton VectorImage BackToTopButton WFacebookComment LinkBar LinkBarItem ' +
      'inputs.RadioGroup inputs.CheckboxGroup background.bgMedia background.bgImage background.html5Video ' +
      'background.iframeVideo background.bgOverlay inputs.DatePicker Calendar Month Day ContactForm ' +
      'DynamicContactForm inputs.TextAreaInput LoginSocialBar LoginSocialButton PayPalButton svgPrimitive ' +
      'WFacebookLike mobile.TinyMenu mobile.TinyMenuMemberSection mobile.TinyMenuLanguageSection Popover ' +
      'MenuContainer MenuToggle InlinePopup InlinePopupToggle AudioPlayer LoginButton MediaOverlayControls ' +
      'MediaControls MediaControlPlay MediaControlFullscreen MediaControlVolume MediaControlProgress ' +
      'MediaControlTime MediaControlStoryboard QuickActionBar QuickActionBarItem StripContainerSlideShowSlide ' +
      'StripContainer tpapps.TPA3DGallery tpapps.TPA3DCarousel tpapps.TPAWidget tpapps.TPAGluedWidget ' +
      'tpapps.TPASection tpapps.TPAMultiSection tpapps.TPAModal tpapps.TPAPopup tpapps.TPAPreloaderOverlay ' +
      'tpapps.TPAUnavailableMessageOverlay tpapps.TPAWidgetNative tpapps.TPAWidgetNativeDeadcomp BoxSlideShow ' +
      'StripContainerSlideShow StateBox StateStrip MediaZoom MobileMediaZoom TouchMediaZoom TouchMediaZoomItem ' +
      'SliderGallery ImageButtonWithText Grid dialogs.NotificationDialog dialogs.EnterPasswordDialog ' +
      'inputs.ErasableTextInput dialogs.siteMemberDialogs.SignUpDialog ' +
      'dialogs.siteMemberDialogs.MemberLoginDialog dialogs.siteMemberDialogs.RequestPasswordResetDialog ' +
      'dialogs.siteMemberDialogs.ResetPasswordDialog dialogs.siteMemberDialogs.WelcomeDialog ' +
      'dialogs.siteMemberDialogs.NoPermissionsToPageDialog dialogs.siteMemberDialogs.EmailVerificationDialog ' +
      'dialogs.siteMemberDialogs.SentConfirmationEmailDialog inputs.ColorOption inputs.TextOption ' +
      'QuvFreemiumBanner2 QuvCoBrandingFreemiumBanner QuvFreemiumBanner MediaRichText',
  ],
  [
    folders,
    'YouTubeSubscribeButton SkypeCallButton PinItPinWidget SubscribeForm ImageButton SpotifyPlayer ' +
      'SpotifyFollow BackToTopButton FacebookLikeBox PinterestPinIt DisqusComments RSSButton SingleAudioPlayer ' +
      'ExitMobileMode VerticalMenu',
  ],
  ['quvapps.integration.components.', 'inputs.TextArea Icon ImageButton Toggle AppPartZoom AppPart AppPart2'],
  [
    common,
    'verticalanchorsmenu.viewer.VerticalAnchorsMenu verticalanchorsmenu.viewer.VerticalAnchorsMenuItem ' +
      'NumericStepper inputs.OptionsListInput inputs.SelectOptionsList',
  ],
  [
    'tpa.viewer.components.',
    'Masonry Accordion Impress Freestyle Collage Honeycomb StripShowcase StripSlideshow Thumbnails',
  ],
  [
    '',
    'tpa.viewer.classes.TPAWorker wysiwyg.components.imageZoom wysiwyg.components.ImageZoomDisplayer ' +
      'wysiwyg.components.viewer.inputs.InputWithValidation platform.components.AppController ' +
      'ecommerce.integration.components.MobileColorOption ecommerce.integration.components.MobileTextOption',
  ],
  [
    'quvui.',
    'RichTextBox ToggleSwitch Slider SearchBox Captcha Pagination AddressInput DrapelLine Tags RatingsInput ' +
      'TimePicker RatingsDisplay VideoPlayer LineShareButton MusicPlayer DrapelButton ProgressBar BarChart ' +
      'CustomElementComponent SignatureInput SelectionTagsList DrapelHorizontalMenu ImageX FeskComponent',
  ],
]
const same = sameTypes.flatMap(([prefix, types]) =>
  types.split(' ').map((name): [string, readonly string[]] => {
    const type = prefix.replace('*', name.toLowerCase()) + name
    return [type, getPackagesForComponent(type).filter(name => !name.startsWith(SERVED))]
  }),
)
const widgets = (packages: string, types: string): [string, readonly string[]][] =>
  types.split(' ').map(type => [viewer + type, packages.split(' ')])
const all = new Map([
  ...same,
  ...widgets('linkBar', 'LinkBar LinkBarItem'),
  ...widgets('comboBoxInput', 'inputs.ComboBoxInput'),
  ...widgets('stripContainer', 'StripContainer'),
  ...widgets('stripColumnsContainer', 'StripColumnsContainer'),
  ...widgets('languageSelector', 'LanguageSelector'),
  ...widgets('mediaContainer', 'MediaContainer HoverBox MediaBox Column'),
  ...widgets('matrixGallery imageZoom', 'MatrixGallery'),
  ...widgets('slideShowGallery imageZoom', 'SlideShowGallery'),
  ...widgets('loginSocialBar icon svgShape', 'LoginSocialButton'),
  ...widgets('stripSlideShow boxSlideShowSlide mediaContainer', 'StateBoxState StateBoxFormState StateStripState'),
  ['wysiwyg.common.components.verticalmenu.viewer.VerticalMenu', ['verticalMenu']] as [string, readonly string[]],
])

/** Registers the named parts of a package under their types. */
const parts =
  (types: Readonly<Record<string, string>>): Callback =>
  (loaded, registerComponent) => {
    for (const [name, type] of Object.entries(types)) registerComponent(type, loaded[name])
  }
const whole =
  (type: string): Callback =>
  (loaded, registerComponent) =>
    void registerComponent(viewer + type, loaded, true)
const named = (names: string): Record<string, string> =>
  Object.fromEntries(names.split(' ').map(name => [name, viewer + name]))

const callbacks: Readonly<Record<string, Callback>> = {
  facebookShare: whole('FacebookShare'),
  slideShowGallery: whole('SlideShowGallery'),
  svgShape: parts({
    svgShape: `${viewer}svgshape.SvgShape`,
    vectorImage: `${viewer}VectorImage`,
    popupCloseIconButton: `${viewer}PopupCloseIconButton`,
  }),
  imageZoom: parts({
    imageZoom: 'wysiwyg.components.imageZoom',
    imageZoomDisplayer: 'wysiwyg.components.ImageZoomDisplayer',
    mediaZoom: `${viewer}MediaZoom`,
    mobileMediaZoom: `${viewer}MobileMediaZoom`,
    touchMediaZoom: `${viewer}TouchMediaZoom`,
    touchMediaZoomItem: `${viewer}TouchMediaZoomItem`,
  }),
  'dorvo-components/popover': ({ Component, Aspect }, registerComponent, registerAspect) => {
    registerComponent(`${viewer}Popover`, Component)
    if (Aspect) registerAspect(Aspect.aspectName, Aspect)
  },
  inlinePopup: parts(named('InlinePopup InlinePopupToggle MenuContainer MenuToggle')),
}

const packagesFor = (type: string): readonly string[] => all.get(type) ?? []
const allPackages = (): string[] => [...new Set([...all.values()].flat()), 'skins']
const getCallbackForRequiredPackage = (name: string): Callback => own(callbacks, name) ?? (() => {})
const packagesToCallbacks = (names: readonly string[]): Record<string, Callback> =>
  Object.fromEntries(names.map(name => [name, getCallbackForRequiredPackage(name)]))

/** Registers the components of a package that has loaded and doesn't do so itself. Those of ours stay. */
export function registerPackage(name: string, loaded: unknown): void {
  const add: Register = (type, definition) => {
    if (definition && !compRegistrar.isRegistered(type)) compRegistrar.register(type, definition)
  }
  if (loaded) getCallbackForRequiredPackage(name)(loaded, add, () => {})
}

export const componentPackages = {
  getPackagesForComponent: packagesFor,
  allPackages,
  packagesToCallbacks,
  getPackagesToCallbacksForComponent: (type: string) => packagesToCallbacks(packagesFor(type)),
  getAllPackagesForAllComponents: () => packagesToCallbacks(allPackages()),
  getCallbackForRequiredPackage,
}
