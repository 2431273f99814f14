// A message leaves.
import { soundOf } from './tones'

export default soundOf([{ pitch: 880, from: 0, lasts: 0.12 }], 0.15)
