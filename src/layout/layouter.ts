// How the components of one kind are laid out: read first, calculate, then write. So the browser lays the page out once.

/** The elements of a component by part. Its root is `''`. */
export type Nodes = Readonly<Record<string, HTMLElement>>

export interface Layouter<Measures, Result> {
  /** Component types. */
  types: readonly string[]
  /** Only reads the document. */
  measure(component: { nodes: Nodes }): Measures
  /** Plain values in, plain values out. */
  layout(component: { measures: Measures }): Result
  /** Only writes the document. */
  patch(component: { nodes: Nodes; result: Result }): void
}
