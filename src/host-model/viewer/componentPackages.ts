// Which packages hold the class of a component type. Most types that don't come with the viewer have a package with
// their name.

/**
 * Stands before the name of a package of the hosting service when we have one with the same name. Ours lacks some of
 * its components.
 */
export const SERVED = 'served/'
/** Ours comes first, so that its components stay ours. */
const both = (name: string): string => `${name} ${SERVED}${name}`

/** The others, by the ends of their names. */
const rows: readonly [packages: string, types: string][] = [
  ['svgShape', 'PopupCloseIconButton VectorImage'],
  [both('svgShape'), 'viewer.components.BackToTopButton'],
  ['facebookComments', 'WFacebookComment'],
  ['verticalAnchorsMenu', 'VerticalAnchorsMenuItem'],
  ['linkBar', 'LinkBarItem'],
  ['radioButton radioGroup', 'RadioGroup'],
  ['checkbox checkboxGroup', 'CheckboxGroup'],
  ['backgroundCommon', 'bgMedia bgImage html5Video iframeVideo bgOverlay'],
  ['datePicker', 'Calendar Month Day'],
  ['contactForm', 'DynamicContactForm'],
  ['textArea', 'TextAreaInput'],
  ['loginSocialBar icon svgShape', 'LoginSocialBar'],
  ['loginSocialBar icon', 'LoginSocialButton'],
  ['paypalButton', 'PayPalButton'],
  ['svgCommon', 'svgPrimitive'],
  ['facebookLike', 'WFacebookLike'],
  ['rssButton', 'RSSButton'],
  ['tinyMenu loginSocialBar icon svgShape', 'TinyMenu TinyMenuMemberSection TinyMenuLanguageSection'],
  ['dorvo-components/popover', 'Popover'],
  ['inlinePopup', 'MenuContainer MenuToggle InlinePopupToggle'],
  ['audioPlayer audioCommon', 'AudioPlayer'],
  ['loginButton dialogs', 'LoginButton'],
  ['mediaControls svgShape', 'MediaOverlayControls'],
  [
    'mediaControls',
    'MediaControlPlay MediaControlFullscreen MediaControlVolume MediaControlProgress MediaControlTime ' +
      'MediaControlStoryboard',
  ],
  ['singleAudioPlayer audioCommon', 'SingleAudioPlayer'],
  ['quickActionBar', 'QuickActionBarItem'],
  ['stripSlideShowSlide boxSlideShowSlide', 'StripContainerSlideShowSlide'],
  ['stripContainer backgroundCommon', 'StripContainer'],
  ['exitMobileModeButton', 'ExitMobileMode'],
  [
    'tpaGalleries',
    'Masonry Accordion Impress Freestyle Collage Honeycomb StripShowcase StripSlideshow Thumbnails TPA3DGallery ' +
      'TPA3DCarousel',
  ],
  [
    'tpaComponents',
    'TPAWorker TPAWidget TPAGluedWidget TPASection TPAMultiSection TPAModal TPAPopup TPAPreloaderOverlay ' +
      'TPAUnavailableMessageOverlay',
  ],
  ['tpaNativeWidgets', 'TPAWidgetNative TPAWidgetNativeDeadcomp'],
  ['stripSlideShow', 'BoxSlideShow StripContainerSlideShow StateBox StateStrip'],
  ['imageZoom', 'ImageZoomDisplayer MediaZoom MobileMediaZoom TouchMediaZoom TouchMediaZoomItem SliderGallery'],
  ['verticalMenu comboBoxInput', 'VerticalMenu'],
  ['quvappsCore', 'integration.components.Icon integration.components.ImageButton Toggle ImageButtonWithText'],
  ['gridComponent', 'Grid'],
  [
    'dialogs',
    'NotificationDialog EnterPasswordDialog SignUpDialog MemberLoginDialog RequestPasswordResetDialog ' +
      'ResetPasswordDialog WelcomeDialog NoPermissionsToPageDialog EmailVerificationDialog ' +
      'SentConfirmationEmailDialog',
  ],
  [both('dialogs'), 'ErasableTextInput InputWithValidation'],
  ['controller', 'AppController'],
  [
    both('quvappsClassics'),
    'ColorOption TextOption MobileColorOption MobileTextOption NumericStepper OptionsListInput SelectOptionsList',
  ],
  ['quvFreemiumBanner', 'QuvFreemiumBanner2 QuvCoBrandingFreemiumBanner'],
  ['quvappsCore quvappsClassics', 'AppPart MediaRichText'],
  [`${both('quvappsCore')} ${both('quvappsClassics')}`, 'AppPartZoom'],
  ['quvappsCore quvappsBuilder', 'AppPart2'],
]

/** The packages of a component type. Each may build on those before it. */
export function getPackagesForComponent(type: string): readonly string[] {
  // Newer components are packages by themselves.
  if (type.startsWith('quvui.')) return [type]
  const row = rows.find(([, types]) => types.split(' ').some(end => type.endsWith(`.${end}`)))
  if (row) return row[0].split(' ')
  // `radioButton` for `inputs.RadioButton`
  const name = type.replace(/^.*\./, '').replace(/^./, sign => sign.toLowerCase())
  return /^(wysiwyg|quvapps)\./.test(type) ? [name] : []
}
