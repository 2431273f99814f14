import { expect, test } from 'vitest'
import { keys } from '../../../componentsCore'
import { lateKeys } from '../../../componentsCore/latePropKeys'
import * as features from '../../../fesk-main/features'
import type { Features } from '../../../model-runtime'
import { componentProps, siteProps } from '..'

const idsIn = (tree: object): string[] =>
  Object.values(tree).flatMap(node => (typeof node.id === 'string' ? [node.id] : idsIn(node)))

/** A feature hands these to its own component. The last two are the editor's. */
const handedOver = [
  'ResponsiveStylesRenderer.layoutCss', 'ResponsiveStylesRenderer.layoutDsOverrides', 'PinnedRootBeforeHeader.zIndex',
  'PinnedRootBeforePagesContainer.zIndex', 'PinnedRootBeforeFooter.zIndex', 'PinnedRootAfter.zIndex', 'compFactoryRuntimeState',
  'Mobile.mobileZoom',
]

test('each prop that our components can ask for has its row', async () => {
  const tables = await Promise.all([import('.'), ...Object.values(features as Features).flatMap(({ props }) => props?.() ?? [])])
  const rows = new Set([siteProps, componentProps, ...tables.flatMap(table => Object.values(table))].flatMap(Object.keys))
  expect([...idsIn(keys), ...idsIn(lateKeys)].filter(id => !rows.has(id)).sort()).toEqual(handedOver.sort())
})
