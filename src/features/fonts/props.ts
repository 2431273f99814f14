// The fonts, in the form that font pickers of applications expect.
import { mapValues } from '../../model-runtime'
import type { ComponentProps } from '../../view-model/props/rows'
import { compTypes } from '../../view-model/structure/structure'
import { fontsRecord } from '../../view-model/styles/fontSheets'
import { compStyleParams } from '../../view-model/styles/styleParams'
import { namedSiteColors, siteTextPresets } from '../../view-model/styles/themePresets'

export const componentProps = {
  'NativeComponentDorvoTypes.widgetStyle': mapValues(compTypes, (_, id, $) => ({
    fonts: $(fontsRecord),
    styleParams: $(compStyleParams, id),
    siteColors: $(namedSiteColors),
    siteTextPresets: $(siteTextPresets),
  })),
} satisfies ComponentProps
