// A script of its own, and small: the first pictures are asked for as soon as it runs.
import { startCustomElements } from './start'

startCustomElements(window as unknown as Parameters<typeof startCustomElements>[0])
