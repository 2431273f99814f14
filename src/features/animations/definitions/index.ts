/*
 * Merges the tables of animations into lookups by name, where later tables win over earlier ones.
 * Phones get the common table with their own entrances laid over it. Page transitions stay out of
 * both and are exported separately. The table of properties takes in everything, but there the
 * common version of a name wins, and the phone tables only add names such as DropClipIn.
 */
import { backgrounds } from './backgrounds'
import { changes } from './changes'
import type { AnimationProperties, Definition } from './definition'
import { entrances, mobileEntrances } from './entrances'
import { exits } from './exits'
import { plainSteps } from './steps'
import { transitions } from './transitions'

const everywhere: Readonly<Record<string, Definition>> = {
  ...plainSteps,
  ...entrances,
  ...exits,
  ...changes,
  ...backgrounds,
}
/**
 * The order matters: spread first, the phone versions would be replaced by the common ones.
 */
const onPhones: Readonly<Record<string, Definition>> = { ...everywhere, ...mobileEntrances }
export const definitionsFor = (isMobileView: boolean): Readonly<Record<string, Definition>> =>
  isMobileView ? onPhones : everywhere
export { transitions }

/** The properties of all animations, by name. */
export const animationProperties: Readonly<Record<string, AnimationProperties>> = Object.fromEntries(
  Object.entries({ ...mobileEntrances, ...everywhere, ...transitions }).map(([name, { properties }]) => [
    name,
    properties,
  ]),
)
