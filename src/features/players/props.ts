// The props of players and their controls.
import type { ComponentProps, SiteProps } from '../../view-model/props/rows'
import { controlProps } from './controls'
import { soundCompProps, soundProps } from './sounds'

export const siteProps = soundProps satisfies SiteProps
export const componentProps = { ...soundCompProps, ...controlProps } satisfies ComponentProps
