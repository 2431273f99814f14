// Asks a visitor who he is, before he writes: because the owner wants it, or because nobody is there to answer now.
import { useEffect, useRef, useState } from 'preact/hooks'
import type { ChatClient } from '../client/client'
import { classes } from '../look/sheets'
import { fromText } from '../messages/message'
import { isAway, selectHeaderTexts, selectRoomId, selectTheme } from '../store/selectors'
import { actions } from '../store/state'
import { useChat, useSelected } from '../view/context'
import { useDraft } from './draft'

const style = classes(
  'lead',
  ['form', 'field', 'send', 'problem'],
  `
  .form{min-height:0;overflow:auto;display:grid;gap:8px;padding:14px;border-top:1px solid $D10-10;background:$D80}
  .form p{margin:0 0 4px}
  .field{box-sizing:border-box;width:100%;padding:9px 12px;border:1px solid $D50;border-radius:var(--radius);
    background:$D80;color:inherit;font:inherit;font-size:16px;resize:none}
  .field:focus-visible{outline:2px solid var(--accent);outline-offset:-1px}
  .send{all:unset;padding:9px 12px;border-radius:var(--radius);background:var(--primary);color:var(--on-primary);
    text-align:center;cursor:pointer}
  .send:focus-visible{outline:2px solid var(--accent);outline-offset:2px}
  .send:disabled{background:$D50;cursor:default}
  .problem{color:$R90}
`,
)

const lead = { action: 'Chat - Lead capture form submitted', label: 'Chat' }

export function LeadForm({ client, chatroomId }: { client: ChatClient; chatroomId: string }) {
  const { chat, store } = useChat()
  const { translate, server, report, host } = chat
  const radius = useSelected(selectTheme).button.borderRadius
  const greeting = useSelected(state => {
    const texts = selectHeaderTexts(state)
    return isAway(state) ? texts.offlineChatMessage : texts.onlineMessage
  })
  // The browser itself remembers names and addresses. They aren't kept where the site's scripts could read them.
  const [text, write] = useDraft(client, chatroomId, chat.firstWords)
  const [phase, setPhase] = useState<'open' | 'sending' | 'failed'>('open')

  const first = useRef<HTMLInputElement>(null)
  useEffect(() => {
    // The chat has opened before this form was there, and waits with the focus on itself.
    if (document.activeElement?.matches('[role=dialog],[data-hook="first-words"]'))
      first.current?.focus({ preventScroll: true })
  }, [])

  async function submit(form: HTMLFormElement): Promise<void> {
    const { name, email } = Object.fromEntries(new FormData(form)) as Record<string, string>
    setPhase('sending')
    try {
      await server.submitForm({ name, email })
    } catch {
      return setPhase('failed')
    }
    // The server may have known him before its answer was here. Then the usual field has taken the form's place, with his
    // question in it, and he may be in another conversation.
    const room = selectRoomId(store.getState())
    const question = client.draft(room).trim()
    client.keepDraft(room, '')
    if (question) client.sendMessage(fromText({ text: question, chatroomId: room, userId: client.userId() }))
    report('LCF_SUBMISSION')
    host.trackEvent('Lead', lead)
    store.dispatch(actions.updateWasLeadCaptureFormFilled(true))
    store.dispatch(actions.updateIsLcfMandatory({ ...store.getState().isLcfMandatory, isContact: true }))
    store.dispatch(actions.updateAllowInput(true))
  }
  return (
    <form
      class={style.form}
      data-hook="lead-form"
      style={{ '--radius': `${radius ?? 8}px` }}
      onSubmit={event => {
        event.preventDefault()
        void submit(event.currentTarget).catch(reportError)
      }}
    >
      <p>{greeting}</p>
      <input
        ref={first}
        class={style.field}
        name="name"
        required
        autocomplete="name"
        {...labelled(translate('lead-form.name'))}
      />
      <input
        class={style.field}
        name="email"
        type="email"
        required
        autocomplete="email"
        {...labelled(translate('lead-form.email'))}
      />
      <textarea
        class={style.field}
        name="text"
        rows={2}
        required
        value={text}
        onInput={({ currentTarget }) => write(currentTarget.value)}
        {...labelled(translate('input.placeholder'))}
      />
      {phase === 'failed' && (
        <div class={style.problem} role="alert">
          {translate('error.oops')} {translate('message.failed.to.send')}
        </div>
      )}
      <button type="submit" class={style.send} disabled={phase === 'sending'}>
        {translate('input.send')}
      </button>
    </form>
  )
}
const labelled = (text: string) => ({ placeholder: text, 'aria-label': text })
