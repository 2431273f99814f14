// On pages for search engines, replaces applications by the markup that they offer, and their galleries by tables of
// pictures.
import { mapValues } from 'es-toolkit'
import { type ComponentClass, createElement, type VNode } from 'preact'
import {
  type BuiltClass,
  type ComponentDefinition,
  type ComponentExtension,
  defineComponent,
  keys,
} from '../../componentsCore'
import { buildClass } from '../../componentsCore/defineComponent'
import { element } from '../../componentsCore/element'
import { filterHtml, tags, textTags } from '../../helpers/markup/html'
import type { DataItem } from '../../page/records'
import { part } from '../../view-model/joints'

/** Builds a class with the props and styles of the one that it replaces. */
function around(component: BuiltClass, definition: ComponentDefinition): BuiltClass {
  const { getCompCss, getCompFonts, propTypes } = component
  return Object.assign(buildClass({ ...definition, propTypes: { ...definition.propTypes, ...propTypes } }), {
    ...(getCompCss && { getCompCss }),
    ...(getCompFonts && { getCompFonts }),
  })
}

/** The attributes of schema.org, which say what a text is: the name of a thing, its price, or a date. */
const facts = 'itemscope itemtype itemprop itemid content vocab typeof property resource'.split(' ')
const factTags = tags({ main: '', time: 'datetime', data: 'value', meta: '', link: 'href' })
/** What isn't allowed leaves its words, unless it would run or load something. */
const others = {
  tags: mapValues({ ...textTags, ...factTags }, own => [...own, ...facts]),
  replace: (element: HTMLElement): void =>
    /^(?:script|style|iframe)$/.test(element.localName) ? element.remove() : element.replaceWith(...element.childNodes),
}
const factsOf = (markup: string): string => filterHtml(markup, { others })

export const asMarkup: ComponentExtension = component =>
  around(
    component,
    defineComponent({
      displayName: 'ForwardRef(seoTpa)',
      propTypes: { seoHtmlContent: keys.TPA.seoHtmlContent, style: keys.Component.style },
      render(): VNode {
        const { id, seoHtmlContent, style } = this.props
        if (!seoHtmlContent) return createElement(component as ComponentClass, this.props as {})
        // The designed height belongs to the application's frame, so the markup gets its own.
        const { height, ...place } = style ?? {}
        return element('div', { id, style: place, dangerouslySetInnerHTML: { __html: factsOf(seoHtmlContent) } })
      },
    }),
  )

const [PICTURE_WIDTH, SPACING] = [250, 20]
const titled = ['titleAndDescription', 'titleOnly']
const described = ['titleAndDescription', 'descriptionOnly']

export const asTable: ComponentExtension = component =>
  around(
    component,
    defineComponent({
      displayName: 'ForwardRef(seoGallery)',
      propTypes: {
        staticMediaUrl: keys.ServiceTopology.staticMediaUrl,
        renderLink: keys.gallerySeoHOC.renderLink,
        renderImageZoomLink: keys.gallerySeoHOC.renderImageZoomLink,
        compData: keys.Component.compData,
        compProp: keys.Component.compProp,
        style: keys.Component.style,
        rootNavigationInfo: keys.Component.rootNavigationInfo,
      },
      linkOf(item: DataItem): { href?: string; target?: string } {
        const { id, compData, compProp, renderLink, renderImageZoomLink, rootNavigationInfo } = this.props
        const action = compProp?.['galleryImageOnClickAction']
        if (action === 'zoomMode') return renderImageZoomLink(rootNavigationInfo, item, compData?.id, undefined, id)
        return action === 'goToLink' && item['link'] ? renderLink(item['link'], rootNavigationInfo) : {}
      },
      cell(item: DataItem): VNode {
        const { compProp, staticMediaUrl } = this.props
        const { id, uri, title, description, width, height } = item as Record<string, any>
        const { href, target } = this.linkOf(item)
        const picture = element('img', {
          src: `${staticMediaUrl}/${uri}`,
          alt: title,
          itemProp: 'contentURL',
          width: PICTURE_WIDTH,
          height: Math.floor((PICTURE_WIDTH * height) / width) || undefined,
        })
        const facts = { itemScope: true, itemType: 'https://schema.org/ImageObject' }
        const cell = { key: id, id, ...facts, style: { verticalAlign: 'middle' } }
        return element(
          'th',
          cell,
          href ? element('a', { href, target }, picture) : picture,
          element(
            'div',
            {},
            titled.includes(compProp?.['textMode']) && element('h2', { itemProp: 'name' }, title),
            described.includes(compProp?.['textMode']) && element('h3', { itemProp: 'description' }, description),
          ),
        )
      },
      render(): VNode {
        const { id, compData, style } = this.props
        const items: readonly DataItem[] = compData?.['items'] ?? []
        const width = Number.parseFloat(String(style?.['width'])) || 0
        // Narrow galleries show one picture in each row.
        const perRow = Math.max(1, Math.floor(width / (PICTURE_WIDTH + SPACING)))
        const rows = Array.from({ length: Math.ceil(items.length / perRow) }, (_, row) =>
          element('tr', { key: row }, ...items.slice(row * perRow, (row + 1) * perRow).map(this.cell)),
        )
        const place = style?.['position'] && { position: style['position'] }
        const look = { borderCollapse: 'separate', borderSpacing: SPACING, ...place }
        return element('table', { id, type: component.displayName, style: look }, element('tbody', {}, ...rows))
      },
    }),
  )

const named = (prefix: string, names: string): string[] => names.split(' ').map(name => prefix + name)
const applications = named('wysiwyg.viewer.components.tpapps.', 'TPASection TPAMultiSection TPAWidget TPAGluedWidget')
const galleries = [
  ...named('wysiwyg.viewer.components.tpapps.', 'TPA3DGallery TPA3DCarousel'),
  ...named(
    'tpa.viewer.components.',
    'Masonry Honeycomb Freestyle Accordion Collage Impress StripShowcase StripSlideshow Thumbnails',
  ),
]
export const extensions: Record<string, ComponentExtension> = {
  ...Object.fromEntries(applications.map(type => [type, asMarkup])),
  ...Object.fromEntries(galleries.map(type => [type, asTable])),
}

/** The galleries' own classes come from the hosting service, and the server can't load them. Tables need none. */
const components = galleries.map(type => ({ type, definition: { displayName: type.split('.').at(-1)! } }))

export default part({ components, extensions, layouters: [{ types: galleries, height: 'element' }] })
