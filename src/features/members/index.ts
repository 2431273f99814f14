// Members of the site: who is signed in, which pages they may see, and the dialogs on the way.
import { type Read, value } from '../../model-runtime'
import type { NavigationInfo, SessionInfo } from '../../page/records'
import { feature } from '../../view-model/feature'
import { windowObject } from '../../view-model/input/browser'
import { currentUrl, input, type ViewerSite } from '../../view-model/input/inputModel'
import { parts } from '../../view-model/joints'
import { latelyFrom } from '../../view-model/lately'
import { cookies } from '../../view-model/site/languages'
import { isLoggedIn, memberDialog, membersEntry } from '../../view-model/site/members'
import { closedPopup, isPrimaryPageAllowed } from '../../view-model/site/pages'
import { compData } from '../../view-model/structure/component'
import { compIdsByType } from '../../view-model/structure/structure'
import type { FrameComponent } from '../frameNotices'
import { TINY } from '../listMenus'

export interface DialogOptions {
  dialogType?: string | null
  notificationType?: string
  language?: string
  languageToDisplay?: string
  initial?: boolean
  nextPageId?: string
  nextNavigationInfo?: NavigationInfo
  pendingMemberId?: string
  /** The address that the visitor has typed in the dialog before. */
  email?: string | undefined
  checkCommunityCheckbox?: boolean
  /** The application that opened the dialog. */
  compId?: string
  appId?: string
  showLoginDialog?: boolean
  successCallback?(member?: MemberDetails): void
  cancelCallback?(): void
}
export interface MemberDetails {
  id?: string
  name?: string
  email?: string
  loginEmail?: string
  status?: string
  emailVerified?: boolean
  owner?: boolean
  attributes?: { nickname?: string; name?: string; imageUrl?: string }
}
interface MemberFrame extends FrameComponent {
  props: { id: string }
}
/** Older callers give a callback. Its second argument is the error code. */
export type Answer = (answer?: any, error?: unknown) => void
type LateCode = typeof import('./late')

/** Whether the address or a cookie asks for a dialog. */
const isCalled = ($: Read): boolean => {
  const { forgotPasswordToken, showSignUpDialog } = $(currentUrl).query ?? {}
  return Boolean(forgotPasswordToken || showSignUpDialog || 'sm_ef' in $(cookies))
}
const waitingNavigation = input('NavigationBaseAspect/nextNavigationInfoForSM')
/** Whether the menu of phones has a log-in bar. */
const hasMenuSection = ($: Read): boolean =>
  $(input('afterFirstClientRender')) &&
  ($(compIdsByType, TINY) ?? []).some(id => compData(id, $)?.['loginSocialBarRef'] !== undefined)

/** Whether the page is protected, but the code of the dialogs failed to load. */
const isDeadEnd = value($ => $(parts, 'SiteMembersAspect') === null && !$(isPrimaryPageAllowed))

const lately = latelyFrom(() => import('./late'))
/** The late code for programs, which get an answer in any case: their calls fail if it can't be loaded now. */
const lateNow = () => import('./late').catch(() => Promise.reject("The code for members couldn't be loaded."))
type FromCode = Pick<LateCode, 'loginUser' | 'registerUser' | 'authenticateSession'>
type ArgumentsOf<Name extends keyof FromCode> = FromCode[Name] extends (site: any, ...args: infer A) => any ? A : never
const atOnce = <Name extends keyof FromCode>(name: Name) =>
  async function (this: ViewerSite, ...args: ArgumentsOf<Name>): Promise<any> {
    return ((await lateNow())[name] as (site: ViewerSite, ...args: unknown[]) => unknown)(this, ...args)
  }
let count = 0

/** On Back, or when the browser opens its last tabs again, the page may be as it was before the log-in. */
async function greetReturned(site: ViewerSite): Promise<void> {
  const visitor = (await site.$read(windowObject)?.dynamicModel?.catch(() => {})) as Partial<SessionInfo> | null
  if (visitor?.siteMemberId && !site.$read(isLoggedIn)) site.$call('reloadClientSpecMap')
}

