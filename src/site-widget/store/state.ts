// The state of the chat, and the actions that change it: a row for each. Creators and reducer follow from the rows.
import type { ChatroomRecord } from '../client/rooms'
import type { ChatMessage } from '../messages/message'
import type { Availability, ChatInitResult, Fonts, SiteColor } from '../start/page'
import type { AvatarProp } from '../view/avatars'

export type AvailabilityStatus = 'available' | 'away'
interface SenderData {
  id: string
  profileImage: string
  userName: string
}
export interface Chatroom {
  id: string
  name: string
  userId?: string
  avatar: AvatarProp
}
export interface HeaderTexts {
  onlineTitle: string
  onlineMessage: string
  offlineTitle: string
  offlineMessage: string
  offlineChatMessage: string
}
export interface DesignSettings {
  selectedImageOption?: string
  customImg?: readonly { relativeUri: string }[]
  selectedRadiusOption?: string
  selectedBackgroundPattern?: string
}
interface LayoutSettings {
  collapsedAsRounded?: boolean
  position?: string
}
export interface BehaviourSettings {
  onNewMessage?: string
  responseTimeEnabled?: boolean
  responseTimeSelected?: string
  pagesWithChat?: readonly string[]
}
type StyleColors = Readonly<Record<string, { value: string }>>

/** Messages that the visitor hasn't seen. The newest is the last one, and the conversation is its own. */
export interface News {
  messages: readonly ChatMessage[]
  room?: ChatroomRecord | undefined
}

export interface ChatState {
  shardId: string
  correlationId: string
  businessChatRoomId: string
  isChatSdkInit: boolean
  coreChatToken: string
  availabilityStatus: AvailabilityStatus | null
  isBranded: boolean
  colors: {
    color1?: string
    color5?: string
    color8?: string
    primaryColor?: string
    textColor?: string
    headerTextColor?: string
    addPanelColor?: string
    addPanelTextColor?: string
  }
  fonts: Fonts
  editorSettingsDesign: DesignSettings
  editorSettingsLayout: LayoutSettings
  editorSettingsTexts: Partial<HeaderTexts>
  editorSettingsBehaviour: BehaviourSettings
  visibilitySettings: { publicVisibility?: boolean; editorVisibility?: boolean; chatOnboarded?: boolean }
  viewMode: string
  socialChatEnabled: boolean
  businessChatEnabled: boolean
  showSocialListInEditor: boolean
  widgetExpanded: boolean
  currentChatroom: Chatroom | null
  allowInput: boolean
  hasMessages: boolean
  isLcfMandatory: { isMandatory: boolean; isContact: boolean }
  wasLeadCaptureFormFilled: boolean
  everExpanded: boolean
  unreadCount: number
  backgroundPattern: { asset?: string; backgroundSize?: string }
  chatOnPage: boolean
  news: News
  /** Whether the card with a new message is open. The frame must be large enough for it. */
  isNotificationShown: boolean
  /** What the page around the frame says about the site. */
  isResponsive: boolean

  // Nothing changes these.
  locale: string
  dateNumberFormat: string
  deviceType: string
  experimentsRaw: Readonly<Record<string, string>>
  experiments: Readonly<Record<string, string | boolean>>
  chatInitResult: Partial<ChatInitResult> & { availability?: Availability }
  widgetMode: string
  /** The site is shown as a template, and has no owner yet. */
  isInTemplate: boolean
  disableAutoMessages: boolean
  localizedUserText: Readonly<Record<string, string>>
  isPrimaryLanguage: boolean
  host: string
  widgetSenderIdentity: string
  widgetSenderData: readonly SenderData[]
}

/** The owner answers without name and picture. */
export const ANONYMOUS = 'ANONYMOUS'

