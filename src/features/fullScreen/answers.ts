// Switches the modes in which something covers the page.
import { windowObject } from '../../view-model/input/browser'
import type { ViewerSite } from '../../view-model/input/inputModel'
import { isInSSR } from '../../view-model/site/site'

const switching = (act: 'add' | 'remove', place: 'body' | 'documentElement', mode: string, scrollable?: string) =>
  function (this: ViewerSite, options?: { scrollable?: boolean }): void {
    const isFixed = act === 'add' && options?.scrollable === false
    const classes = [mode, ...(scrollable && !isFixed ? [scrollable] : [])]
    if (!this.$read(isInSSR)) return this.$read(windowObject)?.document[place].classList[act](...classes)
    // The server writes them into the page, where the browser's half ends the mode.
    if (act === 'remove') console.warn(`Only a browser can leave the mode "${mode}".`)
    else this[place === 'body' ? 'addBodyClass' : 'addHtmlClass'](0, 0, ...classes)
  }

const scrollable = 'fullScreenMode-scrollable'
export const enterFullScreenMode = switching('add', 'body', 'fullScreenMode', scrollable)
export const exitFullScreenMode = switching('remove', 'body', 'fullScreenMode', scrollable)
export const enterMediaZoomMode = switching('add', 'documentElement', 'media-zoom-mode')
export const exitMediaZoomMode = switching('remove', 'documentElement', 'media-zoom-mode')
export const enterOverflowHiddenMode = switching('add', 'body', 'overflowHidden')
export const exitOverflowHiddenMode = switching('remove', 'body', 'overflowHidden')

/** On phones, sets the body's own colour, which is visible while something covers a free site's page. */
export function dangerouslyForceBackground(this: ViewerSite, background: string): void {
  const body = this.$read(windowObject)?.document.body
  if (body) body.style.background = background
}
export function dangerouslyDisableForcedBackground(this: ViewerSite): void {
  dangerouslyForceBackground.call(this, '')
}
