// A script of another service, as a component. Whoever asked for it hears when it is there, also who asks later.
import { createElement } from 'preact'
import { defineComponent } from '../../componentsCore'
import { addScript } from '../../helpers/markup/scripts'
import type { Waiting } from '.'
import type { ScriptDescription } from './descriptions'

/** Components from elsewhere look here, too. */
type ScriptWindow = Window & { loadedScripts?: Record<string, boolean> }

export const Script = defineComponent({
  displayName: 'scriptClass',
  statics: { compType: 'wysiwyg.viewer.components.ScriptClassForFesk' },
  given: {} as { id: string; scriptData: { script: ScriptDescription; callbacks: readonly Waiting['callbackData'][] } },
  members: {} as { told?: Set<unknown>; isCached?: boolean },

  componentDidMount() {
    const { NAME, SRC, actionBefore } = this.props.scriptData.script
    const page = window as ScriptWindow
    this.told = new Set()
    this.isCached = Boolean(page.loadedScripts?.[NAME])
    if (this.isCached) {
      this.tell()
      return
    }
    actionBefore?.()
    const onLoad = (): void => {
      page.loadedScripts = { ...page.loadedScripts, [NAME]: true }
      this.tell()
      this.isCached = true
    }
    // Who waits for a script that doesn't come goes on without it.
    addScript(document, SRC).then(onLoad, () => {})
  },
  componentDidUpdate() {
    if (this.isCached) this.tell()
  },
  tell(): void {
    const waiting = this.props.scriptData.callbacks.filter(entry => !this.told?.has(entry.callback))
    for (const { callback, context } of waiting) {
      this.told!.add(callback)
      callback.call(context, { fromCache: Boolean(this.isCached) })
    }
  },
  render() {
    return createElement('div', { id: this.props.id, hidden: true })
  },
})
