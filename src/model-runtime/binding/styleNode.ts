// The style elements of the viewer. All CSS that it writes goes through here.
import { createElement, type VNode } from 'preact'

/** Raw CSS, so that ">" stays a selector. Only an end tag could break out of the element. */
export function styleElement(css: string, props: Record<string, unknown> = {}): VNode {
  const content = { __html: css.replaceAll('</', '<\\/') }
  return createElement('style', { type: 'text/css', ...props, dangerouslySetInnerHTML: content } as object)
}

/** One style element for each entry. With a `rootId`, its rules apply only inside that element. */
export const ComponentStyleNode = (props: { cssData: Record<string, string>; rootId?: string }): VNode[] =>
  Object.entries(props.cssData).map(([id, css]) =>
    styleElement(props.rootId ? scopeCss(css, `#${CSS.escape(props.rootId)}`) : css, { key: id, 'data-styleid': id }),
  )

export const StylesContainer = ({ children }: { children?: unknown }): VNode =>
  createElement('div', { 'data-aid': 'stylesContainer' } as object, children as VNode[])

export const UploadedFontsStyleNode = ({ fontFacesString }: { fontFacesString: string }): VNode =>
  styleElement(fontFacesString, { key: 'uploadFontsStyleNode', 'data-styleid': 'uploadedFonts' })

/**
 * Limits CSS to what is below a selector. It expects one rule in each line, and leaves lines like `@media … {` alone.
 */
export function scopeCss(css: string, scope: string): string {
  return css
    .trim()
    .split('\n')
    .map(line => {
      const end = line.indexOf('{')
      if (end < 1 || /^\s*@/.test(line)) return line
      const selectors = line.slice(0, end).split(',')
      return selectors.map(selector => `${scope} ${selector}`).join(',') + line.slice(end)
    })
    .join('\n')
}
