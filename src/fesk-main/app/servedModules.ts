// The addresses of the modules that the hosting service delivers, by their names.
import { joinURL } from '../../helpers/addresses/address'
import { FIXER_VERSION } from '../../helpers/addresses/siteAssets'
import { own } from '../../helpers/records'
import { createQueryReader } from './pageAddress'

/** For each module, its key in the site's `scriptsLocationMap` and its file. */
const placed: Record<string, readonly [place: string, file: string]> = {
  'dorvo-site-auth-module': ['dorvo-site-auth-module', 'dorvo-site-auth-module.bundle.min'],
  'vornash-browser-support': ['quv-code-platform', 'vornash-browser-support.min'],
  'quv-data-schemas-creator': ['quv-code-platform', 'quv-data-schemas-creator.min'],
}

/** Modules that are served by version: the one that is taken if the site names none, and the file. */
const published: Record<string, readonly [version: string, file: string]> = {
  // These bring stored pages up to date.
  'dorvo-data-fixer': [FIXER_VERSION, 'dist/dorvo-data-fixer'],
  'viewer-view-mode-json': ['1.278.0', 'dist/viewer-view-mode-json'],
  'drapel-dorvo-flatten': ['1.0.0', 'dist/drapel-dorvo-flatten'],
  // These are for applications in frames.
  'storage-bridge': ['latest', 'dist/statics/frame-listener.bundle.min'],
  'frame-rpc': ['latest', 'build/frame-rpc.min'],
}

/** The packages of the older line. Each is a file of its own. */
const packages = new Set(
  (
    'a11yTestKit adminLoginButton audioCommon audioPlayer backToTopButton backgroundCommon boxSlideShowSlide buttonCommon ' +
    'checkbox checkboxGroup comboBoxInput compDesignUtils compUtils components componentsCore ' +
    'componentsPreviewExtensions componentsPreviewLayer componentsSeoLayer contactForm controller core coreUtils ' +
    'dataFixer datePicker dateUtils dialogs displayer disqusComments documentMedia documentServices-dorvo ' +
    'ebayItemsBySeller editingRendererPlugins exitMobileModeButton expandableMenu facebookComments facebookLike ' +
    'facebookLikeBox facebookShare fileUploader flashComponent flickrBadgeWidget formCommon galleriesCommon ' +
    'googleMap gridComponent hostLibs htmlComponent icon imageButton imageZoom inlinePopup itunesButton ' +
    'languageSelector layout linkBar localEdit localSiteSerializer loginButton loginSocialBar matrixGallery ' +
    'mediaContainer mediaControls mediaPlayer mediaRichText memoizeAPI messageView mobileActionsMenu paypalButton ' +
    'pinItPinWidget pinterestFollow pinterestPinIt platformInit popupCloseTextButton popupContainer ' +
    'previewExtensionsCore privateServicesMock qaAutomation quickActionBar radioButton radioGroup render repeater ' +
    'rssButton dorvoHost dorvoPreview dorvoPreviewComponents dorvoProps singleAudioPlayer site-widgets ' +
    'siteRegionContainer skinExports skins skypeCallButton slideShowGallery socialCommon soundCloudWidget ' +
    'spotifyFollow spotifyPlayer stripColumnsContainer stripContainer stripSlideShow stripSlideShowSlide ' +
    'subscribeForm svgCommon svgShape table testUtils textArea textCommon thirdPartyAnalytics tinyMenu tpa tpaComponents ' +
    'tpaGalleries translationsUtils twitterFeed utils vKShareButton verticalAnchorsMenu verticalMenu wGooglePlusOne ' +
    'wTwitterFollow wTwitterTweet warmup warmupUtils quvCode quvCodeInit quvFreemiumBanner quvappsBuilder ' +
    'quvappsClassics quvappsCore quvappsLayout youTubeSubscribeButton'
  ).split(' '),
)
const packageAddress = (base: string, name: string): string => `${base}/dist/packages-bin/${name}/${name}.min`

type Page = Pick<Window, 'dorvoBase' | 'serviceTopology'>

/** The address of each module with a name of its own, because packages ask for each other by name. */
export const moduleAddresses = (page: Page): Record<string, string> =>
  Object.fromEntries(
    [...packages, ...Object.keys({ ...placed, ...published })].flatMap(name => {
      const address = servedAddress(name, page)
      return address ? [[name, address]] : []
    }),
  )

/** The packages that a developer names with "?debug=table,icon", or all. Their source is in files of its own. */
export const sourcesOfPackages = ({ dorvoBase, location }: Page & Pick<Window, 'location'>): SourcePackage[] => {
  const named = createQueryReader(location).getParameterByName('debug').split(',')
  const chosen = named.includes('all') ? [...packages] : named.filter(name => packages.has(name))
  return chosen.map(name => ({ name, location: `${dorvoBase}/packages/${name}/src/main`, main: name }))
}
/** The form in which the loader wants them. */
type SourcePackage = Record<'name' | 'location' | 'main', string>

/** The address of a module without its ending ".js". `undefined` if the service has no such module. */
export function servedAddress(name: string, { dorvoBase, serviceTopology }: Page): string | undefined {
  const { scriptsLocationMap, scriptsVersionsMap, staticServerUrl } = serviceTopology
  const at = (place: string, file: string): string | undefined => {
    const base = own(scriptsLocationMap, place)
    return base && joinURL(base, file)
  }
  if (packages.has(name)) return packageAddress(dorvoBase, name)
  const known = own(placed, name)
  if (known) return at(...known)
  const [version, file] = own(published, name) ?? []
  if (file && staticServerUrl)
    return joinURL(staticServerUrl, `unpkg/${name}@${own(scriptsVersionsMap, name) ?? version}/${file}`)
  // The newer components: each is a module of its own.
  const [, component] = /^quvui\.(\w+)$/.exec(name) ?? []
  if (component) return at('quv-ui-dorvo', `${component}.bundle.min`)
  const [, bundle] = /^quv-ui-dorvo\/([\w.-]+)$/.exec(name) ?? []
  return bundle && at('quv-ui-dorvo', bundle)
}
