// Which values a component passes on to the components that it creates itself.
import type { PropKey } from './createPropKeys'
import { layersOf, type BuiltClass } from './defineComponent'
import type { Defined, KeysOf, PropTypes } from './definition'
import type { Exports } from './skin-utils/format'

const isInjected = (key: unknown): key is PropKey => Boolean((key as PropKey | undefined)?.id)

/** Without the plain props, which parents set by hand. */
export const getDorvoTypesFromPropTypes = (propTypes: PropTypes = {}): PropTypes =>
  Object.fromEntries(Object.entries(propTypes).filter(([, key]) => isInjected(key)))

/** All that a definition and its mixins name. Its own entries win, then those of the earlier mixin. */
export function getDorvoTypesByDefinition<D>(definition: Defined<D>): KeysOf<D> {
  const all: PropTypes = Object.assign({}, ...layersOf(definition).reverse().map(layer => layer.propTypes))
  return getDorvoTypesFromPropTypes(all) as KeysOf<D>
}

/** A child shares the page and its parent's root, theme and design. Who it is, its parent decides. */
const shared = ['Component.rootId', 'Component.rootNavigationInfo', 'Component.theme', 'Component.compDesign']
const ownOfEach = /^(?:Component|RenderRealtimeConfig)\.[^.]+$|^Layout\.layoutComponentClassName$/
export const isPassableToChild = ({ id }: PropKey): boolean => shared.includes(id) || !ownOfEach.test(id)

const passed = new WeakMap<object, string[]>()
function passedNames(component: BuiltClass): string[] {
  let names = passed.get(component)
  if (!names) {
    const injected = getDorvoTypesFromPropTypes(component.propTypes)
    passed.set(component, (names = Object.keys(injected).filter(name => isPassableToChild(injected[name]!))))
  }
  return names
}

export const getChildDorvoTypes = (
  component: BuiltClass,
  props: Readonly<Record<string, any>>,
): Record<string, unknown> =>
  Object.fromEntries(passedNames(component).flatMap(name => (name in props ? [[name, props[name]]] : [])))

/** The rules of a part's skin stand under the parent's style id and the part's name. */
export function getChildStyleDataFromSkinPart(
  part: string,
  skinExports: Exports | undefined,
  styleId: string | null,
): { skin?: string; styleId: string } {
  const exported = skinExports?.[part]
  return { ...(typeof exported === 'object' && { skin: exported.skin }), styleId: (styleId ?? '') + part }
}
