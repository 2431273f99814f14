// A message arrives while the visitor looks elsewhere.
import { soundOf } from './tones'

export default soundOf(
  [
    { pitch: 587, from: 0, lasts: 0.35 },
    { pitch: 880, from: 0.12, lasts: 0.45 },
  ],
  0.3,
)
