// Log-in through another service. The window that opens belongs to the members' service, on the site's own address. It
// returns a token, or has already signed the member in.
import { listen, tell } from '../../frames/door'
import { fromSocialLogin, given, SOCIAL_LOGIN, type ToSocialLogin } from '../../frames/protocol'
import { isRecord } from '../../helpers/records'
import { windowObject } from '../../view-model/input/browser'
import { input, type ViewerSite } from '../../view-model/input/inputModel'
import { type DialogType, dialogNodes } from './dialogNodes'
import { dialogLanguage } from './dialogs'
import { letIn } from './flows'
import { ask, type Body, providerAddress, Refused } from './service'
import { BLOCKED_WINDOW } from './texts'

export const providers = { google: 'Google', facebook: 'Facebook' } as const
type Provider = keyof typeof providers

interface ProviderAnswer {
  provider: Provider
  token?: string
  payload?: Body
  window: Window
}

const LOOK = 500

/**
 * Opens the other service's window, and resolves with its answer, or with nothing if the visitor closes it. It must be
 * called within a click, or browsers block the window.
 */
export function askProvider(site: ViewerSite, provider: Provider): Promise<ProviderAnswer | undefined> {
  const page = site.$read(windowObject)!
  const opened = page.open(site.$read(providerAddress)(provider), SOCIAL_LOGIN, 'popup,width=480,height=620')
  if (!opened) return Promise.reject(new Refused(BLOCKED_WINDOW))
  return new Promise(resolve => {
    const end = (answer?: ProviderAnswer): void => {
      endHearing()
      clearInterval(timer)
      resolve(answer)
    }
    const endHearing = listen(page, ({ source, origin, data }) => {
      if (source !== opened || origin !== page.location.origin || data?.src !== SOCIAL_LOGIN) return false
      const { token, payload } = given(fromSocialLogin, data)
      if (token !== undefined) end({ provider, token, window: opened })
      else if (payload) end({ provider, payload, window: opened })
      return true
    })
    const timer = setInterval(() => opened.closed && end(), LOOK)
  })
}

/** Tells the window that its token is no longer needed. */
function revoke(site: ViewerSite, { window, provider }: ProviderAnswer): void {
  const message: ToSocialLogin = { src: SOCIAL_LOGIN, type: provider, action: 'revoke' }
  tell(window, message, site.$read(windowObject)!.location.origin)
}

async function exchange(site: ViewerSite, answer: ProviderAnswer, privacyStatus: string): Promise<Body> {
  const { viewerModel, quvBiSession } = site.$model
  const dialog = site.$read(input('SiteMembersAspect/dialogOptions'))?.dialogType as DialogType
  try {
    const { payload } = await ask(site, 'handleOauthToken', {
      svSession: viewerModel?.sessionInfo?.svSession,
      visitorId: quvBiSession?.visitorId,
      token: answer.token,
      provider: answer.provider,
      mode: dialogNodes[dialog]?.id,
      lang: site.$read(dialogLanguage),
      privacyStatus,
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
    // The other service has verified the mail address.
    return { sessionToken: smSession?.sessionToken, member: { ...siteMemberDto, emailVerified: true } }
  })
