// The address of an application's frame: where the application is, and what it should know of itself, the page and the
// visitor.
//
// It is worked out once, when the frame is created. Some of it changes later, like the number of seen pages, and any
// new sign would load the frame anew. Only another visitor does, or a change of its `addressCauses`.
import { mapValues as mapFields } from 'es-toolkit'
import { address, encoded, encodedRoute, joinURL, type Query, toQueryString } from '../../helpers/addresses/address'
import { scriptOverrides } from '../../helpers/addresses/scriptOverrides'
import { withoutParams } from '../../helpers/addresses/withoutParams'
import { rareSettings } from '../../helpers/rareSettings'
import { own } from '../../helpers/records'
import { readInstance } from '../../helpers/visitor/instance'
import { mapValues, type Read } from '../../model-runtime'
import { isOpen } from '../../view-model/input/experiments'
import {
  callbacks,
  currentUrl,
  input,
  rendererModel,
  serviceTopology,
  viewerModel,
} from '../../view-model/input/inputModel'
import { resolvedSiteData, urlOf } from '../../view-model/site/addresses'
import { instanceOf } from '../../view-model/site/applicationData'
import { currentLanguage, originalLanguage } from '../../view-model/site/languages'
import { editMode } from '../../view-model/site/renderFlags'
import { isInSSR, isPreview, isTemplate, primaryPage, queryValue } from '../../view-model/site/site'
import { compLayout } from '../../view-model/structure/component'
import { FRAMES } from '../../view-model/structure/componentTypes'
import { compTypes, structure } from '../../view-model/structure/structure'
import { type FrameFacts, factsOf, isOnPhone } from './frame'
import { paramsOf, type SectionPlace, sectionPlace } from './sections'

/** Where an application's program is. */
interface Program {
  address: string | undefined
  /** The field with the address in the table of applications, if it comes from there. */
  field?: string | undefined
  /** The page in it with which the application begins. */
  firstPage?: string | undefined
}
interface Kind {
  program(frame: FrameFacts, $: Read): Program | undefined
  /** What only such frames are told. */
  query?(frame: FrameFacts, $: Read): Query
  /** Where in the program the frame begins, if the page's address says so. */
  place?(frame: FrameFacts, $: Read): SectionPlace | null
}

/** A developer can try his own build of a widget on a live site. The page's address names it. */
function overrideOf($: Read, name: string, widgetId: string): string | undefined {
  const bases = [$(serviceTopology).staticServerUrl]
  return own(scriptOverrides(queryValue($, name), bases, console.warn), widgetId)
}

function widgetProgram({ widget }: FrameFacts, $: Read): Program | undefined {
  if (!widget) return undefined
  const { widgetId, widgetUrl, mobileUrl, mobilePublished } = widget
  return $(isOnPhone) && mobileUrl && mobilePublished
    ? { address: overrideOf($, 'tpaMobileUrlOverride', widgetId) ?? mobileUrl, field: `widgets.${widgetId}.mobileUrl` }
    : { address: overrideOf($, 'tpaWidgetUrlOverride', widgetId) ?? widgetUrl, field: `widgets.${widgetId}.widgetUrl` }
}

/** The program of an application's own page: that of a widget, or else of the whole application. */
const sectionProgram =
  (hasOneForPhones: boolean): Kind['program'] =>
  (frame, $) => {
    const { application, item, widget } = frame
    if (widget) return { address: undefined, ...widgetProgram(frame, $), firstPage: widget.appPage?.defaultPage }
    const { sectionMobileUrl, sectionMobilePublished, sectionDefaultPage: firstPage } = application ?? {}
    const isForPhones = hasOneForPhones && !item?.['widgetId'] && $(isOnPhone) && sectionMobilePublished
    const field = isForPhones && sectionMobileUrl ? 'sectionMobileUrl' : 'sectionUrl'
    return { address: application?.[field], field, firstPage }
  }
const section = (hasOneForPhones: boolean): Kind => ({
  program: sectionProgram(hasOneForPhones),
  query({ id, pageId }, $) {
    const isVisited = $(editMode) === 'site'
    const page = { ...(pageId && { pageId }) }
    const address = urlOf($(resolvedSiteData), page, { forceAddPageInfo: true, cleanQuery: true })
    return {
      'section-url': isVisited ? `${address.replace(/\/$/, '')}/` : programOf(factsOf(id, $), $)?.address,
      target: isVisited ? '_top' : '_self',
      width: compLayout(id, $)?.width,
    }
  },
  place: ({ id }, $) => $(sectionPlace, id) ?? null,
})

