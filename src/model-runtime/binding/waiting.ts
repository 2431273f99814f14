// The component that replaces another one until its server markup is adopted.
import { Component } from 'preact'

/** A component that is created with these props must wait: its constructor returns a `Waiting` instead. */
export const waitingProps: Readonly<Record<string, unknown>> = Object.freeze({})

/** The component classes whose constructor can return a `Waiting`. */
export const canWait = new WeakSet<object>()

/** A component that throws this while rendering keeps its server markup, and adopts it when it renders again. */
export const notYet = { then(): void {} }

export class Waiting extends Component<any, any> {
  override render(): never {
    throw notYet
  }
}
