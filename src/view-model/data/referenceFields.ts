// Which fields of a data item refer to other items of the same map, by map and type.
import { isRecord } from '../../helpers/records'
import type { DataMapName } from '../../model-runtime'

/**
 * `ref` resolves to the item or the list of items. `refOrId` does too, but gives the bare id if there is no such item.
 * A record holds the rules for the fields of a nested record.
 */
export type FieldRule = 'ref' | 'refOrId' | { readonly [field: string]: FieldRule }
type Fields = Readonly<Record<string, FieldRule>>

const refs = (...fields: string[]): Fields => Object.fromEntries(fields.map(field => [field, 'ref']))
const types = (names: string, fields: Fields): Record<string, Fields> =>
  Object.fromEntries(names.split(' ').map(name => [name, fields]))

const link = refs('link')
const terms = { termsOfUse: link, privacyPolicy: link, codeOfConduct: link }
const page: Fields = { ogImageRef: 'ref', pageBackgrounds: { desktop: refs('ref'), mobile: refs('ref') } }

export const referenceFields: Partial<Record<DataMapName, Record<string, Fields>>> = {
  document_data: {
    ...types(
      'ImageX SelectionTag CheckboxInput QuickActionBarItem SubscribeForm ContactForm DynamicContactForm ' +
        'GeoMapLocation LinkableButton StyledTextLinkHelper SvgShape VectorImage TagItem',
      link,
    ),
    ...types('SelectionTagsList SelectableList RadioGroup CheckboxGroup', refs('options')),
    ...types('StripColumnsContainer TextInput Repeater LightboxContainer ContainerData MediaBoxData', refs('a11y')),
    ...types('StripContainer StripContainerSlideShowSlide', refs('background')),
    ...types('ImageList LinkList ServiceList CustomMenu Tags', refs('items')),
    ...types('TPAWidget TPA TPASection TPAMultiSection', refs('tpaData')),
    ...types('Header Service', refs('image')),
    ...types('QuvVideo QuvVideoData', refs('posterImageRef')),
    ...types('CustomMenuDataRef MenuDataRef', refs('menuRef')),
    ...types('Page AppPage', page),
    MusicPlayerData: refs('audioRef', 'coverRef'),
    DrapelButton: refs('link', 'a11y'),
    VideoPlayer: refs('videoRef', 'logoRef'),
    BackgroundMedia: refs('mediaRef', 'imageOverlay'),
    Document: { ...refs('mainPage', 'pages', 'appStudioData'), smSettings: terms },
    SiteMembersData: terms,
    AppStudioData: refs('widgets', 'customDefinitions'),
    WidgetDescriptor: refs('rootCompId', 'variations'),
    VariationDescriptor: refs('rootCompId'),
    Image: refs('link', 'originalImageDataRef'),
    Bgimagestrip: refs('originalImageDataRef'),
    AnchorLink: { anchorDataId: 'refOrId', pageId: 'refOrId' },
    PageLink: { pageId: 'refOrId' },
    MediaRichText: refs('linkList', 'componentDataList'),
    MenuItem: refs('refId'),
    RichTextImage: refs('text', 'image'),
    BasicMenuItem: refs('link', 'items', 'iconRef'),
    CustomMenusCollection: refs('menus'),
    ImageButton: refs('link', 'defaultImage', 'hoverImage', 'activeImage'),
    FlashComponent: refs('placeHolderImage'),
    GeoMap: refs('locations'),
    LinkableFlashComponent: refs('link', 'placeHolderImage'),
    TinyMenu: refs('loginSocialBarRef', 'menuRef'),
    LoginSocialBar: refs('menuItemsRef', 'iconItemsRef'),
    MenuData: refs('menuButton', 'pages'),
    PagesGroupCollection: refs('groups'),
    PermaLink: refs('dataItemRef', 'correctPermaLinkRef'),
    StyledText: refs('linkList', 'a11y'),
    Table: refs('items', 'header', 'footer'),
    Video: refs('posterImage'),
    RssButton: refs('image', 'link'),
    ImageButtonWithText: refs('icon'),
  },
  design_data: {
    ...types('MediaContainerDesignData MediaPlayerDesignData', refs('background')),
    BackgroundMedia: refs('mediaRef', 'imageOverlay'),
    QuvVideo: refs('posterImageRef'),
    Video: refs('posterImage'),
    Image: refs('link', 'originalImageDataRef'),
    MediaControlsDesignData: refs('iconsDefaultDesign', 'icons'),
    ControlIconDesignData: refs('iconDesign'),
  },
  component_properties: { ColumnProperties: refs('background') },
  theme_data: {
    StylesInBreakpoint: refs('stylesInBreakpoints'),
    RefArray: refs('values'),
    BreakpointRelation: { breakpoint: 'refOrId', ref: 'ref' },
    VariantRelation: refs('from', 'to'),
    BreakpointsData: refs('values'),
  },
  transformations_data: { RefArray: refs('values'), VariantRelation: refs('from', 'to') },
  transitions_data: { RefArray: refs('values'), VariantRelation: refs('from', 'to') },
}

type Record_ = Readonly<Record<string, unknown>>

/** The same record with the items themselves in place of references. `find` gives a resolved item by its id. */
export function resolveFields<T extends Record_>(item: T, fields: Fields, find: (id: string) => unknown): T {
  const resolved: Record<string, unknown> = { ...item }
  for (const [field, rule] of Object.entries(fields)) {
    const value = item[field]
    if (typeof rule === 'object') {
      if (isRecord(value)) resolved[field] = resolveFields(value, rule, find)
    } else if (Array.isArray(value)) {
      resolved[field] = value.map(entry => resolveOne(entry, find)).filter(Boolean)
    } else if (value !== undefined) {
      resolved[field] = resolveOne(value, find) ?? (rule === 'refOrId' ? removeHash(value) : undefined)
    }
  }
  return resolved as T
}

/** The item that a reference names. A value that is a record already is the item itself. */
const resolveOne = (value: unknown, find: (id: string) => unknown): unknown =>
  typeof value === 'string' ? (value === '' ? undefined : find(removeHash(value) as string)) : value

export const removeHash = <T>(value: T): T =>
  typeof value === 'string' ? ((value[0] === '#' ? value.slice(1) : value) as T) : value
