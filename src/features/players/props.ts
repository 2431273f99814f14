// What players and their controls ask for.
import type { ComponentProps, SiteProps } from '../../view-model/props/rows'
import { controlProps } from './controls'
import { soundCompProps, soundProps } from './sounds'

export const siteProps: SiteProps = soundProps
export const componentProps: ComponentProps = { ...soundCompProps, ...controlProps }
