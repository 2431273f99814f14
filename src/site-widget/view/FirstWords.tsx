// Takes what the visitor types while the conversation is still on its way.
import { isComposing } from '../../helpers/visitor/composing'
import { isForShow } from '../store/selectors'
import { useChat, useSelected } from './context'
import { writingLook } from './writingLook'

export function FirstWords() {
  const { firstWords, translate } = useChat().chat
  const canWrite = useSelected(state => state.allowInput && !isForShow(state))
  return (
    <>
      <div aria-busy="true" style={{ flex: 1, display: 'flex' }} />
      {canWrite && (
        <div class={writingLook.bar}>
          <textarea
            // He may have begun before a release.
            ref={field => {
              if (field) field.value = firstWords.text
            }}
            class={writingLook.field}
            data-hook="first-words"
            rows={1}
            placeholder={translate('input.placeholder')}
            aria-label={translate('input.placeholder')}
            onInput={({ currentTarget }) => {
              firstWords.text = currentTarget.value
              firstWords.isSent = false
            }}
            onKeyDown={event => {
              if (event.key !== 'Enter' || event.shiftKey || isComposing(event)) return
              // They stay in sight, and leave as soon as they can.
              event.preventDefault()
              firstWords.isSent = true
            }}
          />
        </div>
      )}
    </>
  )
}
