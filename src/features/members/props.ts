// The props of the log-in bar.
import { displayStyle } from '../../helpers/look/drawingStyle'
import { fitted, withTitle } from '../../helpers/markup/shownShape'
import { mapValues, type Read, value } from '../../model-runtime'
import type { DataItem } from '../../page/records'
import { isOpen } from '../../view-model/input/experiments'
import { input, serviceTopology } from '../../view-model/input/inputModel'
import { type MenuItem, menuTree, optionsFor } from '../../view-model/props/menus'
import { type ComponentProps, fields, handlers, type SiteProps, same } from '../../view-model/props/rows'
import { siteLanguageCode, textsOf } from '../../view-model/site/languages'
import { memberDetails, memberName } from '../../view-model/site/memberDetails'
import { isLoggedIn, memberDialog, memberSettings } from '../../view-model/site/members'
import { isPreview, queryValue } from '../../view-model/site/site'
import { compData, compTheme } from '../../view-model/structure/component'
import { compTypes } from '../../view-model/structure/structure'
import { shownShape } from '../../view-model/styles/shapes'
import { themeColors } from '../../view-model/styles/theme'

const operationNames = [
  'getMemberDetails',
  'logout',
  'showAuthenticationDialog',
  'reportSiteMembersBi',
  'registerToMemberDetailsChange',
  'unRegisterMemberDetailsChange',
] as const

export const siteProps = {
  ...same(isLoggedIn, 'MemberLogin.isLoggedIn SiteMembersDorvoTypes.isLoggedIn'),
  ...same(memberDetails, 'SiteMembersDorvoTypes.memberDetails SiteMembersDorvoTypes.memberDetailsInPreview'),
  'SiteMembersDorvoTypes.smSettings': memberSettings,
  'SiteMembersDorvoTypes.siteMembersUrl': value($ => $(serviceTopology)?.siteMembersUrl),
  'SiteMembersDorvoTypes.forgotPasswordToken': value($ => queryValue($, 'forgotPasswordToken')),
  'SiteMembersDorvoTypes.dialogToDisplay': memberDialog,
  'SiteMembersDorvoTypes.isSiteMembersDialogOpen': value($ => Boolean($(memberDialog))),
  ...fields('SiteMembersDorvoTypes.', input('SiteMembersAspect'), 'isSiteMembersDialogsOpenAllowed'),
  ...handlers('SiteMembersDorvoTypes.', ...operationNames),
  // A greeting without the name would move, and the usual picture give way to the member's own.
  'MemberLogin.isNameToCome': value($ => $(isLoggedIn) && !$(isPreview) && !$(memberDetails)),
  'LoginButton.isReadyToShow': value($ => !$(isLoggedIn) || Boolean($(memberName))),
} satisfies SiteProps

const english = { Login_Button_Sign_In: 'Log in', Login_Button_Sign_Out: 'Log out', Login_Button_Hello: 'Hello' }
const loginText = (id: string, key: string, $: Read): string =>
  $(textsOf)<Record<string, string>>(
    'loginButtonTranslations',
    (!barOf(id, $) && compData(id, $)?.['language']) || languageOf(id, $) || 'en',
    english,
  )?.[key] ?? ''

/** The bar's own item, or the one that a menu names. */
function barOf(id: string, $: Read): DataItem | undefined {
  const item = compData(id, $)
  return item?.type === 'LoginSocialBar' ? item : (item?.['loginSocialBarRef'] as DataItem | undefined)
}
/** The bar has a language of its own, which doesn't count on sites with several languages. */
const languageOf = (id: string, $: Read): string | undefined =>
  (!$(isOpen, 'se_siteMembersMultilingual') && (barOf(id, $)?.['language'] as string | undefined)) ||
  $(siteLanguageCode)

function greeting(id: string, $: Read): string {
  const bar = barOf(id, $)
  if (!bar || !$(isLoggedIn)) return ''
  return (bar['showLoggedInText'] ? `${bar['loggedInText'] ?? ''} ` : '') + $(memberName)
}
/** Bars without such a menu get no list: an empty one would be drawn. */
const barMenu = (field: string) =>
  mapValues(compTypes, (_, id, $) => {
    const menu = barOf(id, $)?.[field]?.menuRef as { items?: MenuItem[] } | undefined
    return menu ? menuTree($, menu.items ?? [], optionsFor(id, $)) : undefined
  })
const iconItems = barMenu('iconItemsRef')

const DEFAULT_AVATAR = 'default-avatar.svg'
const defaultAvatar = (id: string, $: Read): string | undefined => {
  const bar = barOf(id, $)
  return bar && bar['loggedInMember'] !== 'textOnly' ? DEFAULT_AVATAR : undefined
}
/** Shapes by their ids, ready to be drawn in the bar's own colour. */
const iconShapes = mapValues(compTypes, (_, id, $) => {
  const ids = [
    defaultAvatar(id, $),
    ...($(iconItems, id) ?? []).map(item => item['iconRef']?.svgId as string | undefined),
  ].filter(Boolean)
  if (!ids.length) return undefined
  const style = compTheme(id, $)?.['style']?.properties ?? {}
  return Object.fromEntries(
    ids.map(svgId => {
      const { content = '', info } = shownShape(svgId, $) ?? {}
      const svgString = info ? fitted(withTitle(content, id, undefined), info, { preserveViewBox: true }) : ''
      const svgType = info?.svgType ?? 'shape'
      const shapeStyle = displayStyle({ type: svgType, style, settings: {}, themeColors: $(themeColors) })
      return [
        svgId,
        {
          svgId,
          preserveViewBox: true,
          svgType,
          svgInfo: info ?? null,
          svgString,
          overrideColorsAsCss: [],
          shapeStyle,
        },
      ]
    }),
  )
})

export const componentProps = {
  'MemberLogin.language': languageOf,
  'MemberLogin.memberName': greeting,
  'MemberLogin.memberAvatar': (id, $) =>
    (barOf(id, $) && $(isLoggedIn) && $(memberDetails)?.attributes?.imageUrl) || undefined,
  'MemberLogin.memberDefaultAvatar': defaultAvatar,
  'MemberLogin.menuItems': barMenu('menuItemsRef'),
  'MemberLogin.iconItems': iconItems,
  'VectorImage.svgPropsForMemberLoginIconItems': iconShapes,
  'LoginButton.actionTitle': (id, $) =>
    loginText(id, $(isLoggedIn) ? 'Login_Button_Sign_Out' : 'Login_Button_Sign_In', $),
  'LoginButton.memberTitle': (id, $) =>
    $(isLoggedIn) && $(memberName) ? `${loginText(id, 'Login_Button_Hello', $)} ${$(memberName)}` : '',
} satisfies ComponentProps
