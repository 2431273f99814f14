// Log-in through another service. Its window belongs to the members' service, on the site's own address: it delivers a
// token, or has let the member in already.
import { isRecord } from '../../helpers/records'
import { windowObject } from '../../view-model/input/browser'
import { input, type ViewerSite } from '../../view-model/input/inputModel'
import { dialogNodes, type DialogType } from './dialogNodes'
import { dialogLanguage } from './dialogs'
import { letIn } from './flows'
import { ask, providerAddress, Refused, type Body } from './service'
import { BLOCKED_WINDOW } from './texts'

export const providers = { google: 'Google', facebook: 'Facebook' } as const
export type Provider = keyof typeof providers

export interface ProviderAnswer {
  provider: Provider
  token?: string
  payload?: Body
  window: Window
}

const MESSAGE = 'quv-social-login'
const LOOK = 500

/** Nothing when the visitor closes the window. It has to open within his click, or browsers block it. */
export function askProvider(site: ViewerSite, provider: Provider): Promise<ProviderAnswer | undefined> {
  const page = site.$read(windowObject)!
  const opened = page.open(site.$read(providerAddress)(provider), MESSAGE, 'popup,width=480,height=620')
  if (!opened) return Promise.reject(new Refused(BLOCKED_WINDOW))
  return new Promise(resolve => {
    const end = (answer?: ProviderAnswer): void => {
      page.removeEventListener('message', hear)
      clearInterval(timer)
      resolve(answer)
    }
    const hear = ({ source, origin, data }: MessageEvent): void => {
      if (source !== opened || origin !== page.location.origin || !isRecord(data) || data['src'] !== MESSAGE) return
      const { token, payload } = data
      if (typeof token === 'string') end({ provider, token, window: opened })
      else if (isRecord(payload)) end({ provider, payload, window: opened })
    }
    const timer = setInterval(() => opened.closed && end(), LOOK)
    page.addEventListener('message', hear)
  })
}

/** The window has done its work, whatever becomes of the token. */
const revoke = (site: ViewerSite, { window, provider }: ProviderAnswer): void =>
  window.postMessage({ src: MESSAGE, type: provider, action: 'revoke' }, site.$read(windowObject)!.location.origin)

async function exchange(site: ViewerSite, answer: ProviderAnswer, privacyStatus: string): Promise<Body> {
  const { viewerModel, quvBiSession } = site.$model
  const dialog = site.$read(input('SiteMembersAspect/dialogOptions'))?.dialogType as DialogType
  try {
    const { payload } = await ask(site, 'handleOauthToken', {
      svSession: viewerModel?.sessionInfo?.svSession, visitorId: quvBiSession?.visitorId, token: answer.token,
      provider: answer.provider,
      mode: dialogNodes[dialog]?.id, lang: site.$read(dialogLanguage), privacyStatus,
    })
    return isRecord(payload) ? payload : {}
  } finally {
    revoke(site, answer)
  }
}

export const logInThrough = (site: ViewerSite, answer: ProviderAnswer, privacyStatus: string): Promise<void> =>
  letIn(site, { interaction: 'members-social-app-login', event: 'Log in', way: answer.provider }, async () => {
    const payload = answer.payload ?? (await exchange(site, answer, privacyStatus))
    const { smSession, siteMemberDto } = payload as { smSession?: { sessionToken?: string }; siteMemberDto?: object }
    // The other service knows the address.
    return { sessionToken: smSession?.sessionToken, member: { ...siteMemberDto, emailVerified: true } }
  })
