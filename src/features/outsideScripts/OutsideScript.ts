// A component that loads a script of another service, and calls those who wait for it.
import { createElement, type VNode } from 'preact'
import { componentClass, defineComponent } from '../../componentsCore'
import { refTo } from '../../componentsCore/renderSkin'
import { escapeText } from '../../helpers/markup/escape'
import { markupPolicy } from '../../helpers/markup/trustedMarkup'
import { own } from '../../helpers/records'

interface Waiting {
  callback(news: { fromCache: boolean }): void
  /** The callback's `this`. */
  context?: unknown
}
interface ScriptData {
  script: { NAME: string; SRC: string; actionBefore?(): void }
  callbacks?: readonly Waiting[]
}
/** `loadedScripts` names the scripts in the server's markup that have run. */
type ScriptWindow = Window & { loadedScripts?: Record<string, boolean> }

const quoted = (text: string): string => JSON.stringify(text).replaceAll('<', '\\u003c')
/** The markup for the server, where the browser runs the script. Scripts in markup that is added later don't run. */
const markupOf = ({ NAME, SRC }: ScriptData['script']): string =>
  `<script id="script-${escapeText(NAME)}" src="${escapeText(SRC)}"></script>` +
  `<script>(window.loadedScripts = window.loadedScripts || {})[${quoted(NAME)}] = true</script>`

const definition = defineComponent({
  displayName: 'scriptClass',
  statics: { compType: 'wysiwyg.viewer.components.ScriptClassForFesk' },
  given: {} as { scriptData: ScriptData },
  members: {} as { progress: 'loading' | 'loaded' | 'failed'; told: number },

  componentDidMount() {
    this.told = 0
    if (own((window as ScriptWindow).loadedScripts, this.props.scriptData.script.NAME)) this.tell(true)
    else this.load()
  },
  /** New callbacks may have come, or the script may have failed before. */
  componentDidUpdate() {
    if (this.progress === 'loaded') this.tell(true)
    else if (this.progress === 'failed' && this.waiting().length) this.load()
  },
  /** Those who come later are at the end. Packages may write the whole list anew each time they draw. */
  waiting(): readonly Waiting[] {
    return this.props.scriptData.callbacks?.slice(this.told) ?? []
  },
  tell(fromCache: boolean) {
    this.progress = 'loaded'
    const waiting = this.waiting()
    this.told += waiting.length
    for (const entry of waiting) {
      try {
        entry.callback.call(entry.context, { fromCache })
      } catch (error) {
        console.error(`Who waited for the script "${this.props.scriptData.script.NAME}" failed.`, error)
      }
    }
  },
  load() {
    const { NAME, SRC, actionBefore } = this.props.scriptData.script
    actionBefore?.()
    const script = document.createElement('script')
    this.progress = 'loading'
    script.onload = () => this.tell(false)
    script.onerror = () => {
      this.progress = 'failed'
      console.error(
        `The script "${NAME}" could not be loaded. It is asked for again when the next component wants it. Its address: ${SRC}`,
      )
    }
    script.id = `script-${NAME}`
    script.src = markupPolicy()?.createScriptURL(SRC) ?? SRC
    const root: HTMLElement = this.refs['']
    root.replaceChild(script, root.firstChild!)
  },

  render(): VNode {
    const { id, scriptData } = this.props
    return createElement('div', {
      id,
      ref: refTo(this, ''),
      dangerouslySetInnerHTML: { __html: markupOf(scriptData.script) },
    } as object) as VNode
  },
})

/** Packages draw it themselves, so it is a class, and no definition that somebody has to register. */
export const OutsideScript = componentClass(definition)
