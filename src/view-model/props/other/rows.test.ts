// Checks that the props are defined which components use that come with their own ones.
import { expect, test } from 'vitest'
import { type ComponentRegistration, componentClass } from '../../../componentsCore'
import type { HandedOver } from '../../../fesk-main/everyRow'
import * as features from '../../../fesk-main/features'
import { getPackagesForComponent } from '../../../host-model/viewer'
import type { Features } from '../../../model-runtime'
import { keysByName } from '../../structure/classes'
import { componentProps, siteProps } from '..'

const keysOf = (tables: object): string[] => Object.values(tables).flatMap(Object.keys)

/** Props that no table defines. Features pass them to their own components, but only the editor sets the last two. */
const handedOver: HandedOver[] = [
  'ResponsiveStylesRenderer.layoutCss',
  'ResponsiveStylesRenderer.layoutDsOverrides',
  'PinnedRootBeforeHeader.zIndex',
  'PinnedRootBeforePagesContainer.zIndex',
  'PinnedRootBeforeFooter.zIndex',
  'PinnedRootAfter.zIndex',
  'compFactoryRuntimeState',
  'Mobile.mobileZoom',
]

test('features that define their own props have all props that their components use', async () => {
  const early = keysOf({ siteProps, componentProps })
  const owners = Object.values(features as Features).filter(({ withOwnProps }) => withOwnProps)
  const rows = new Map(await Promise.all(owners.map(async one => [one, keysOf((await one.props?.()) ?? {})] as const)))
  const missing = await Promise.all(
    owners.map(async ({ withOwnProps = [], late }) => {
      const { components = [] } = (await late!()).default
      return components.flatMap(({ type, definition }: ComponentRegistration) => {
        // A component can need several packages. All of them are there before it is.
        const names = [type, ...getPackagesForComponent(type)]
        if (!names.some(name => withOwnProps.includes(name))) return []
        const together = owners.filter(one => one.withOwnProps!.some(name => names.includes(name)))
        const known = new Set<string>([...early, ...together.flatMap(one => rows.get(one)!), ...handedOver])
        return Object.values(keysByName(componentClass(definition).propTypes)).filter(key => !known.has(key))
      })
    }),
  )
  expect(missing.flat()).toEqual([])
})
