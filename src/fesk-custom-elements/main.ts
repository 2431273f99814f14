// A module of its own, and small: the first pictures are asked for as soon as it runs. The viewer takes from it what it needs
// to know of pictures.
import { startCustomElements } from './start'

export * from '../helpers/pictures'

startCustomElements(window as unknown as Parameters<typeof startCustomElements>[0])
