import { expect, test } from 'vitest'
import { everydayComponents } from '../src/components'
import { type ComponentDefinition, type ComponentRegistration, componentClass } from '../src/componentsCore'
import * as features from '../src/fesk-main/features'
import type { Features } from '../src/model-runtime'
import { everydaySkins } from '../src/skins'
import { lateSkins } from '../src/skins/late'

/** Components that get their skin from the component that creates them. */
const parts = ['core.components.MenuButton', 'LinkBarItem', 'VerticalAnchorsMenuItem', 'SiteBackground']

test('a component whose look nobody knows has the plain one of its family', async () => {
  const late = await Promise.all(
    Object.values(features as Features).map(async feature => {
      const part = (await feature.late?.()) as { components?: readonly ComponentRegistration[] } | undefined
      return part?.components ?? []
    }),
  )
  const wrong = [...everydayComponents, ...late.flat()].flatMap(({ type, definition, skins }) => {
    const { prototype } = componentClass(definition as ComponentDefinition)
    const name = prototype.getDefaultSkinName?.()
    const isKnown = name in everydaySkins || name in lateSkins || name in (skins ?? {})
    return !prototype.findSkin || isKnown || parts.some(part => type.endsWith(part)) ? [] : [`${type}: ${name}`]
  })
  expect(wrong).toEqual([])
})
