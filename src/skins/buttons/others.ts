// Buttons in all other shapes and materials.
import type { SkinTable } from '../../componentsCore/skin-utils/format'
import { drawnButtonSkins } from './drawn'
import { pointedButtonSkins } from './pointed'
import { shadedButtonSkins } from './shaded'

export const otherButtonSkins: SkinTable = { ...shadedButtonSkins, ...pointedButtonSkins, ...drawnButtonSkins }
