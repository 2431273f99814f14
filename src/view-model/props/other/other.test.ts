// Checks the props that load after the first components.
import { expect, test, vi } from 'vitest'
import { everydayComponents } from '../../../components'
import { compRegistrar } from '../../../componentsCore'
import { componentClass, defineComponent } from '../../../componentsCore/defineComponent'
import * as features from '../../../fesk-main/features'
import { parseUrl } from '../../../helpers/addresses/address'
import type { Features } from '../../../model-runtime'
import type { FeskInstance } from '../..'
import { keysByName } from '../../structure/classes'
import { testSite } from '../../testSite'
import { componentProps, loadOtherProps, siteProps } from '..'
import type { PropTables } from '../rows'

// Checks how props are divided between the first code and the code loaded later, and then what
// many of the late props give. For the second part, siteAsking builds a test site around one
// component, 'asking', whose propTypes are the keys under test. ask reads the props of that
// component, and valuesOf lists them in the order of the keys. The last tests also call the
// functions they receive and watch the effects.
test('the first code has exactly the props that the first components need, and each prop is defined once', async () => {
  for (const { type, definition } of everydayComponents) {
    // Registration is shared state, so types that are registered already are left alone.
    if (!compRegistrar.isRegistered(type)) compRegistrar.register(type, definition)
  }
  // A component can ask for props in three places: its propTypes, its CSS and its fonts. All three
  // count, since leaving one out would make needed props look superfluous below.
  const asked = compRegistrar.keys().flatMap(type => {
    const { propTypes, getCompCss, getCompFonts } = compRegistrar.getCompReactClass(type, true)!
    return [propTypes, getCompCss?.cssTypes, getCompFonts?.fontsTypes].flatMap(types =>
      Object.values(keysByName(types)),
    )
  })
  const early = [siteProps, componentProps].flatMap(Object.keys)
  // A key listed here is in the first code although no first component asks for it, so it belongs
  // with the late props.
  expect(early.filter(key => !asked.includes(key))).toEqual([])
  // The late props are those of this folder and those of the features. A feature without props
  // adds nothing to the list.
  const tables = await Promise.all([
    import('.'),
    ...Object.values(features as Features).flatMap(({ props }) => props?.() ?? []),
  ])
  // A feature may define only one of the two tables, so a missing one counts as empty.
  const rowsIn = ({ siteProps, componentProps }: Partial<PropTables>) => [siteProps ?? {}, componentProps ?? {}]
  const late = tables.flatMap(table => rowsIn(table).flatMap(Object.keys))
  // The reverse check: a key listed here is needed by a first component but would arrive too late
  // for it.
  expect(late.filter(key => asked.includes(key))).toEqual([])
  // A set drops repeated keys: 3 early and 4 late keys with one in common leave 6, not 7. This
  // also finds a key that two late tables share, or one that is both a site prop and a component
  // prop.
  expect(new Set([...early, ...late]).size).toBe(early.length + late.length)
  // Nothing is compared here, but the test fails if loading rejects.
  await loadOtherProps(features)
})

/** Creates a site with a component that needs the props with these keys. */
function siteAsking(keys: string[], more: Parameters<typeof testSite>[0] = {}): FeskInstance {
  const Asking = componentClass(defineComponent({ propTypes: Object.fromEntries(keys.map(id => [id, { id }])) }))
  // The nodes of a case come last, so it can replace the 'asking' node, as the contact form case
  // does to give it a skin.
  const nodes = { asking: { componentType: 'Asking', dataQuery: '#asking', propertyQuery: '#asking' }, ...more.nodes }
  // The merged nodes must follow `more`, whose own nodes would otherwise replace them and drop
  // 'asking'.
  return testSite({ compClasses: { Asking }, ...more, nodes })
}
/** The props that this component gets, by key. */
const ask = (...given: Parameters<typeof siteAsking>): Record<string, any> => siteAsking(...given).compProps['asking']!
/**
 * Each key gets a site of its own, so functions that work on common state can't be taken from here
 * together.
 */
const valuesOf = (...given: Parameters<typeof ask>) => given[0].map(key => ask(...given)[key])

