// Repeaters show cards in rows, one for each item of their data. The browser lays out the rows, so they are right
// before anything is measured, and each row is as high as its tallest card.
import { cloneElement, type VNode } from 'preact'
import { a11yProps } from '../../components/containers/a11y'
import { defineComponent, keys, skinBasedComp } from '../../componentsCore'
import { REPEATER_COMP_TYPE } from '../../model-runtime/constants'
import type { RepeaterNode } from './copies'
import { distancesOf, itemsPerRow } from './rows'

const sides: Readonly<Record<string, string>> = { RIGHT: 'end', CENTER: 'center', JUSTIFY: 'space-between' }

export const Repeater = defineComponent({
  displayName: 'Repeater',
  statics: { compType: REPEATER_COMP_TYPE },
  mixins: [skinBasedComp],
  propTypes: { templateLayout: keys.Repeater.templateLayout, childrenLayout: keys.Component.childrenLayout },
  getDefaultSkinName: () => 'skins.core.InlineSkin',

  rows(): object {
    const { compProp, templateLayout } = this.props
    const { alignment, horizontal, vertical } = distancesOf(compProp)
    const { itemCount = 1, templateWidth = 0, repeaterWidth = 0, docked } = templateLayout
    // While the page still arrives, a row in the middle would move with each card. Its columns are known.
    const columns = docked ? 'auto-fit' : Math.min(itemCount, itemsPerRow(repeaterWidth, templateWidth, horizontal))
    return {
      display: 'grid',
      gridTemplateColumns: `repeat(${columns || 1}, ${templateWidth}px)`,
      gap: `${vertical}px ${horizontal}px`,
      justifyContent: sides[alignment] ?? 'start',
      ...(compProp?.['direction'] === 'rtl' && { direction: 'rtl' }),
    }
  },
  card(card: VNode<any>): VNode<any> {
    const { childrenLayout, compProp, isResponsive, isMeshLayoutMechanism } = this.props
    const { width, height } = childrenLayout?.[card.props.id] ?? {}
    // A mirrored row changes only the order of the cards. Their texts keep their direction.
    const isMirrored = compProp?.['direction'] === 'rtl'
    // Where we do the layout, a card whose parts were collapsed is lower than designed.
    const size = isMeshLayoutMechanism ? { width, minHeight: height } : { width, height }
    const style = { position: 'relative', ...size, ...(isMirrored && { direction: 'ltr' }) }
    return cloneElement(card, { isListItem: true, ...(!isResponsive && { style }) })
  },

  getSkinProperties() {
    const { children, compData, isResponsive, structure } = this.props
    const minHeight = (structure as RepeaterNode | null)?.heightWithoutItems
    const cards = ([children ?? []].flat() as VNode<any>[]).map(this.card)
    return {
      '': { ...a11yProps(compData?.a11y), ...(!isResponsive && { style: { height: 'auto', minHeight } }) },
      inlineContent: { role: 'list', children: cards, ...(!isResponsive && { style: this.rows() }) },
    }
  },
})
