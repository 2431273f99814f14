// The props of widgets that are drawn in the page.
import { capitalize } from 'es-toolkit'
import { value } from '../../model-runtime'
import { input } from '../../view-model/input/inputModel'
import { nothing, type SiteProps } from '../../view-model/props/rows'
import { siteLanguageCode } from '../../view-model/site/languages'
import { namedTexts } from '../../view-model/site/namedTexts'
import { editMode } from '../../view-model/site/renderFlags'

export const siteProps = {
  'NativeComponentDorvoTypes.viewMode': value($ => capitalize($(editMode))),
  'NativeComponentDorvoTypes.formFactor': value($ => capitalize($(input('formFactor')) ?? '')),
  'NativeComponentDorvoTypes.appLoadBI': value($ => ({ loaded: $(nothing) })),
  'NativeComponentDorvoTypes.deadComponentTranslations': value($ =>
    namedTexts($, 'Platform', $(siteLanguageCode), {
      text: 'PLATFORM_messages_JS_viewer_error_text',
      title: 'PLATFORM_messages_JS_viewer_error_title',
    }),
  ),
} satisfies SiteProps
