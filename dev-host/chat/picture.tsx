// The window in which visitors see a picture of their conversation.
import { render } from 'preact'
import { connect } from '../../src/frames/application'
import { queryOf } from '../../src/helpers/addresses/address'
import { safeAddress } from '../../src/helpers/addresses/safeAddress'
import { getFileSize } from '../../src/site-widget/server/media'

const { url, fileName = '', fileSize, buttonColor, textColor, fontFamily } = queryOf(location.search)
const address = safeAddress(url, ['http:', 'https:'])
/**
 * Nobody needs the answer to `appIsAlive`. The empty `catch` only keeps a failed call from turning
 * up as an unhandled rejection.
 */
const page = connect(window)
void page.ask('appIsAlive').catch(() => {})
const close = (): void => page.tell('closeWindow')
const button = { background: buttonColor }

// Without a size, `Number(fileSize)` is NaN and the condition gives `false`, for which Preact
// renders nothing. The label is then just the name, or "Download" if that is empty.
render(
  <div class="window" style={{ color: textColor, fontFamily }} onKeyDown={({ key }) => key === 'Escape' && close()}>
    <img src={address} alt={fileName} />
    <a style={button} href={address} download={fileName}>
      {fileName || 'Download'}
      {Number(fileSize) > 0 && ` · ${getFileSize(Number(fileSize))}`}
    </a>
    <button type="button" style={button} aria-label="Close" onClick={close}>
      ✕
    </button>
  </div>,
  document.body,
)