export const members = feature({
  state: {
    siteMember: {} as { details?: MemberDetails },
    dialogOptions: null as DialogOptions | null,
    isSiteMembersDialogsOpenAllowed: true,
    /** Whether the first page's dialog was opened, or isn't needed. */
    loaded: false,
    /** Whether the service has said which pages the member may see. */
    areGrantsKnown: false,
    memberDetailsChangeRegisteredComps: {} as Record<string, MemberFrame | undefined>,
    memberLoginCallbacks: {} as Record<string, (() => void) | undefined>,
  },
  setters: {
    setDialogOptions: 'dialogOptions',
    switchDialogType: 'dialogOptions/dialogType',
    setMemberDetails: 'siteMember/details',
    setLoaded: 'loaded',
    setAreGrantsKnown: 'areGrantsKnown',
    setMemberDetailsChangeRegisteredComps: 'memberDetailsChangeRegisteredComps/*',
    setMemberLoginCallback: 'memberLoginCallbacks/*',
  },
  functions: {
    /** Known details are returned and passed to the callback at once. */
    getMemberDetails(onSuccess?: Answer | null, onError?: Answer, isAnew = false): MemberDetails | undefined {
      const { details } = this.$model.SiteMembersAspect.siteMember
      if (!this.$read(isLoggedIn)) return undefined
      if (details && !isAnew) {
        onSuccess?.(details)
        return details
      }
      void lateNow()
        .then(({ fetchMemberDetails }) => fetchMemberDetails(this, isAnew))
        .then(
          member => onSuccess?.(member),
          error => onError?.(error.code ?? error),
        )
      return undefined
    },
    registerToMemberDetailsChange(component: MemberFrame): void {
      this.setMemberDetailsChangeRegisteredComps(component.props.id, component)
    },
    unRegisterMemberDetailsChange({ props }: MemberFrame): void {
      this.setMemberDetailsChangeRegisteredComps(props.id, undefined)
    },
    registerToUserLogin(callback: () => void): string {
      const id = `callback${++count}`
      this.setMemberLoginCallback(id, callback)
      return id
    },
    unRegisterToUserLogin(id: string): void {
      this.setMemberLoginCallback(id, undefined)
    },

    logout: lately(
      (flows, site, language?: string, _onSuccess?: Answer, onError?: Answer, options?: { navigateToPage?(): void }) =>
        flows.logOut(site, language, onError, options),
    ),
    showAuthenticationDialog: lately((flows, site, options?: DialogOptions) =>
      flows.showAuthenticationDialog(site, options),
    ),
    reportSiteMembersBi: lately((flows, site, event: string, data?: object) => flows.reportMembers(site, event, data)),
    authorizeMemberPages: lately((flows, site) => flows.authorizePages(site)),

    // For site code. Without a callback, the returned promise has the result.
    loginUser: atOnce('loginUser'),
    registerUser: atOnce('registerUser'),
    authenticateSession: atOnce('authenticateSession'),
  },
  // The code loads if a dialog is open or needed, if the page is protected, or to greet a new member.
  wanted: ($): boolean =>
    Boolean(
      $(memberDialog) ||
        isCalled($) ||
        !$(isPrimaryPageAllowed) ||
        $(closedPopup) ||
        $(waitingNavigation) ||
        hasMenuSection($) ||
        ($(isLoggedIn) && $(membersEntry)),
    ),
  isMissed: () => true,
  late: () => import('./late'),
  init(site) {
    site.$watch(input('afterFirstClientRender'), () => void greetReturned(site))
    let message: Element | undefined
    site.$watch(isDeadEnd, () => {
      const { document } = site.$read(windowObject) ?? {}
      if (!site.$read(isDeadEnd)) return message?.remove()
      if (!document) return
      message = document.createElement('div')
      document.body.prepend(message)
      site.$call('tellVisitor', message)
    })
  },
  packages: [
    'dialogs',
    'loginButton',
    'wysiwyg.viewer.components.LoginSocialBar',
    'wysiwyg.viewer.components.mobile.TinyMenuMemberSection',
  ],
  props: () => import('./props'),
})

/** The pages that the visitor has opened by a password or by signing in. */
export const pageAccess = feature({
  state: { approvedPasswordPages: {} as Record<string, boolean>, pagesJsonFileName: {} as Record<string, string> },
  setters: { setPageJsonFileName: 'pagesJsonFileName/*', setApprovedPasswordPage: 'approvedPasswordPages/*' },
})
