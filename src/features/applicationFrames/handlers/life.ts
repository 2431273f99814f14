// Applications tell that they are there and how far they have loaded, and ask what they are on this page.
import { isVisualFocusEnabled } from '../../../view-model/site/site'
import { styleIdOf } from '../../../view-model/structure/component'
import { structure } from '../../../view-model/structure/structure'
import { fontsRecord } from '../../../view-model/styles/fontSheets'
import { compStyleParams } from '../../../view-model/styles/styleParams'
import { siteColors, siteTextPresets } from '../../../view-model/styles/themePresets'
import type { Sender } from '../accept'
import { elementOf } from '../frame'
import { noFrame } from '../noFrame'
import { reportStep } from '../reports'
import type { AppHandlers } from '.'
import { withAllFonts } from './fonts'
import { refusal } from './refusal'

/** The steps that each frame has told. Each is reported once, and no application needs more than these. */
const steps = new WeakMap<HTMLElement, Set<string>>()
const MOST = 20
function reportOnce({ site, frame }: Sender, step: Parameters<typeof reportStep>[2], more: { stage?: string } = {}) {
  const element = elementOf(frame)
  const key = `${step} ${more.stage}`
  const known = (element && steps.get(element)) ?? new Set()
  if (!element || known.has(key) || known.size === MOST) return
  steps.set(element, known.add(key))
  reportStep(site, frame.id, step, more)
}

export const life = {
  async appIsAlive({ site, frame: { id, item, component } }) {
    // The look is for frames. What is drawn in the page has it already.
    if (component === noFrame) return false
    component.setAppIsAlive()
    const { $read } = site
    return {
      fonts: $read(fontsRecord),
      siteTextPresets: { ...$read(siteTextPresets) },
      siteColors: $read(siteColors),
      // A window looks like the widget that has opened it.
      style: await withAllFonts(site, $read(compStyleParams, (item?.['origCompId'] as string | undefined) ?? id)!),
      isVisualFocusEnabled: $read(isVisualFocusEnabled),
    }
  },
  applicationLoaded: sender => reportOnce(sender, 'APP_LOADED_SUCCESSFULLY'),
  applicationLoadingStep: sender => reportOnce(sender, 'APP_LOADED_PARTIALLY', sender.data),
  onReady: () => Promise.resolve(undefined),

  getComponentInfo({ frame: { id, pageId, widget } }) {
    const showOnAllPages = pageId === 'masterPage'
    return {
      compId: id,
      showOnAllPages,
      pageId: showOnAllPages ? '' : (pageId ?? ''),
      tpaWidgetId: widget?.tpaWidgetId ?? '',
      appPageId: widget?.appPage?.id ?? '',
    }
  },
  getExternalId: ({ frame: { item } }) => Promise.resolve(item?.['referenceId'] as string | undefined),
  revalidateSession: ({ site, frame }) =>
    new Promise(resolve => {
      const tell = (instance?: string): void =>
        resolve(instance ? { instance } : refusal('Error getting new instance from server'))
      if (frame.application) site.$call('generateNewAppInstance', frame.application.applicationId, tell)
      else tell()
    }),
  getStyleId: ({ site, frame }) => styleIdOf(site.$read(structure, frame.id)) ?? null,
} satisfies Partial<AppHandlers>
