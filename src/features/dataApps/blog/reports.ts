// The reports of a blog: how long the data service takes, and how long each part takes to appear for the first time.
import { blogPartName } from '../../../helpers/blogParts'
import { blogEventDefaults, blogEvents } from '../../../helpers/blogReports'
import { kept, rendererModel, type ViewerSite } from '../../../view-model/input/inputModel'
import { isPreview } from '../../../view-model/site/site'
import type { AppPart } from './kinds'
import type { DataRequest } from './request'

type EventName = 'APP_PART_DATA_REQUEST_FINISHED' | `FIRST_TIME_APP_PART_RENDER_${'START' | 'FINISH'}`
function report(site: ViewerSite, name: EventName, values: Record<string, unknown>): void {
  const { siteId } = site.$read(rendererModel).siteInfo
  site.$call('reportBI', { ...blogEventDefaults, ...blogEvents[name] }, { ...values, site_id: siteId })
}

/** Tells how long each part has waited for its answer. */
export function reportAnswer(
  site: ViewerSite,
  request: DataRequest,
  parts: readonly AppPart[],
  duration: number,
): void {
  if (site.$read(isPreview) || !/\/(?:Query|GroupByAndCount|Batch)\?/.test(request.url)) return
  for (const part of parts.filter(({ item }) => request.partIds.includes(item.id))) {
    const values = {
      component_id: part.item.id,
      app_part_name: blogPartName(part.item),
      duration: Math.round(duration),
    }
    report(site, 'APP_PART_DATA_REQUEST_FINISHED', { ...values, is_batched: true, occurrence_count: 0 })
  }
}

/** The parts whose first drawing was reported, by component id. */
const firstRenders = kept(() => new Map<string, 'started' | 'finished'>())
export function reportFirstTimeRenderStart(site: ViewerSite, component_id: string, app_part_name: string): void {
  const reported = site.$read(firstRenders)
  if (site.$read(isPreview) || reported.has(component_id)) return
  reported.set(component_id, 'started')
  report(site, 'FIRST_TIME_APP_PART_RENDER_START', { component_id, app_part_name })
}

type Finish = [componentId: string, partName: string, state: string, duration: number, renderDuration: number]
export function reportFirstTimeRenderFinish(site: ViewerSite, ...finish: Finish): void {
  const [component_id, app_part_name, app_part_state, duration, render_duration] = finish
  const reported = site.$read(firstRenders)
  if (site.$read(isPreview) || reported.get(component_id) !== 'started') return
  reported.set(component_id, 'finished')
  const values = { component_id, app_part_name, app_part_state, duration, render_duration }
  report(site, 'FIRST_TIME_APP_PART_RENDER_FINISH', values)
}
