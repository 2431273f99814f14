// The form of the table that says where a component's props come from.
import type { Collection, Read, Source } from '../../model-runtime'

/** The same for every component. */
export type SiteProps = Readonly<Record<string, Source<any>>>

/**
 * One value for each component. A function that only reads may stand here as it is; what builds a record or a list is a
 * collection, so that an unchanged result keeps its identity.
 */
export type ComponentProp = ((id: string, $: Read, type: string) => unknown) | Collection<any>
export type ComponentProps = Readonly<Record<string, ComponentProp>>
