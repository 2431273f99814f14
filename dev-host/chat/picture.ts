// The window for a picture. It closes with its button, on a click beside the picture, and with Escape.
import { connect } from '../../src/frames/application'

const close = (): void => connect(window).tell('closeWindow')

addEventListener('click', ({ target }) => (target as Element).closest('img,a') || close())
addEventListener('keydown', ({ key }) => key === 'Escape' && close())
// A click before now would do nothing.
document.querySelector('button')!.hidden = false
