// The texts of the note in place of a widget that could not be loaded.
import { value } from '../../model-runtime'
import type { SiteProps } from '../../view-model/props/rows'
import { visitorLanguage } from '../../view-model/site/languages'
import { namedTexts } from '../../view-model/site/namedTexts'
import { effectiveRenderFlags } from '../../view-model/site/renderFlags'

export const siteProps = {
  'RemoteRefDeadComp.deadCompText': value($ => {
    const reader = $(effectiveRenderFlags).componentViewMode === 'editor' ? 'user' : 'uou'
    const key = `PLATFORM_messages_byref_error_${reader}`
    return namedTexts($, 'Platform', $(visitorLanguage), { title: `${key}_title`, desc: `${key}_description` })
  }),
} satisfies SiteProps
