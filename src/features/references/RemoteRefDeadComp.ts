// A note in place of a widget that could not be loaded.
import type { VNode } from 'preact'
import { defineComponent, keys, required } from '../../componentsCore'
import { element } from '../../componentsCore/element'
import { REMOTE_REF_DEAD_COMP } from './types'

const outline = 'M11 1.5a9.5 9.5 0 1 0 0 19 9.5 9.5 0 0 0 0-19zm0 1.2a8.3 8.3 0 1 1 0 16.6 8.3 8.3 0 0 1 0-16.6z'
const mark = 'M10.2 6h1.6v6.6h-1.6zM10.2 14.4h1.6V16h-1.6z'
const line = { x: 0, lengthAdjust: 'spacingAndGlyphs', 'font-size': '5', fill: '#7A92A5' }
const part = (name: string): string => `${REMOTE_REF_DEAD_COMP}-${name}`

export const RemoteRefDeadComp = defineComponent({
  displayName: 'RemoteRefDeadComp',
  statics: { compType: REMOTE_REF_DEAD_COMP },
  propTypes: { deadCompText: required(keys.RemoteRefDeadComp.deadCompText) },
  render(): VNode<any> {
    const {
      id,
      deadCompText: { title, desc },
    } = this.props
    const icon = {
      class: part('icon'),
      width: 22,
      height: 23,
      viewBox: '0 0 22 23',
      fill: '#174165',
      'aria-hidden': true,
    }
    return element(
      'div',
      { id, style: { width: '100%', height: '100%' } },
      element(
        'div',
        { style: { margin: '0 auto', width: 'fit-content', marginTop: '12px' } },
        element('svg', icon, element('path', { d: outline + mark })),
        // The drawing is as high as its two lines. A square one would push down the components below.
        element(
          'svg',
          { viewBox: '0 0 100 24', width: '100%' },
          element('text', { ...line, y: 10, class: part('title'), 'font-weight': 'bold' }, title),
          element('text', { ...line, dy: 20, class: part('desc') }, desc),
        ),
      ),
    )
  },
})
