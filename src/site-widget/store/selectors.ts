// What follows from the state.
import { colorationDecision, getRgbA, mixed, readable } from '../look/colors'
import { type AvatarProp, avatarWithKey, ownImage } from '../view/avatars'
import { onNewMessageBehaviour, windowPosition } from './settings'
import type { ChatState, HeaderTexts } from './state'

const DEFAULT_FONT = '"Avenir-LT-W01_35-Light1475496", sans-serif'

export const hasExperiment = ({ experiments }: ChatState, name: string): boolean =>
  Boolean(Object.hasOwn(experiments, name) && experiments[name])

export const isMobile = ({ deviceType }: ChatState): boolean => deviceType === 'mobile'
/** On phones, responsive sites have the chat's button in a corner. */
export const isResponsiveMobile = (state: ChatState): boolean => isMobile(state) && state.isResponsive
/** Others have it in their bar of quick actions. The page then shows the chat over the whole window, or not at all. */
export const isQuickAction = (state: ChatState): boolean => isMobile(state) && !state.isResponsive
export const isAway = ({ availabilityStatus }: ChatState): boolean => availabilityStatus === 'away'

/** The page puts the frame into the same corner. */
export const isInLeftCorner = ({ editorSettingsLayout }: ChatState): boolean =>
  editorSettingsLayout.position === windowPosition.BOTTOM_LEFT

export function shouldShowChat(state: ChatState): boolean {
  const { isInTemplate, viewMode, visibilitySettings, chatOnPage, hasMessages } = state
  const { editorVisibility, publicVisibility, chatOnboarded } = visibilitySettings
  // Who chooses a template wants to see all that it has.
  if (isInTemplate) return true
  if (viewMode === 'editor' || viewMode === 'preview') return Boolean(editorVisibility)
  // Who has messages finds them on every page.
  return Boolean((chatOnPage || hasMessages) && publicVisibility && chatOnboarded)
}

/** In a template nobody could answer yet. The chat only shows how it looks. */
export const isForShow = ({ isInTemplate, viewMode, visibilitySettings }: ChatState): boolean =>
  isInTemplate && viewMode === 'site' && !visibilitySettings.chatOnboarded

/** The conversation in the window: that with the owner, unless another one was asked for. */
export const selectRoomId = ({ currentChatroom, businessChatRoomId }: ChatState): string =>
  currentChatroom?.id || businessChatRoomId

export const selectPrimaryColor = ({ colors }: ChatState): string =>
  colorationDecision({ ...colors, userChoice: colors.primaryColor, defaultColor: colors.color8 })

/** The same for letters and lines. */
export function selectAccentColor(state: ChatState): string {
  const primary = selectPrimaryColor(state)
  return readable(primary, mixed(primary, 0.1))
}

export const selectTextColor = ({ colors }: ChatState): string =>
  colorationDecision({
    userChoice: colors.textColor,
    addPanelColor: colors.addPanelTextColor,
    defaultColor: colors.color5,
    color1: colors.color1,
  })

/** The family that the designer has chosen, without the rest of "font:normal normal 400 16px/1.4em arial;". */
function familyOf({ fonts }: ChatState, text: 'header' | 'messages'): string {
  const font = fonts[text]
  const css = typeof font === 'string' ? font : font?.value
  return css?.replace(/^font-family:|^font:.*\/\S+ |;.*/g, '') || DEFAULT_FONT
}

export const isNotificationOnNewMessage = ({ editorSettingsBehaviour }: ChatState): boolean =>
  editorSettingsBehaviour.onNewMessage === onNewMessageBehaviour.SHOW_NOTIFICATION

/** Whether a card tells of messages. Elsewhere the chat opens, or the button bears a mark. */
export const showsCards = (state: ChatState): boolean =>
  isMobile(state)
    ? isResponsiveMobile(state) && hasExperiment(state, 'specs.chat.MobileResponsiveNotifications')
    : isNotificationOnNewMessage(state)

export function selectAvatar({ editorSettingsDesign }: ChatState): AvatarProp {
  const { selectedImageOption, customImg } = editorSettingsDesign
  return ownImage(selectedImageOption, customImg?.[0]?.relativeUri) ?? avatarWithKey(selectedImageOption)
}

const translatedKeys: Readonly<Record<keyof HeaderTexts, string>> = {
  onlineTitle: 'header_online_title',
  onlineMessage: 'header_online_message',
  offlineTitle: 'header_offline_title',
  offlineMessage: 'header_offline_message',
  offlineChatMessage: 'header_offline_chat-message',
}
/** The owner's texts, in the visitor's language if he has translated them. */
export function selectHeaderTexts({
  editorSettingsTexts,
  localizedUserText,
  isPrimaryLanguage,
}: ChatState): HeaderTexts {
  const entries = Object.entries(translatedKeys).map(([name, key]) => {
    const translated = isPrimaryLanguage ? '' : localizedUserText[key]
    return [name, translated || editorSettingsTexts[name as keyof HeaderTexts] || '']
  })
  return Object.fromEntries(entries)
}

export type Theme = ReturnType<typeof selectTheme>
export function selectTheme(state: ChatState) {
  const [primary, accent] = [selectPrimaryColor(state), selectAccentColor(state)]
  // Of all grounds that texts stand on, the visitor's own messages are the darkest.
  const ground = mixed(primary, 0.3)
  const text = readable(selectTextColor(state), ground)
  // Many owners like white on a bright colour. Only what nobody could read is changed.
  const headerText = readable(state.colors.headerTextColor || '#ffffff', primary, 3)
  const radius = Number(state.editorSettingsDesign.selectedRadiusOption ?? 8)
  const borderRadius = Number.isNaN(radius) ? undefined : radius
  const fontFamily = familyOf(state, 'messages')
  return {
    widget: { borderRadius },
    room: {
      button: { background: primary, borderRadius, textColor: headerText },
      unreadAnchor: { color: getRgbA(primary, 0.7), strokeColor: getRgbA(primary, 0.5) },
      emojiPanel: { backgroundColor: getRgbA(text, 0.02), borderColor: primary },
      message: { background: getRgbA(primary, 0.3), borderRadius, textColor: text, button: { background: '#6072ff' } },
      background: getRgbA(primary, 0.1),
      pattern: state.backgroundPattern,
      timestamp: { color: readable(mixed(text, 0.45), ground) },
      typingIndication: { pointsColor: accent },
      fontFamily,
    },
    header: {
      background: primary,
      textColor: headerText,
      collapsedAsRounded: Boolean(state.editorSettingsLayout.collapsedAsRounded),
      fontFamily: familyOf(state, 'header'),
    },
    input: { color: text, opacityOnFocus: true },
    chatroomList: { fontFamily },
    messageNotification: { borderRadius, fontFamily, callToActionColor: accent, textColor: text },
    searchBox: { borderRadius, backgroundColor: getRgbA(text, 0.07), color: text },
    button: {
      borderRadius,
      enable: { backgroundColor: primary, color: headerText, borderColor: undefined },
      light: { backgroundColor: '#FFFFFF', color: primary, borderColor: primary },
      disable: { backgroundColor: '#969696', color: headerText, borderColor: undefined },
    },
  }
}
