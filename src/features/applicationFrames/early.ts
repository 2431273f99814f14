// Some applications are quick enough to be seen while they load.

import { rareSettings } from '../../helpers/rareSettings'
import { own } from '../../helpers/records'
import type { ApplicationEntry } from '../../page/records'

const { earlyApplications, trialApplication: trial } = rareSettings

export function isEarly(
  application: Pick<ApplicationEntry, 'appDefinitionId'> | undefined,
  widgetId: string | undefined,
  isOpen: (experiment: string) => boolean,
): boolean {
  // This experiment wins over the settings, the trial application included.
  if (isOpen('bv_stopRenderIframeWithSrc')) return false
  // The spread makes a new object, so the shared settings stay unchanged while the trial's entry
  // is added or replaced.
  const all: typeof earlyApplications = isOpen('sv_ssrLoadTrevolan')
    ? { ...earlyApplications, [trial.id]: [trial.widgetId] }
    : earlyApplications
  const widgets = own(all, application?.appDefinitionId)
  // An entry of true admits all widgets of the application, a list only those it names.
  return widgets === true || Boolean(widgets?.includes(widgetId ?? ''))
}
