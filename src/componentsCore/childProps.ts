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

const passed = new WeakMap<object, PropTypes>()
/** The prop keys of a component whose values come from the one that creates it. */
export function getDorvoTypesForChildComponentClass(component: BuiltClass): PropTypes {
  let keys = passed.get(component)
  if (!keys) {
    const injected = Object.entries(getDorvoTypesFromPropTypes(component.propTypes))
    passed.set(component, (keys = Object.fromEntries(injected.filter(([, key]) => isPassableToChild(key)))))
  }
  return keys
}

export const getChildDorvoTypes = (
  component: BuiltClass,
  props: Readonly<Record<string, any>>,
): Record<string, unknown> =>
  Object.fromEntries(
    Object.keys(getDorvoTypesForChildComponentClass(component)).flatMap(name =>
      name in props ? [[name, props[name]]] : [],
    ),
  )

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
