// The entry point, loaded by the page. No other file starts anything when it is imported.
import { start } from './start'

void start(window)
