// Members of the site: who is signed in, which pages they may see, and the dialogs on the way.
import type { Read } from '../../model-runtime'
import { feature } from '../../view-model/feature'
import { currentUrl, input } from '../../view-model/input/inputModel'
import { cookies } from '../../view-model/site/languages'
import { memberDialog } from '../../view-model/site/members'
import { isPrimaryPageAllowed } from '../../view-model/site/pages'

export interface DialogOptions {
  dialogType?: string
  language?: string
  languageToDisplay?: string
  initial?: boolean
  nextPageId?: string
  checkCommunityCheckbox?: boolean
}
export interface MemberDetails {
  name?: string
  email?: string
  attributes?: { nickname?: string; name?: string; imageUrl?: string }
}

/** The visitor came for a dialog. */
const isCalled = ($: Read): boolean => {
  const { forgotPasswordToken, showSignUpDialog } = $(currentUrl).query ?? {}
  return Boolean(forgotPasswordToken || showSignUpDialog || 'sm_ef' in $(cookies))
}
const waitingNavigation = input('NavigationBaseAspect/nextNavigationInfoForSM')

export const members = feature({
  state: {
    siteMember: {} as { details?: MemberDetails }, dialogOptions: null as DialogOptions | null,
    isSiteMembersDialogsOpenAllowed: undefined as boolean | undefined,
  },
  setters: { setDialogOptions: 'dialogOptions' },
  // A dialog is open, or one is called for, or the page may not be seen yet.
  wanted: ($): boolean => Boolean($(memberDialog) || isCalled($) || !$(isPrimaryPageAllowed) || $(waitingNavigation)),
  isAwaited: true,
  late: () => import('./late'),
  props: () => import('./props'),
})

/** What the visitor may see since he gave a password or signed in. */
export const pageAccess = feature({
  state: { approvedPasswordPages: {} as Record<string, boolean>, pagesJsonFileName: {} as Record<string, string> },
  setters: { setPageJsonFileName: 'pagesJsonFileName/*', setApprovedPasswordPage: 'approvedPasswordPages/*' },
})
