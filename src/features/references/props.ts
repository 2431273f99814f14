// The texts of the note in place of a widget that could not be loaded.
import { value } from '../../model-runtime'
import type { SiteProps } from '../../view-model/props/rows'
import { visitorLanguage } from '../../view-model/site/languages'
import { namedTexts } from '../../view-model/site/namedTexts'
import { effectiveRenderFlags } from '../../view-model/site/renderFlags'

const forOwner = {
  title: ['PLATFORM_messages_byref_error_user_title', 'This content could not be loaded'],
  desc: [
    'PLATFORM_messages_byref_error_user_description',
    'Refresh the editor. If it is still missing, add the element again.',
  ],
} as const
const forVisitor = {
  title: ['PLATFORM_messages_byref_error_uou_title', 'This Widget Didn’t Load\n'],
  desc: ['PLATFORM_messages_byref_error_uou_description', 'Refresh this page to try again.\n'],
} as const

export const siteProps = {
  'RemoteRefDeadComp.deadCompText': value($ => {
    const isEditor = $(effectiveRenderFlags).componentViewMode === 'editor'
    return namedTexts($, 'Platform', $(visitorLanguage), isEditor ? forOwner : forVisitor)
  }),
} satisfies SiteProps
