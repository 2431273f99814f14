// Stands for a component whose markup the server has drawn, until that markup is adopted.
import { Component } from 'preact'

/** Who is made with these props isn't drawn yet: its class makes a `Waiting` instead. */
export const waitingProps: Readonly<Record<string, unknown>> = Object.freeze({})

/** Classes that know this. */
export const canWait = new WeakSet<object>()

/** The component library keeps the markup of whoever throws something with `then`, and adopts it when it renders again. */
export const notYet = { then(): void {} }

export class Waiting extends Component<any, any> {
  override render(): never {
    throw notYet
  }
}
