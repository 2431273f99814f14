// The icons of a player's buttons: the owner's or the default ones.
import { createElement, type VNode } from 'preact'
import { own } from '../../helpers/records'
import { styleElement } from '../../model-runtime/binding/styleNode'
import type { IconProps } from '../vectorImages/icons'

const drawn = {
  play: 'M8 5v14l11-7z',
  pause: 'M6 5h4v14H6zM14 5h4v14h-4z',
  replay: 'M12 5V1L7 6l5 5V7a6 6 0 1 1-6 6H4a8 8 0 1 0 8-8z',
  volume: 'M3 9v6h4l5 5V4L7 9zM15 8v8a4 4 0 0 0 0-8zM15 3v2a7 7 0 0 1 0 14v2a9 9 0 0 0 0-18z',
  muted:
    'M3 9v6h4l5 5V4L7 9zM15 9.4 16.4 8l2.6 2.6L21.6 8 23 9.4 20.4 12 23 14.6 21.6 16 19 13.4 16.4 16 15 14.6 17.6 12z',
  fullscreen: 'M4 4h6v2H6v4H4zM14 4h6v6h-2V6h-4zM4 14h2v4h4v2H4zM18 14h2v6h-6v-2h4z',
  exitFullscreen: 'M8 4h2v6H4V8h4zM14 4h2v4h4v2h-6zM4 14h6v6H8v-4H4zM14 14h6v2h-4v4h-2z',
}
export type IconName = keyof typeof drawn

const element = createElement as (type: string, props: object, ...children: unknown[]) => VNode

export function controlIcon(id: string, name: IconName, icons: Readonly<Record<string, IconProps>> | null): VNode {
  const icon = own(icons, name)
  if (!icon?.svgString) {
    const path = element('path', { d: drawn[name], fill: 'currentColor' })
    return element('svg', { key: name, viewBox: '0 0 24 24', width: '100%', height: '100%', 'aria-hidden': true }, path)
  }
  const scope = `${id}${name}icon`
  const rules = icon.overrideColorsAsCss.map(rule => `[id=${JSON.stringify(scope)}] ${rule}`).join('')
  // The markup was sanitized when it arrived.
  const shape = element('span', { style: { display: 'contents' }, dangerouslySetInnerHTML: { __html: icon.svgString } })
  const frame = {
    id: scope,
    'aria-hidden': true,
    style: icon.shapeStyle,
    'data-svg-id': icon.svgId,
    'data-preserve-viewbox': 'preserve',
    'data-strokewidth': 0,
  }
  return element('span', { key: name, ...frame }, rules && styleElement(rules), shape)
}
