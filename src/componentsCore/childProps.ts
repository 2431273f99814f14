// Works out which props a component passes on to the components that it creates itself.
import { type BuiltClass, layersOf } from './defineComponent'
import type { Defined, KeysOf, PropTypes } from './definition'
import { idOf } from './keys'
import type { Exports } from './skin-utils/format'

/** The props that the view model provides. Props that parents set by hand have no key, and are left out. */
export const getDorvoTypesFromPropTypes = (propTypes: PropTypes = {}): PropTypes =>
  Object.fromEntries(Object.entries(propTypes).filter(([, key]) => idOf(key)))

/** The prop keys of a definition and its mixins. Its own win, then those of the earlier mixin. */
export function getDorvoTypesByDefinition<D>(definition: Defined<D>): KeysOf<D> {
  const all: PropTypes = Object.assign(
    {},
    ...layersOf(definition)
      .reverse()
      .map(layer => layer.propTypes),
  )
  return getDorvoTypesFromPropTypes(all) as KeysOf<D>
}

/** Facts about the page are passed on to children, and of the parent's own props only these. */
const shared = ['Component.rootId', 'Component.rootNavigationInfo', 'Component.theme', 'Component.compDesign']
const ownOfEach = /^(?:Component|RenderRealtimeConfig)\.[^.]+$|^Layout\.layoutComponentClassName$/
const isPassableToChild = (key: PropTypes[string]): boolean => {
  const id = idOf(key) ?? ''
  return shared.includes(id) || !ownOfEach.test(id)
}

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

/**
 * The skin and the style id of a child in a skin part. Its style id is that of the parent plus the name of the part.
 */
export function getChildStyleDataFromSkinPart(
  part: string,
  skinExports: Exports | undefined,
  styleId: string | null,
): { skin?: string; styleId: string } {
  const exported = skinExports?.[part]
  return { ...(typeof exported === 'object' && { skin: exported.skin }), styleId: (styleId ?? '') + part }
}
