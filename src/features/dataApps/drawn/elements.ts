// What parts of older applications draw with: elements, the theme's fonts, and dates.
import type { VNode } from 'preact'
import { element } from '../../../componentsCore/element'

/** The theme's fonts. So a blog looks like the rest of its site. */
export const font = { title: 'font_3', heading: 'font_5', body: 'font_8', small: 'font_9' } as const

export type Child = VNode | string | null | undefined | false
export type Props = Record<string, unknown>
export const h = (type: string, props: Props, ...children: (Child | readonly Child[])[]): VNode =>
  element(type, props, ...children)

/** Everybody sees the day on which the post was written, wherever he is. */
export function day(iso: string | undefined, language: string, options: Intl.DateTimeFormatOptions): string {
  const date = new Date(iso ?? '')
  return Number.isNaN(date.getTime())
    ? ''
    : new Intl.DateTimeFormat(language, { timeZone: 'UTC', ...options }).format(date)
}
export const fullDay = { day: 'numeric', month: 'long', year: 'numeric' } as const
export const fullMonth = { month: 'long', year: 'numeric' } as const