/** The kinds of frames, by component type. */
const kinds: Readonly<Record<string, Kind>> = {
  [`${FRAMES}.TPAWidget`]: {
    program: widgetProgram,
    query: ({ id }, $) => ({
      width: compLayout(id, $)?.width,
      originCompId: $(structure, id)?.['originCompId'] as string | undefined,
    }),
  },
  [`${FRAMES}.TPAGluedWidget`]: { program: widgetProgram, query: ({ id }, $) => ({ width: compLayout(id, $)?.width }) },
  [`${FRAMES}.TPASection`]: section(true),
  [`${FRAMES}.TPAMultiSection`]: section(false),
  [`${FRAMES}.TPAModal`]: {
    program: ({ item }) => ({ address: item?.['url'] as string | undefined }),
    query: ({ item }) => ({ origCompId: item?.['origCompId'] as string, isInModal: true }),
  },
  [`${FRAMES}.TPAPopup`]: {
    program: ({ item }) => ({ address: item?.['url'] as string | undefined }),
    query: ({ item }) => ({ origCompId: item?.['origCompId'] as string }),
  },
  'tpa.viewer.classes.TPAWorker': {
    program: ({ application }) => ({ address: application?.appWorkerUrl, field: 'appWorkerUrl' }),
    query: () => ({ endpointType: 'worker' }),
  },
}
const programOf = (frame: FrameFacts, $: Read): Program | undefined =>
  own(kinds, $(compTypes, frame.id))?.program(frame, $)
export const hasProgram = ($: Read, id: string): boolean => Boolean(programOf(factsOf(id, $), $)?.address)

/** Whom an instance is for, and what he may do. Each table signs it anew, and then only its dates differ. */
export function holderOf(instance: string | undefined): string {
  const record = readInstance(instance)
  return JSON.stringify(record ? Object.entries(record).filter(([name]) => !/date$/i.test(name)) : instance)
}
export const addressCauses = mapValues(compTypes, (_, id, $): string => {
  const frame = factsOf(id, $)
  const own = [frame.item?.['referenceId'], programOf(frame, $)?.address]
  return JSON.stringify([...own, $(currentLanguage)?.languageCode, queryValue($, 'currency')])
})

// ---- The query

const LONGEST_ROUTER_DATA = 400
/** What the page's router sends to applications. Long data is left out, because servers refuse long addresses. */
export function routerText(data: unknown, isOpen: (experiment: string) => boolean | undefined): string | undefined {
  if (!data) return undefined
  const json = JSON.stringify(data)
  // `btoa` only takes signs of one byte.
  const inAscii = () => json.replace(/[^\0-\x7f]/g, sign => `\\u${sign.charCodeAt(0).toString(16).padStart(4, '0')}`)
  const text = isOpen('sv_tpaDecodeRouterData') ? btoa(inAscii()) : json
  return text.length < LONGEST_ROUTER_DATA ? text : undefined
}

const table = input('initialClientSpecMap')
function instanceFor({ application }: FrameFacts, $: Read): string | undefined {
  const isOfTemplate =
    $(isPreview) && $(isTemplate) && application?.appDefinitionId === rareSettings.applicationOfTemplates
  const atStart = isOfTemplate ? own($(table), String(application.applicationId)) : undefined
  return (atStart as { instance?: string } | undefined)?.instance ?? instanceOf($, application)
}

/** What the page's address may tell applications. */
function fromPageAddress({ application }: FrameFacts, $: Read): Query {
  const isShop = application?.appDefinitionId === rareSettings.shopApplication
  const names = ['murtal_ovr', 'debugApp', ...(isShop ? ['ecom-tpa-params'] : [])]
  return Object.fromEntries(names.map(name => [name, queryValue($, name)]))
}

/** What the editor adds in its preview: for all frames, and for this one. */
export const fromEditor = ({ id }: Pick<FrameFacts, 'id'>, $: Read): Query => {
  const data = $(input('tpaPostMessageAspect/tpaCompPreviewData'))
  return { ...data['sharedQueryParams'], ...own(data, id)?.['queryParams'] }
}