const translations = (texts: object) => ({ TranslationsLoaderAspect: { translations: texts } })
// Each case has a title, the keys to ask for, the site's models and the expected values in the
// order of the keys. In the contact form case, the translated 'Name' wins over the owner's 'Nome',
// while 'Telefone' stays because its label has no translation.
test.each<[string, string[], Parameters<typeof testSite>[0], unknown[]]>([
  [
    'each text without a translation is shown in English',
    ['NativeComponentDorvoTypes.deadComponentTranslations', 'RemoteRefDeadComp.deadCompText'],
    translations({
      en: {
        Platform: { PLATFORM_messages_JS_viewer_error_text: 'Gone', PLATFORM_messages_byref_error_uou_title: 'Sorry' },
      },
    }),
    [
      { text: 'Gone', title: '<%= app_name %> Didn’t Load' },
      { title: 'Sorry', desc: 'Refresh this page to try again.\n' },
    ],
  ],
  [
    'a member without a name is greeted with the mail address',
    ['LoginButton.actionTitle', 'LoginButton.memberTitle', 'LoginButton.isReadyToShow'],
    {
      ...translations({
        en: { loginButtonTranslations: { Login_Button_Sign_Out: 'Log out', Login_Button_Hello: 'Hello' } },
      }),
      rendererModel: {
        siteInfo: {},
        runningExperiments: {},
        clientSpecMap: { 1: { type: 'sitemembers', smtoken: 'x' } },
      },
      SiteMembersAspect: { siteMember: { details: { email: 'ann@bakery.example', attributes: {} } } },
    },
    ['Log out', 'Hello ann@bakery.example', true],
  ],
  [
    'packages hear the address of the page without the secrets in it',
    ['pageUrlWithHash'],
    {
      viewerModel: { externalBaseUrl: 'https://bakery.example' },
      currentUrl: parseUrl('https://bakery.example?token=s3cr3t&a=1#!untitled/home'),
    },
    ['https://bakery.example?a=1#!untitled/home'],
  ],
  [
    'on sites with several languages, a log-in bar speaks that of the page',
    ['LoginButton.actionTitle'],
    {
      ...translations({ en: {}, pt: { loginButtonTranslations: { Login_Button_Sign_In: 'Entrar' } } }),
      data: { document_data: { asking: { type: 'LoginSocialBar', language: 'en' } } },
      rendererModel: {
        siteInfo: {},
        runningExperiments: { se_siteMembersMultilingual: 'new' },
        sitePropertiesInfo: { language: 'pt' },
      },
    },
    ['Entrar'],
  ],
  [
    "a contact form's fields have the order of its skin, translated labels and the owner's settings",
    ['ContactFormDorvoTypes.orderedFields'],
    {
      ...translations({ en: { contactFormTranslations: { nameFieldLabel: 'Name' } } }),
      nodes: {
        asking: {
          componentType: 'Asking',
          dataQuery: '#asking',
          propertyQuery: '#asking',
          skin: 'contactform.LineOnlySkin',
        },
      },
      data: {
        document_data: { asking: { nameFieldLabel: 'Nome', phoneFieldLabel: 'Telefone' } },
        component_properties: { asking: { required_phoneFieldLabel: true } },
      },
    },
    [
      expect.arrayContaining([
        { index: 0, fieldType: 'name', fieldLabel: 'Name', required: true, hidden: true },
        { index: 2, fieldType: 'subject', fieldLabel: 'Subject', required: false, hidden: true },
        { index: 3, fieldType: 'phone', fieldLabel: 'Telefone', required: true, hidden: false },
      ]),
    ],
  ],
  [
    'a visit without a security token is marked as such',
    ['Activity.activityInfo'],
    { viewerModel: { externalBaseUrl: 'https://bakery.example' } },
    [expect.objectContaining({ hubSecurityToken: 'NO_HS', baseUrl: 'https://bakery.example' })],
  ],
])('%s', (_, keys, site, expected) => expect(valuesOf(keys, site)).toEqual(expected))

test('functions of a feature that has not loaded do nothing', () => {
  const [onImageUnmount] = valuesOf(['Images.onImageUnmount'])
  expect(onImageUnmount({})).toBeUndefined()
})

test('a gallery is told its own measures, or those of one inside it', () => {
  // Without an argument the function measures the component itself, so the width is 5 from
  // 'asking'. With 'inner' it is 3.
  const measureMap = { width: { asking: 5, inner: 3 }, height: {} }
  const [measures] = valuesOf(['__DangerousDorvoTypes.getPaginatedGridGalleryMeasures'], {
    LayoutAspect: { measureMap },
  })
  expect([measures(), measures('inner')]).toMatchObject([{ width: 5 }, { width: 3 }])
})

test('a slide show plays while it is visible', () => {
  vi.useFakeTimers()
  const keys = ['SlideShow.startAutoPlayInViewport', 'SlideShow.stopAutoPlayInViewport']
  // The start and stop functions must come from the same site, so this test doesn't use valuesOf.
  // The window is globalThis, where the fake timers are installed.
  const site = siteAsking(keys, { getWindowObject: () => globalThis })
  const [start, stop] = keys.map(key => (site.compProps['asking'] as Record<string, any>)[key])
  const next = vi.fn()
  const timer = start(next, 100)
  vi.advanceTimersByTime(100)
  // A whole interval has passed, but the component has not been reported visible, so nothing has
  // moved.
  expect(next).toHaveBeenCalledTimes(0)
  // The site has one component that watches the viewport, so the first handler is taken without
  // knowing its key.
  Object.values(site.$model.ViewportAspect.handlers)[0]!.tell({ visible: true })
  vi.advanceTimersByTime(200)
  // 200 ms at an interval of 100 ms make two steps. The time before the component became visible
  // adds none.
  expect(next).toHaveBeenCalledTimes(2)
  stop(timer)
  vi.advanceTimersByTime(200)
  // The count stays at 2, which shows that the value returned by start is what stop needs to end
  // the timer.
  expect(next).toHaveBeenCalledTimes(2)
  vi.useRealTimers()
})
