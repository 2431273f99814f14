// The state with which the chat begins.
import { queryOf } from '../../helpers/addresses/address'
import type { HostBridge } from '../host/bridge'
import { startSettings } from '../store/settings'
import type { ChatState } from '../store/state'
import { convertExperiments } from '../store/store'
import type { Translate } from '../texts/texts'
import type { ChatPage, LanguageSettings, SiteStyle } from './page'

export function readStart(
  page: Pick<Window, 'location'> & ChatPage,
  host: HostBridge,
  languages: LanguageSettings,
  siteStyle: SiteStyle,
  translate: Translate,
): ChatState {
  const { __SETTINGS__: settings, __EXPERIMENTS__: experiments = {}, __INSTALLATION_DATE__: installed } = page
  const query = queryOf(page.location.search)
  // The chat works without that date. It only decides whether the time until an answer is shown.
  const isInTemplate = host.isInTemplate()
  if (!isInTemplate && typeof installed !== 'number') console.error('Date must be an epoch millis number')
  const own = startSettings(siteStyle, translate, isInTemplate ? 0 : installed)
  const viewMode = host.getViewMode()
  return {
    ...own,
    visibilitySettings: {
      publicVisibility: settings.publicVisibility,
      editorVisibility: settings.editorVisibility,
      chatOnboarded: settings.chatOnboarded,
    },
    viewMode,
    locale: languages.lang,
    dateNumberFormat: languages.dateNumberFormat,
    deviceType: host.getDeviceType(),
    chatInitResult: page.__CHAT_INIT_RESULT__ ?? {},
    businessChatEnabled: settings.businessChatEnabled,
    socialChatEnabled: settings.socialChatEnabled,
    widgetSenderIdentity: settings.widgetSenderIdentity,
    widgetSenderData: (settings.widgetSenderData ?? []).map(({ userId, image, name }) => ({
      id: userId,
      profileImage: image,
      userName: name,
    })),
    isLcfMandatory: page.__IS_LCF_MANDATORY__ ?? { isMandatory: false, isContact: false },
    widgetMode: page.__WIDGET_MODE__ ?? '',
    isInTemplate,
    disableAutoMessages: Object.hasOwn(query, 'disableAutoMessages'),
    localizedUserText: page.__LOCALIZED_USER_TEXT__?.header ?? {},
    isPrimaryLanguage: languages.isPrimaryLanguage,
    chatOnPage: viewMode === 'standalone' || Boolean(own.editorSettingsBehaviour.pagesWithChat?.includes('*')),
    host: query['host'] || 'Quv',
    experimentsRaw: experiments,
    experiments: convertExperiments(experiments),
  }
}
