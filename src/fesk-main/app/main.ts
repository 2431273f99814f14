// The entry point, loaded by the page. No other file starts anything when it is imported.
import type { PageWindow } from '../../page/globals'
import { start } from './start'

void start(window as unknown as PageWindow)
