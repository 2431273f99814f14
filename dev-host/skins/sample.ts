// Draws a sample of a skin from its parts, with contents in each of them.
import { createElement, type VNode } from 'preact'
import { type SkinProperties, skinsMap } from '../../src/componentsCore'
import { addProps, renderSkin } from '../../src/componentsCore/renderSkin'
import type { SkinDefinition, SkinNode } from '../../src/componentsCore/skin-utils/format'
import { contentOf, picture, story } from './contents'
import { applicationItems, type Box, itemParts, itemsIn } from './items'

export interface SampleProps {
  skin: SkinDefinition
  id: string
  styleId: string
  box: Box
  /** The props that a component of the skin's family gives to single parts. */
  parts?: SkinProperties | undefined
  /** Attributes of a field in this state. */
  field?: object | undefined
  [attribute: string]: unknown
}

const isField = (tag: string): boolean => /^(input|select|textarea)$/.test(tag)
const isTicked = (type: unknown): boolean => type === 'checkbox' || type === 'radio'

export function Sample({ skin, id, styleId, box, parts: given = {}, field, ...root }: SampleProps): VNode<any> {
  const parts: SkinProperties = { '': { ...root, ...given[''] } }
  const fill = ([tag, name, , { type }, ...inner]: SkinNode): void => {
    if (name) {
      const own = given[name]
      parts[name] =
        own === 'remove'
          ? own
          : {
              ...(otherSkin(skin, name) ?? (inner.length ? {} : contentOf(name, tag))),
              ...(isTicked(type) && { 'data-type': type, defaultChecked: true }),
              ...(isField(tag) && field),
              ...own,
            }
    }
    inner.forEach(node => typeof node !== 'string' && fill(node))
  }
  skin.react.forEach(fill)
  // A skin without parts only has a root.
  if (!skin.react.length && !given['']) parts['']!['addChildren'] = story

  const items = itemsIn(skin, box)
  if (items) addProps(parts, items.holder, { children: drawItems(items, id, styleId) })
  if (Object.keys(skin.css).some(selector => selector.includes('_galleryDisplayer'))) {
    const height = box.height - 40
    const children = applicationItems(styleId, { ...box, height })
    parts['itemsContainer'] = { children, style: { position: 'relative', height } }
  }
  return renderSkin({ props: { id, styleId }, refs: {} }, skin.react, parts)
}

const drawItems = ({ name, skin, places }: NonNullable<ReturnType<typeof itemsIn>>, id: string, styleId: string) =>
  places.map((place, at) => {
    const style = { position: 'absolute', ...place }
    const parts = itemParts(skin, place, [], at)
    return createElement(Sample, {
      skin,
      id: id + name + at,
      styleId: styleId + name,
      key: at,
      box: place,
      parts,
      style,
    })
  })

/** The skin of a part that is a component itself. */
function otherSkin({ exports }: SkinDefinition, name: string): Record<string, unknown> | undefined {
  const exported = exports[name]
  if (typeof exported !== 'object') return undefined
  const addChildren = /^(image|img)$/.test(name) ? picture() : undefined
  return { parentConst: Part, skin: skinsMap.get(exported.skin), addChildren }
}
/** Draws such a part. Without content, it is drawn from its own skin's parts. */
const Part = ({ skin, id, className, children, ...props }: Record<string, any>): VNode<any> => {
  const content = children?.length === 0 ? {} : { children }
  return createElement(Sample, { skin, id, styleId: className, box: { width: 200, height: 40 }, ...props, ...content })
}
