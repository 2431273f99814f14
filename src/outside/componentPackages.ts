// Which packages a component type needs, for packages that load others: the classes that the viewer brings along are
// packages of their own there. Some packages register their components only when they are asked to.

import { own } from '../helpers/records'
import { packagesByType } from '../host-model/viewer/componentPackages'

type Register = (type: string, definition: unknown, isWhole?: boolean) => unknown
type Callback = (
  loaded: any,
  registerComponent: Register,
  registerAspect: (name: string, aspect: unknown) => unknown,
) => void

const viewer = 'wysiwyg.viewer.components.'
const widgets = (packages: string, types: string): [string, readonly string[]][] =>
  types.split(' ').map(type => [viewer + type, packages.split(' ')])
const all = new Map([
  ...packagesByType,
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
    registerAspect(Aspect.aspectName, Aspect)
  },
  inlinePopup: parts(named('InlinePopup InlinePopupToggle MenuContainer MenuToggle')),
}

const getPackagesForComponent = (type: string): readonly string[] => all.get(type) ?? []
const allPackages = (): string[] => [...new Set([...all.values()].flat()), 'skins']
const getCallbackForRequiredPackage = (name: string): Callback => own(callbacks, name) ?? (() => {})
const packagesToCallbacks = (names: readonly string[]): Record<string, Callback> =>
  Object.fromEntries(names.map(name => [name, getCallbackForRequiredPackage(name)]))

export const componentPackages = {
  getPackagesForComponent,
  allPackages,
  packagesToCallbacks,
  getPackagesToCallbacksForComponent: (type: string) => packagesToCallbacks(getPackagesForComponent(type)),
  getAllPackagesForAllComponents: () => packagesToCallbacks(allPackages()),
  getCallbackForRequiredPackage,
}
