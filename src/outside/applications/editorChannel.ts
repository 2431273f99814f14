// Lets packages ask the editor around the site's preview for something: `doPostMessage('openHelp', { id: 7 }, compId)`.
import { listen, tell } from '../../frames/door'
import { rareSettings } from '../../helpers/rareSettings'
import { isRecord, parseJson } from '../../helpers/records'

const answers = ['TPA_PREVIEW', 'TPA_PREVIEW_RESPONSE']
let count = 0

export const tpaPreviewEditorCommunicationService = {
  doPostMessage(type: string, data: unknown, compId: string, hear?: (answer: unknown) => void): void {
    const callId = ++count
    const { parent } = window
    if (hear) {
      // An answer must come from the parent window, with the editor's origin and the id of this
      // question, so several questions can wait at the same time.
      const end = listen(window, ({ source, origin, data }) => {
        const answer = source === parent && origin === rareSettings.editorOrigin ? parseJson(data) : undefined
        if (!isRecord(answer) || !answers.includes(String(answer['intent'])) || answer['callId'] !== callId)
          return false
        // Listening ends before `hear` runs, so a second answer with the same id isn't heard, even
        // if `hear` throws.
        end()
        hear(answer['res'])
        return true
      })
    }
    tell(parent, JSON.stringify({ intent: 'TPA_PREVIEW', callId, type, compId, data }), rareSettings.editorOrigin)
  },
}
