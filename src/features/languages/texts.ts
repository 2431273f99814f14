// Texts of the viewer's own components. English ones are built in, and other languages load when a page needs them.
import { feature } from '../../view-model/feature'
import { coreErrors } from '../reports'

const english = {
  ariaLabels: { Anchor_AriaLabel_Top_Page: 'Top of page', Anchor_AriaLabel_Bottom_Page: 'Bottom of page' },
  Platform: {
    PLATFORM_messages_JS_viewer_error_title: '<%= app_name %> Didn’t Load',
    PLATFORM_messages_JS_viewer_error_text: 'The <%= app_name %> app on this site did not load. Try again later.',
    PLATFORM_messages_byref_error_user_title: 'This content could not be loaded',
    PLATFORM_messages_byref_error_user_description:
      'Refresh the editor. If it is still missing, add the element again.',
    PLATFORM_messages_byref_error_uou_title: 'This Widget Didn’t Load\n',
    PLATFORM_messages_byref_error_uou_description: 'Refresh this page to try again.\n',
  },
  loginButtonTranslations: {
    Login_Button_Sign_In: 'Log in',
    Login_Button_Sign_Out: 'Log out',
    Login_Button_Hello: 'Hello',
  },
  tpaExtensionTranslations: {
    TPA_PRELOADER_LOADING: 'Loading…',
    tpa_oops: 'Oops!',
    tpa_unavail_problems: 'This content could not be shown.',
    tpa_unavail_problems_2: 'Refresh the page to try again.',
    tpa_messages_app_installation_failed_message_title: 'This app could not be loaded',
    tpa_messages_app_installation_failed_message_text: 'Refresh the page to try again.',
  },
}

type Texts = Record<string, string>

export const texts = feature({
  /** The texts by language, namespace and key. */
  state: { translations: { en: english } as Record<string, Record<string, Texts>> },
  setters: { setTranslation: 'translations/*' },
  functions: {
    /** Reports a language that failed to load. Components show their English texts then. */
    logOnError(language: string, error: unknown): void {
      const response = error instanceof Error ? error.message : String(error)
      console.warn(`failed loading translation for ${language}: ${response}`)
      this.$call('reportBI', coreErrors.FAILED_TO_FETCH_TRANSLATIONS, { language, response })
    },
  },
})
