// What the hosting service says about each older application: its parts, by name.
import { mapValues } from 'es-toolkit'
import { blogAppPartNames } from '../../src/helpers/blogParts'

export const descriptors: Record<string, object> = {
  blog: { parts: mapValues(blogAppPartNames, id => ({ id })), views: [], generatedViews: [] },
  appbuilder: { parts: {}, views: [] },
}
