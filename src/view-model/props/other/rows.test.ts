// Checks that all props are defined that our components use.
import { expect, test } from 'vitest'
import { componentClass, type ComponentRegistration } from '../../../componentsCore'
import { lateKeys } from '../../../componentsCore/latePropKeys'
import { everydayKeys } from '../../../componentsCore/propKeys'
import * as features from '../../../fesk-main/features'
import { getPackagesForComponent } from '../../../host-model/viewer'
import type { Features } from '../../../model-runtime'
import { keysByName } from '../../structure/classes'
import { componentProps, siteProps } from '..'

const keysOf = (tables: object): string[] => Object.values(tables).flatMap(Object.keys)

const idsIn = (tree: object): string[] =>
  Object.values(tree).flatMap(node => (typeof node.id === 'string' ? [node.id] : idsIn(node)))

/** Props that no table defines. Features pass them to their own components, but only the editor sets the last two. */
const handedOver = [
  'ResponsiveStylesRenderer.layoutCss', 'ResponsiveStylesRenderer.layoutDsOverrides', 'PinnedRootBeforeHeader.zIndex',
  'PinnedRootBeforePagesContainer.zIndex', 'PinnedRootBeforeFooter.zIndex', 'PinnedRootAfter.zIndex',
  'compFactoryRuntimeState', 'Mobile.mobileZoom',
]

test('every prop that our components can use is defined in a table', async () => {
  const tables = await Promise.all([
    import('.'),
    ...Object.values(features as Features).flatMap(({ props }) => props?.() ?? []),
  ])
  const rows = new Set(
    [siteProps, componentProps, ...tables.flatMap(table => Object.values(table))].flatMap(Object.keys),
  )
  expect([...idsIn(everydayKeys), ...idsIn(lateKeys)].filter(id => !rows.has(id)).sort()).toEqual(handedOver.sort())
})

test('features that define their own props have all props that their components use', async () => {
  const early = keysOf({ siteProps, componentProps })
  const missing = await Promise.all(
    Object.values(features as Features).map(async ({ withOwnProps = [], late, props }) => {
      if (!withOwnProps.length) return []
      const { components } = (await late!()) as { components: readonly ComponentRegistration[] }
      const known = new Set([...early, ...keysOf((await props?.()) ?? {}), ...handedOver])
      const isOwn = ({ type }: ComponentRegistration) =>
        [type, ...getPackagesForComponent(type)].some(name => withOwnProps.includes(name))
      const asked = components
        .filter(isOwn)
        .flatMap(({ definition }) => Object.values(keysByName(componentClass(definition).propTypes)))
      return asked.filter(key => !known.has(key))
    }),
  )
  expect(missing.flat()).toEqual([])
})