export const initialState: ChatState = {
  shardId: '',
  correlationId: '',
  businessChatRoomId: '',
  isChatSdkInit: false,
  coreChatToken: '',
  availabilityStatus: null,
  isBranded: false,
  colors: {},
  fonts: {},
  editorSettingsDesign: {},
  editorSettingsLayout: {},
  editorSettingsTexts: {},
  editorSettingsBehaviour: {},
  visibilitySettings: {},
  viewMode: 'site',
  socialChatEnabled: false,
  businessChatEnabled: false,
  showSocialListInEditor: false,
  widgetExpanded: false,
  currentChatroom: null,
  allowInput: true,
  hasMessages: false,
  isLcfMandatory: { isMandatory: false, isContact: false },
  wasLeadCaptureFormFilled: false,
  everExpanded: false,
  unreadCount: 0,
  backgroundPattern: {},
  chatOnPage: false,
  news: { messages: [] },
  isNotificationShown: false,
  isResponsive: false,
  locale: 'en',
  dateNumberFormat: 'en',
  deviceType: 'desktop',
  experimentsRaw: {},
  experiments: {},
  chatInitResult: {},
  widgetMode: '',
  isInTemplate: false,
  disableAutoMessages: false,
  localizedUserText: {},
  isPrimaryLanguage: true,
  host: 'Quv',
  widgetSenderIdentity: ANONYMOUS,
  widgetSenderData: [],
}

interface Row<Type extends string, Field extends string, Value> {
  type: Type
  /** What the action's value is called in its record. */
  field: Field
  key?: keyof ChatState
  change(before: never, value: Value): unknown
}

/** The value takes the place of the old one. */
const replaced = <Type extends string, Field extends string, Key extends keyof ChatState>(
  type: Type,
  field: Field,
  key: Key,
): Row<Type, Field, ChatState[Key]> => ({ type, field, key, change: (_, value) => value })

/** The fields of the value take the places of the old ones. The others stay. */
const merged = <Type extends string, Field extends string, Key extends keyof ChatState>(
  type: Type,
  field: Field,
  key: Key,
): Row<Type, Field, Partial<ChatState[Key]> | undefined> => ({
  type,
  field,
  key,
  change: (before: object, value) => (value ? { ...before, ...value } : before),
})

/** Nothing changes but what follows from the action: see `effects.ts`. */
const told = <Type extends string, Field extends string, Value>(type: Type, field: Field): Row<Type, Field, Value> => ({
  type,
  field,
  change: before => before,
})

type Colors = ChatState['colors']
const siteColors = (before: Colors, colors: readonly SiteColor[] | undefined): Colors => {
  const known = Object.fromEntries((colors ?? []).map(({ reference, value }) => [reference, value]))
  return { ...before, color1: known['color-1'], color5: known['color-5'], color8: known['color-8'] } as Colors
}
const styleColors = (before: Colors, colors: StyleColors | undefined): Colors =>
  ({
    ...before,
    primaryColor: colors?.['primaryColor']?.value,
    textColor: colors?.['textColor']?.value,
    headerTextColor: colors?.['headerTextColor']?.value,
    addPanelColor: colors?.['primaryColor_addPanel']?.value,
    addPanelTextColor: colors?.['textColor_addPanel']?.value,
  }) as Colors

