// What embedded applications and their parts wear.
import type { SkinTable } from '../../componentsCore/skin-utils/format'
import { appFrameSkins } from './frames'
import { appPartSkins } from './parts'

export const applicationSkins: SkinTable = { ...appFrameSkins, ...appPartSkins }
