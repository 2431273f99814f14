// Finds out which vector shapes the page draws, and fetches the missing ones.
import { mapValues as mapFields } from 'es-toolkit'
import { drawings } from '../../components/media/imageElements'
import { EMPTY_SHAPE, type SvgShape, svgIdToUrl } from '../../helpers/markup/svg'
import { type Collection, type Read, type Source, value } from '../../model-runtime'
import type { DataItem } from '../../page/records'
import { input, items, serviceTopology, type ViewerSite } from '../input/inputModel'
import { fetchMissing } from '../missing'
import { awaitedIdsByType } from '../structure/belowWindow'
import { compData, compDesign, compProp, compSkin } from '../structure/component'
import { compIdsByType } from '../structure/structure'

export const svgShapes = items('VectorImageAspect/svgShapes') as Collection<SvgShape>

/** A drawing that can be shown. Those that failed to load are kept as empty ones, so that nobody asks for them again. */
export function shownShape(id: string | undefined, $: Read): SvgShape | undefined {
  const shape = id ? $(svgShapes, id) : undefined
  return shape?.content === EMPTY_SHAPE ? undefined : shape
}

type ShapeIds = (id: string, $: Read) => readonly (string | undefined)[]
const ofData: ShapeIds = (id, $) => [compData(id, $)?.['svgId']]
const ofSkin: ShapeIds = (id, $) => [compSkin(id, $)]
const ofIcons: ShapeIds = (id, $) => ((compDesign(id, $)?.['icons'] ?? []) as DataItem[]).map(icon => icon['svgId'])
const ofMenu = (bar: DataItem | null | undefined): string[] =>
  ((bar?.['iconItemsRef']?.menuRef?.items ?? []) as DataItem[]).map(item => item['iconRef']?.svgId)
const cropId = (id: string, $: Read): string | undefined =>
  compProp(id, $)['overrideCrop']?.svgId ?? compData(id, $)?.['crop']?.svgId
export const iconShape = (icon: string | undefined): string | undefined => icon && `svgshape.v2.Svg_${icon}`
/** The icon of the chat in the quick action bar. The chat adds its action while the page runs. */
export const chatShape = 'svgshape.v2.Svg_chat-icon'
const addedActions = input('QuickActionBarAspect/dynamicActions')
const ofAddedActions: ShapeIds = (_, $) => ($(addedActions).length ? [chatShape] : [])

/** How to find the shapes that a component type needs, grouped by the feature whose requirements they belong to. */
const shapesByFeature: Record<string, Record<string, ShapeIds>> = {
  VectorImageAspect: {
    'wysiwyg.viewer.components.VectorImage': ofData,
    'wysiwyg.viewer.components.BackToTopButton': ofData,
    'wysiwyg.viewer.components.svgshape.SvgShape': ofSkin,
    'wysiwyg.viewer.components.PopupCloseIconButton': ofSkin,
    'wysiwyg.viewer.components.WPhoto': (id, $) => [cropId(id, $)],
    'wysiwyg.viewer.components.MediaPlayer': (id, $) => [
      compProp(id, $)['overrideMask']?.svgId ?? compDesign(id, $)?.['background']?.mediaRef?.mask?.svgId,
    ],
  },
  MemberLoginAspect: {
    'wysiwyg.viewer.components.LoginSocialBar': (id, $) => [...ofMenu(compData(id, $)), 'default-avatar.svg'],
    'wysiwyg.viewer.components.mobile.TinyMenu': (id, $) => ofMenu(compData(id, $)?.['loginSocialBarRef']),
  },
  SimpleSvgAspect: { 'quvui.RatingsInput': ofData, 'quvui.RatingsDisplay': ofData, 'quvui.DrapelButton': ofData },
  QuickActionBarAspect: {
    'wysiwyg.viewer.components.QuickActionBarItem': (id, $) => [iconShape(compData(id, $)?.['icon'])],
    'wysiwyg.viewer.components.QuickActionBar': ofAddedActions,
    'wysiwyg.viewer.components.MobileActionsMenu': ofAddedActions,
  },
  MediaPlayersAspect: {
    'wysiwyg.viewer.components.MediaOverlayControls': ofIcons,
    'wysiwyg.viewer.components.MediaControls': ofIcons,
  },
}

const missingOf = (shapesOf: Record<string, ShapeIds>, idsByType: typeof compIdsByType): Source<string[]> =>
  value($ => {
    const wanted = Object.entries(shapesOf).flatMap(([type, idsOf]) =>
      ($(idsByType, type) ?? []).flatMap(id => idsOf(id, $)),
    )
    return [...new Set(wanted)].filter((id): id is string => Boolean(id) && !$(svgShapes, id))
  })
/** The shapes that the page waits for, by feature. */
export const missingShapes = mapFields(shapesByFeature, shapesOf => missingOf(shapesOf, awaitedIdsByType))

const shapeRequests = fetchMissing({
  missing: missingOf(Object.assign({}, ...Object.values(shapesByFeature)), compIdsByType),
  address: (id, $) => svgIdToUrl($(serviceTopology).mediaRootUrl, id),
  type: 'text',
  reader: loadReader,
  arrived: (site, id, markup) => site.$call('handleFetchedSvg', id, markup),
  failed: (site, id) => site.addSvgShape(id, emptyShape),
})

const emptyShape: SvgShape = {
  content: EMPTY_SHAPE,
  info: { svgType: 'shape', viewBox: '0 0 1 1', bbox: '' },
  boxBoundaries: {},
}

/** The shape that a photo is cut to. Its edges lie close around the drawing, so that the photo fills the shape. */
export function cropShape(id: string, $: Read): string {
  const shape = shownShape(cropId(id, $), $)
  // With a shape that failed to load, the photo isn't cut: an empty shape would hide it.
  return (shape && drawings.fit?.(shape, compProp(id, $)['preserveViewBox'])) ?? ''
}

/**
 * Stores a fetched shape. Uploaded shapes may contain scripts, so each is cleaned first. If that fails, it stays
 * empty.
 */
export async function handleFetchedSvg(this: ViewerSite, id: string, markup: string): Promise<void> {
  this.addSvgShape(
    id,
    await loadReader()
      .then(([{ shapeFrom }]) => shapeFrom(markup))
      .catch(() => emptyShape),
  )
}

function loadReader() {
  return Promise.all([
    import('../../helpers/markup/readShape'),
    import('../../helpers/markup/cleanDrawing'),
    import('../../components/media/drawings').then(({ addDrawings }) => addDrawings()),
  ])
}

export const effects = [shapeRequests]
