// A message arrives in the open chat.
import { soundOf } from './tones'

export default soundOf([{ pitch: 660, from: 0, lasts: 0.2 }], 0.2)