/** The actions, by the name of their creator. */
export const rows = {
  updateStyleParamsColors: { type: 'UPDATE_STYLE_PARAMS_COLORS', field: 'colors', key: 'colors', change: styleColors },
  updateStyleParamsFonts: merged('UPDATE_STYLE_PARAMS_FONTS', 'fonts', 'fonts'),
  updateSiteColors: { type: 'UPDATE_SITE_COLORS', field: 'colors', key: 'colors', change: siteColors },
  updateDesign: merged('UPDATE_DESIGN', 'design', 'editorSettingsDesign'),
  updateLayout: merged('UPDATE_LAYOUT', 'layout', 'editorSettingsLayout'),
  updateTexts: merged('UPDATE_TEXTS', 'texts', 'editorSettingsTexts'),
  updateBehaviour: merged('UPDATE_BEHAVIOUR', 'behaviour', 'editorSettingsBehaviour'),
  updateVisibilitySettings: merged('UPDATE_VISIBILITY_SETTINGS', 'settings', 'visibilitySettings'),
  updateViewMode: replaced('UPDATE_VIEW_MODE', 'viewMode', 'viewMode'),
  initChatSdk: told<'INIT_CHAT_SDK', 'start', ChatInitResult>('INIT_CHAT_SDK', 'start'),
  updateBusinessChatRoomId: replaced('UPDATE_BUSINESS_CHATROOM_ID', 'chatRoomId', 'businessChatRoomId'),
  updateShardId: replaced('UPDATE_SHARD_ID', 'shardId', 'shardId'),
  updateCorrelationId: replaced('UPDATE_CORRELATION_ID', 'correlationId', 'correlationId'),
  updateIsChatSdkInit: replaced('UPDATE_IS_CHAT_SDK_INIT', 'isInit', 'isChatSdkInit'),
  updateCoreChatToken: replaced('UPDATE_CORE_CHAT_TOKEN', 'coreChatToken', 'coreChatToken'),
  updateAvailabilityStatus: replaced('UPDATE_AVAILABILITY_STATUS', 'availabilityStatus', 'availabilityStatus'),
  updateIsBranded: replaced('UPDATE_IS_BRANDED', 'isBranded', 'isBranded'),
  updateSocialEnabled: replaced('UPDATE_SOCIAL_ENABLED', 'enabled', 'socialChatEnabled'),
  updateBusinessEnabled: replaced('UPDATE_BUSINESS_ENABLED', 'enabled', 'businessChatEnabled'),
  updateIsExpanded: replaced('UPDATE_IS_EXPANDED', 'isExpanded', 'widgetExpanded'),
  setCurrentChatroom: replaced('SET_CURRENT_CHATROOM', 'chatroom', 'currentChatroom'),
  updateShowSocialListInEditor: replaced('UPDATE_SHOW_SOCIAL_LIST_IN_EDITOR', 'shouldShow', 'showSocialListInEditor'),
  updateAllowInput: replaced('UPDATE_ALLOW_INPUT', 'allowInput', 'allowInput'),
  updateHasMessages: replaced('UPDATE_HAS_MESSAGES', 'hasMessages', 'hasMessages'),
  updateIsLcfMandatory: replaced('UPDATE_IS_LCF_MANDATORY', 'isLcfMandatory', 'isLcfMandatory'),
  updateEverExpanded: replaced('UPDATE_EVER_EXPANDED', 'everExpanded', 'everExpanded'),
  updateWasLeadCaptureFormFilled: replaced(
    'UPDATE_WAS_LEAD_CAPTURE_FORM_FILLED',
    'wasLeadCaptureFormFilled',
    'wasLeadCaptureFormFilled',
  ),
  realtimeGoOffline: told<'REALTIME_GO_OFFLINE', 'nothing', void>('REALTIME_GO_OFFLINE', 'nothing'),
  updateUnreadCount: replaced('UPDATE_UNREAD_COUNT', 'unreadCount', 'unreadCount'),
  updateBackgroundPattern: replaced('UPDATE_BACKGROUND_PATTERN', 'backgroundPattern', 'backgroundPattern'),
  setChatOnPage: replaced('UPDATE_CHAT_ON_PAGE', 'chatOnPage', 'chatOnPage'),
  updateNews: replaced('UPDATE_NEWS', 'news', 'news'),
  updateIsNotificationShown: replaced('UPDATE_IS_NOTIFICATION_SHOWN', 'isShown', 'isNotificationShown'),
  updateIsResponsive: replaced('UPDATE_IS_RESPONSIVE', 'isResponsive', 'isResponsive'),
} as const satisfies Record<string, Row<string, string, never>>

type Rows = typeof rows
type ValueOf<R> = R extends { change(before: never, value: infer Value): unknown } ? Value : never
export type ChatAction = {
  [Name in keyof Rows]: { type: Rows[Name]['type'] } & Record<Rows[Name]['field'], ValueOf<Rows[Name]>>
}[keyof Rows]
type Creators = {
  [Name in keyof Rows]: (
    value: ValueOf<Rows[Name]>,
  ) => { type: Rows[Name]['type'] } & Record<Rows[Name]['field'], ValueOf<Rows[Name]>>
}

export const actions = Object.fromEntries(
  Object.entries(rows).map(([name, { type, field }]) => [name, (value: unknown) => ({ type, [field]: value })]),
) as unknown as Creators

const byType = new Map<string, Row<string, string, unknown>>(
  Object.values(rows).map(row => [row.type, row as unknown as Row<string, string, unknown>]),
)

export function reducer(state: ChatState = initialState, action: { type: string }): ChatState {
  const row = byType.get(action.type)
  if (!row?.key) return state
  const before = state[row.key]
  const after = row.change(before as never, (action as Record<string, unknown>)[row.field])
  return after === before ? state : { ...state, [row.key]: after }
}
