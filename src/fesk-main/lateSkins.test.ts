// Checks that a page loads the rare skins only for those that no component brings along.
import { expect, test } from 'vitest'
import { hasSkins } from '../components/skinsThere'
import type { Features } from '../model-runtime'
import { lateSkins } from '../skins/late'
import type { Part } from '../view-model/joints'
import * as features from './features'

test('the skins of late components come with them, and no others', async () => {
  // Loads every late part of every feature, since the names of their skins are known only after
  // that.
  const late = Object.values(features as Features).flatMap(feature => feature.late ?? [])
  const parts = (await Promise.all(late.map(load => load()))) as { default: Part }[]
  const brought = parts.flatMap(part => part.default.components?.flatMap(({ skins = {} }) => Object.keys(skins)) ?? [])
  // Asks `hasSkins` about a made-up page with a single box that wears this skin.
  const isExpected = (skin: string): boolean =>
    hasSkins([{ structure: { box: { id: '', componentType: '', skin } }, data: { theme_data: {} } }])
  const rare = Object.keys(lateSkins)
  // Whatever a late component brings must count as there.
  expect(new Set(brought.filter(name => !isExpected(name)))).toEqual(new Set())
  // The other way round: a rare skin that counts as there although no component brings it would be
  // missing on the page.
  expect(rare.filter(name => isExpected(name) && !brought.includes(name))).toEqual([])
})
