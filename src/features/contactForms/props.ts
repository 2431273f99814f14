// Props of contact forms: the fields in their order, with labels in the visitor's language.
import { upperFirst } from 'es-toolkit'
import { mapValues, type Read, value } from '../../model-runtime'
import type { DataItem } from '../../page/records'
import { currentUrl, input, rendererModel, serviceTopology, viewerModel } from '../../view-model/input/inputModel'
import { type ComponentProps, getter, handler, operations, type SiteProps } from '../../view-model/props/rows'
import { isExperimentOpen } from '../../view-model/props/site'
import { textsOf, visitorLanguage } from '../../view-model/site/languages'
import { isPreview } from '../../view-model/site/site'
import { compData, compProp, compSkin } from '../../view-model/structure/component'
import { compTypes } from '../../view-model/structure/structure'

export interface FormField {
  index: number
  fieldType?: string
  fieldLabel?: string
  required: boolean
  /** Whether the form shows the field. The name is misleading, but components and page documents use it this way. */
  hidden: boolean
}

interface SentMessage {
  readonly values: readonly string[]
  readonly arrives: Promise<boolean>
}

const older = 'wysiwyg.viewer.skins.contactform.'
const [subjectFirst, subjectLast] = [
  'name email subject phone address message',
  'name email phone address subject message',
].map(names => names.split(' ')) as [string[], string[]]
/** The order of the fields by skin. Some skins have the subject in the middle, others at the end. */
const orders = new Map([
  ...['FieldAnimationSkin', 'FullWidthButtonSkin', 'LineOnlySkin', 'OverlappingButtonSkin'].map(
    name => [`contactform.${name}`, subjectFirst] as const,
  ),
  ...['BasicContactFormSkin', 'DefaultContactForm', 'VerticalForm', 'VerticalFormLabelsLeft'].map(
    name => [older + name, subjectLast] as const,
  ),
])

const hiddenAtFirst = ['email', 'name', 'subject', 'message']
const requiredAtFirst = ['email', 'name']

const dynamicFields = (id: string, $: Read): readonly (DataItem | null)[] => compData(id, $)?.['dynamicFields'] ?? []
const dynamicField = (field: DataItem | null, index: number): FormField =>
  field
    ? { index, fieldType: field['name'], fieldLabel: field['displayLabel'], required: field['required'], hidden: true }
    : { index, required: false, hidden: false }

function orderedFields(id: string, $: Read): FormField[] {
  const dynamic = dynamicFields(id, $)
  if (dynamic.length) return dynamic.map(dynamicField)
  const flags = compProp(id, $)
  const labels: Record<string, any> = {
    ...compData(id, $),
    ...$(textsOf)('contactFormTranslations', $(visitorLanguage)),
  }
  return (orders.get(compSkin(id, $) ?? '') ?? subjectLast).map((name, index) => ({
    index,
    fieldType: name,
    // In English, the fields are called as we call them.
    fieldLabel: labels[`${name}FieldLabel`] ?? upperFirst(name),
    required: flags[`required_${name}FieldLabel`] ?? requiredAtFirst.includes(name),
    hidden: flags[`hidden_${name}FieldLabel`] ?? hiddenAtFirst.includes(name),
  }))
}

const reporters = operations([
  'fireFacebookCustomEvent',
  'reportGoogleAnalytics',
  'reportGoogleTagManager',
  'reportBiAnalytics',
])
const analyticsSite = getter(
  value($ => ({
    serviceTopology: { scriptsLocationMap: $(serviceTopology).scriptsLocationMap },
    isViewerMode: !$(isPreview),
    currentUrl: $(currentUrl),
    getUserId: () => $(rendererModel).userId,
    getMetaSiteId: () => $(rendererModel).metaSiteId,
    quvBiSession: $(input('quvBiSession')),
  })),
)

export const siteProps = {
  /** Components of the hosting service ask for this, too. */
  'Activity.activityInfo': value($ => {
    const { sessionInfo, externalBaseUrl: baseUrl } = $(viewerModel) ?? {}
    const { metaSiteId } = $(rendererModel)
    return {
      currentUrl: $(currentUrl),
      hubSecurityToken: sessionInfo?.hs || 'NO_HS',
      metaSiteId,
      svSession: sessionInfo?.svSession,
      baseUrl,
    }
  }),
  'ContactForm.trackEvent': handler('trackEvent'),
  /** The message that each form has sent, until it is answered. Forms come and go with their pages. */
  'ContactForm.underway': value(() => new Map<string, SentMessage>()),
  /** With this, forms tell the owner's statistics that they were sent. */
  'ContactFormDorvoTypes.siteApiForLumbraAnalytics': value($ => ({
    ...$(reporters),
    getSiteData: $(analyticsSite),
    isExperimentOpen: $(isExperimentOpen),
  })),
} satisfies SiteProps
export const componentProps = {
  'ContactFormDorvoTypes.orderedFields': mapValues(compTypes, (_, id, $) => orderedFields(id, $)),
  'ContactFormDorvoTypes.errorMessage': (id, $) => compData(id, $)?.['errorMessage'],
  'ContactFormDorvoTypes.validationErrorMessage': (id, $) => compData(id, $)?.['validationErrorMessage'],
  'ContactFormDorvoTypes.compMasterPageData': (id, $) => {
    const item = compData(id, $)
    return item?.metaData?.['pageId'] === 'masterPage' ? item : null
  },
  'ContactFormDorvoTypes.isDynamicContactForm': (id, $) => dynamicFields(id, $).length > 0,
} satisfies ComponentProps
