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
  const missing = await Promise.all(
    Object.values(features as Features).map(async ({ withOwnProps = [], late, props }) => {
      if (!withOwnProps.length) return []
      const { components = [] } = (await late!()).default
      const known = new Set<string>([...early, ...keysOf((await props?.()) ?? {}), ...handedOver])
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
