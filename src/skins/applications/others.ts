// All skins of embedded applications and their parts.
import type { SkinTable } from '../../componentsCore/skin-utils/format'
import { appFrameSkins } from './frames'
import { appPartSkins } from './parts'

export const applicationSkins: SkinTable = { ...appFrameSkins, ...appPartSkins }
