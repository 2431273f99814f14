// Compares drawing a gallery of pictures with the same grid written by hand.
import { Component, createElement, type VNode } from 'preact'
import { mediaComponents } from '../src/components/media'
import { compRegistrar, rowsOf, skinsMap } from '../src/componentsCore'
import { Displayer } from '../src/features/galleries/Displayer'
import { MatrixGallery } from '../src/features/galleries/MatrixGallery'
import { gallerySkins } from '../src/skins/galleries/others'
import { imageSkins } from '../src/skins/photos/everyday'
import { freshPage, put } from './hand'
import { type Row, race, ratio } from './measure'

const COUNT = 100
/**
 * The index is part of the id, the address and the title, so the markup of one item differs from
 * that of the next in these places.
 */
const items = Array.from({ length: COUNT }, (_, index) => ({
  id: `picture${index}`,
  uri: `${index}.jpg`,
  width: 1500,
  height: 1000,
  title: `Picture ${index}`,
  description: 'A pot',
}))

/**
 * The class is looked up by its type, so this works only after the components are registered, as
 * they are at the start of the measurement.
 */
function gallery(): VNode {
  const type = compRegistrar.getCompReactClass(MatrixGallery.statics!.compType!) as any
  // Five columns and at most 20 rows have room for exactly the 100 items. With fewer rows the
  // check of the count below could fail.
  return createElement(type, {
    id: 'gallery',
    styleId: 'style',
    skin: 'wysiwyg.viewer.skins.gallery.MatrixGalleryMinimal',
    structure: {},
    fontsMap: [],
    renderType: 'fesk',
    cssFiltersSupported: true,
    devicePixelRatio: 1,
    compData: { id: 'all', items },
    compProp: { numCols: 5, maxRows: COUNT / 5, margin: 10, alignText: 'left' },
    style: { position: 'absolute', width: 980, height: 4000 },
    handleAction: () => {},
    // The clock stands still, so the time of day can't change what is drawn.
    now: () => 0,
  }) as VNode
}

/** An element of the gallery as plain data, in which "$" stands for the number of the item. */
interface Part {
  tag: string
  attributes: Record<string, string>
  children: (Part | string)[]
}
/**
 * Copies the element with all its descendants. Each occurrence of the index in an attribute or a
 * text becomes "$", wherever it stands, so the index must not occur in unrelated numbers.
 */
const partOf = (element: Element, index: string): Part => {
  const generic = (text: string): string => text.replaceAll(index, '$')
  return {
    tag: element.localName,
    attributes: Object.fromEntries([...element.attributes].map(({ name, value }) => [name, generic(value)])),
    children: [...element.childNodes].map(child =>
      child instanceof Element ? partOf(child, index) : generic(child.nodeValue ?? ''),
    ),
  }
}
/** Writes an item as a component of its own, with the same elements as in the gallery. */
class Item extends Component<{ part: Part; index: number; style: string }> {
  /**
   * Puts the item's own index back for each "$", so item 5 gets "picture5" where the copied one
   * had "picture77". The children are written the same way, one level after the other.
   */
  override render() {
    const { part, index, style } = this.props
    const write = ({ tag, attributes, children }: Part, more?: object): VNode => {
      const own: Record<string, string> = {}
      for (const name in attributes) own[name] = attributes[name]!.replaceAll('$', String(index))
      return createElement(
        tag,
        { ...own, ...more } as object,
        children.map(child => (typeof child === 'string' ? child.replaceAll('$', String(index)) : write(child))),
      ) as VNode
    }
    // Only the outermost element gets the style from outside. It replaces the copied one, which
    // holds the place of item 77.
    return write(part, { style })
  }
}

export function measure(): Row[] {
  skinsMap.addBatch({ ...imageSkins, ...gallerySkins })
  for (const { type, definition } of [...mediaComponents, ...rowsOf([MatrixGallery, Displayer])])
    compRegistrar.register(type, definition)
  put(gallery(), freshPage())
  const drawn = [...document.querySelectorAll('[data-image-index]')]
  if (drawn.length !== COUNT) throw new Error(`The gallery shows ${drawn.length} pictures.`)
  // Two equal digits are unlikely to occur elsewhere. With item 5, the 5 in a width of 1500 would
  // be replaced too.
  const part = partOf(drawn[77]!, '77')
  // The position differs from item to item and can't be derived from the index, so each style is
  // taken as drawn.
  const styles = drawn.map(element => element.getAttribute('style')!)
  const byHand = (): VNode =>
    createElement(
      'div',
      {},
      styles.map((style, index) => createElement(Item, { key: index, part, index, style })),
    )
  put(byHand(), freshPage())
  // Elements and pages are made while preparing. The measured part is the drawing, in which the
  // gallery works out its layout and the items by hand write their elements.
  const time = race(15, {
    gallery: () => {
      const [page, element] = [freshPage(), gallery()]
      return () => put(element, page)
    },
    hand: () => {
      const [page, element] = [freshPage(), byHand()]
      return () => put(element, page)
    },
  })
  return [ratio(`gallery of ${COUNT} pictures, against the same grid by hand`, time.gallery, time.hand, 2)]
}
