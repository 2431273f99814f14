// Rules for component types that push or are pushed in a special way. All others push and are pushed, and keep short
// distances.
import { own } from '../../helpers/records'
import type { DataItem, StructureNode } from '../../page/records'
import { isDockedVertically } from '../place'
import type { Anchor } from './anchor'

export interface Rules {
  canPush?: false
  canBePushed?: false
  /** Whether the component keeps its distances to others fixed. Without it, only short distances are fixed. */
  lock?: 'ALWAYS' | 'NEVER'
  /** The container ends with its content, whatever distance was designed. */
  zeroBottomParentDistance?: true
  /** In an item of a repeater, the component stretches the item even if it was designed to stick out at the bottom. */
  positiveAnchorToDisplayedOnlyParent?: true
  /**
   * Children push only those below them that share a part of their width, even where whole rows are pushed elsewhere.
   */
  disablePushRows?: true
  skipGroupingForChildren?: true
}
const widget = (name: string): string => `wysiwyg.viewer.components.${name}`

export const rules: Readonly<Record<string, Rules>> = {
  [widget('BoxSlideShow')]: { zeroBottomParentDistance: true },
  [widget('StateBox')]: { zeroBottomParentDistance: true },
  [widget('StateStrip')]: { zeroBottomParentDistance: true },
  [widget('StripContainerSlideShow')]: { zeroBottomParentDistance: true },
  [widget('Repeater')]: { zeroBottomParentDistance: true, disablePushRows: true, skipGroupingForChildren: true },
  [widget('WRichText')]: { positiveAnchorToDisplayedOnlyParent: true },
  [widget('Column')]: { canPush: false, lock: 'NEVER' },
  [widget('PageGroup')]: { lock: 'ALWAYS' },
  'mobile.core.components.Page': { canPush: false, lock: 'NEVER' },
  [widget('PopupContainer')]: { canPush: false },
  [widget('SiteSegmentContainer')]: { lock: 'ALWAYS' },
  [widget('WSiteStructure')]: { canPush: false, lock: 'NEVER' },
  'wysiwyg.common.components.backtotopbutton.viewer.BackToTopButton': { canPush: false },
  [widget('tpapps.TPAGluedWidget')]: { canPush: false },
  'quvapps.integration.components.AppPage': { canPush: false },
  'platform.components.AppController': { canPush: false, canBePushed: false },
  [widget('Popover')]: { canPush: false, canBePushed: false, zeroBottomParentDistance: true },
}
const none: Rules = {}
export const rulesOf = (type: string): Rules => own(rules, type) ?? none

/** Components that are at most this many pixels apart keep their distance. */
const LOCK_THRESHOLD = 70
export function isAnchorLocked(type: Anchor['type'], pusherType: string, distance: number): boolean {
  const { lock } = rulesOf(pusherType)
  return type === 'TOP_TOP' || (lock ? lock === 'ALWAYS' : distance <= LOCK_THRESHOLD)
}

const frameParts = ['SITE_HEADER', 'SITE_FOOTER', 'PAGES_CONTAINER']
/** Whether a component takes part in pushing. Fixed and docked ones don't: the browser keeps their place. */
export const canCreateAnchorsToComp = ({ id, layout = {} }: StructureNode): boolean =>
  frameParts.includes(id) || !(id === 'BACK_TO_TOP_BUTTON' || layout.fixedPosition || isDockedVertically(layout))

const skin = (name: string): string => `wysiwyg.viewer.skins.${name}`
const RIBBON = skin('area.RibbonAreaSkin')
/** The height of shadows, tails and folds that some skins draw at the bottom of a box. */
const edgeHeights: Readonly<Record<string, number>> = {
  [skin('area.BubbleArea')]: 30,
  [skin('area.BubbleLeftArea')]: 30,
  [RIBBON]: 10,
  [skin('area.SloopyArea')]: 6,
  [skin('area.BubbleAreaLeft')]: 10,
  [skin('area.LeftTriangleArea')]: 5,
  [skin('area.RightTriangleArea')]: 5,
  [skin('area.BubbleAreaRight')]: 10,
  [skin('page.SloopyPageSkin')]: 3,
  [skin('page.BasicPageSkin')]: 20,
  [skin('page.LiftedBottomPageSkin')]: 20,
  [skin('page.LiftedTopPageSkin')]: 20,
  [skin('page.BorderPageSkin')]: 20,
  [skin('page.LiftedShadowPageSkin')]: 20,
  [skin('page.ShinyIPageSkin')]: 20,
  [skin('page.NoMarginPageSkin')]: 20,
}

/** How many pixels at the bottom of a container belong to its skin, and not to its content. */
export function getNonAnchorableHeight(
  { styleId, skin: ownSkin }: StructureNode,
  theme: Readonly<Record<string, DataItem>>,
): number {
  const item = own(theme, styleId?.replace('#', ''))
  return getNonAnchorableHeightForSkin(item?.['skin'] ?? ownSkin, item)
}
export function getNonAnchorableHeightForSkin(name: string | undefined, style: DataItem | undefined): number {
  // A ribbon's fold is a setting of its style.
  const fold = name === RIBBON ? Number.parseInt(style?.['style']?.properties?.els, 10) || 0 : 0
  return (own(edgeHeights, name) ?? 0) + fold
}
