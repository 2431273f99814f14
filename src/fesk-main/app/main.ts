// The page loads this file. It is the only one that starts anything.
import type { PageWindow } from '../../page/globals'
import { start } from './start'

void start(window as unknown as PageWindow)
