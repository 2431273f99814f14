// The owner's settings of the chat: what counts without them, and what the page brings at the start.

import type { SiteStyle } from '../start/page'
import type { Translate } from '../texts/texts'
import { actions, type BehaviourSettings, type ChatState, type HeaderTexts, initialState, reducer } from './state'

export const windowPosition = { BOTTOM_RIGHT: '1', BOTTOM_LEFT: '2' } as const
export const onNewMessageBehaviour = { SHOW_NOTIFICATION: 'showNotification', EXPAND: 'expand' } as const

/** Chats that were installed later tell how soon somebody answers. */
const responseTimesSince = new Date(2019, 10, 10).getTime()

/** `undefined` stands for no date. Templates have 0. */
export const hasResponseTime = (installed: number | undefined): boolean =>
  installed !== undefined && (installed === 0 || installed > responseTimesSince)

function defaultSettings(translate: Translate, installed: number | undefined) {
  const texts: HeaderTexts = {
    onlineTitle: translate('online.title'),
    onlineMessage: translate('online.message'),
    offlineTitle: translate('offline.title'),
    offlineMessage: translate('offline.message'),
    offlineChatMessage: translate('offline.chatMessage'),
  }
  const behaviour: BehaviourSettings = {
    onNewMessage: onNewMessageBehaviour.EXPAND,
    responseTimeEnabled: hasResponseTime(installed),
    responseTimeSelected: 'asap',
    pagesWithChat: ['*'],
  }
  return {
    texts,
    behaviour,
    design: { selectedImageOption: '2', selectedRadiusOption: '8', selectedBackgroundPattern: 'none' },
    layout: { collapsedAsRounded: false, position: windowPosition.BOTTOM_RIGHT },
  }
}

/** The settings with which the chat begins. Later ones are laid over them. */
export function startSettings(
  { styleParams, siteColors, publicData }: SiteStyle,
  translate: Translate,
  installed: number | undefined,
): ChatState {
  const { texts, behaviour, design, layout } = defaultSettings(translate, installed)
  const isRound = styleParams?.booleans?.['collapsedAsRounded'] === true
  return [
    actions.updateStyleParamsFonts(styleParams?.fonts),
    actions.updateSiteColors(siteColors),
    actions.updateStyleParamsColors(styleParams?.colors),
    actions.updateDesign({ ...design, ...publicData?.design }),
    actions.updateLayout({ ...layout, ...(isRound && { collapsedAsRounded: true }), ...publicData?.layout }),
    actions.updateTexts({ ...texts, ...publicData?.texts }),
    actions.updateBehaviour({ ...behaviour, ...publicData?.behaviour }),
  ].reduce(reducer, initialState)
}
