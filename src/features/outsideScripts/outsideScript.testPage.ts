// Draws a script component, and records its callbacks.
import { createElement, render } from 'preact'
import { OutsideScript } from './OutsideScript'

const callbacks: object[] = []

/** `window.heard` has the calls in their order. */
export function waitFor(SRC: string, name: string): void {
  const heard: string[] = ((window as { heard?: string[] }).heard ??= [])
  callbacks.push({ callback: ({ fromCache }: { fromCache: boolean }) => void heard.push(`${name} ${fromCache}`) })
  const scriptData = { script: { NAME: 'Sdk', SRC }, callbacks: [...callbacks] }
  render(createElement(OutsideScript, { id: 'sdk', scriptData } as object), document.body)
}