function knownFacts(frame: FrameFacts, $: Read): Query {
  const { id, item, pageId } = frame
  const [site, language, original] = [$(rendererModel), $(currentLanguage), $(originalLanguage)]
  const { currency, timeZone } = site.sitePropertiesInfo ?? {}
  const isMobile = $(isOnPhone) || fromEditor(frame, $)['deviceTypeForTPA'] === 'mobile'
  const revision = $(viewerModel)?.siteRevision
  const facts: Query = {
    compId: $(structure, id)?.templateCompId ?? id,
    viewerCompId: id,
    deviceType: isMobile ? 'mobile' : 'desktop',
    instance: instanceFor(frame, $),
    locale: site.languageCode,
    viewMode: $(editMode),
    cacheKiller: revision,
    externalId: item?.['referenceId'] ?? item?.['externalId'],
    pageId,
    height: compLayout(id, $)?.height || undefined,
    ...own(kinds, $(compTypes, id))?.query?.(frame, $),
    vsi: $(isInSSR) ? '{{vsi}}' : $(input('quvBiSession'))?.viewerSessionId,
    routerData: routerText($(primaryPage)?.routerPublicData, name => $(isOpen, name)),
    lang: language?.languageCode,
    dateNumberFormat: language?.locale,
    isPrimaryLanguage: language && original ? language.languageCode === original.languageCode : undefined,
    currency,
    tz: timeZone,
    siteRevision: revision,
    // The visitor's choice takes this place when the frame starts. So does what a server can't know.
    'consent-policy': '{{consentPolicy}}',
    currentCurrency: queryValue($, 'currency'),
    commonConfig: $(isInSSR) ? '{{commonConfig}}' : JSON.stringify($(input('commonConfig')) ?? {}),
  }
  return mapFields(facts, fact => (fact === '' ? undefined : fact))
}

/** Registered addresses may name these, and may leave out the protocol. */
function completed(address: string, { id, application }: FrameFacts, $: Read): string {
  const instanceId = application?.instanceId || readInstance(application?.instance)?.['instanceId']
  const filled = address
    .replaceAll('{instanceId}', () => encoded(String(instanceId ?? '')))
    .replaceAll('{compId}', () => encoded($(structure, id)?.templateCompId ?? id))
  return /^https?:/i.test(filled) ? filled : `${$(currentUrl).protocol || 'https:'}//${filled.replace(/^\/\//, '')}`
}

/** Puts a path behind that of an address, which may have a query. */
const within = (address: string, path = ''): string =>
  path ? address.replace(/^[^?#]*/, place => joinURL(place, path)) : address
/** A route that begins with "#" is the fragment. All others belong to the path, and can't leave it. */
const atRoute = (address: string, route = ''): string =>
  route.startsWith('#') ? address.replace(/#.*$/s, '') + route : within(address, encodedRoute(route.replace(/^\//, '')))

/** By these, an application knows who it is. A window that it opens often gets the whole query of its opener. */
const identity = ['compId', 'viewerCompId', 'origCompId', 'instance']
/** What the application's address says itself stays, and comes first. */
function withFacts(whole: string, query: Query): string {
  const [place = '', ...fragment] = whole.split(/(?=#)/)
  return address(withoutParams(place, identity), [], query) + fragment.join('')
}

/**
 * The address for a new frame, or `undefined` if the application has none for it. Frames of external packages say
 * themselves where their program is.
 */
export function frameAddress($: Read, id: string, given?: Program): string | undefined {
  const frame = factsOf(id, $)
  const program = given ?? programOf(frame, $)
  if (!program?.address) return undefined
  const { address: start, field, firstPage } = program
  const place = own(kinds, $(compTypes, id))?.place?.(frame, $)
  const whole = atRoute(within(start, firstPage), place?.state)
  // What comes from outside must not take the place of anything that we say, above all of the signed instance.
  const query = {
    ...fromEditor(frame, $),
    ...fromPageAddress(frame, $),
    ...(place && paramsOf(place)),
    ...knownFacts(frame, $),
  }
  if (!$(isInSSR) || !$(viewerModel)?.cacheable) return withFacts(completed(whole, frame, $), query)

  // This page is kept for all visitors, so it must say nothing about one of them. Each browser fills the gaps from its own
  // table of applications.
  const path = whole.slice(start.length)
  if (!field || start.includes('{') || !whole.startsWith(start) || path.includes('#')) return undefined
  const gap = (field: string): string => `\${${frame.application?.applicationId}.${field}}`
  const instance = gap('instance')
  const rest = toQueryString({ ...query, instance }).replace(encoded(instance), () => instance)
  return `${gap(field)}${path}${start.includes('?') ? '&' : '?'}${rest}`
}

export const getFrameAddress = callbacks((site, id) => frameAddress(site.$read, id))
