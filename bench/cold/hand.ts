/*
 * Draws the handwritten page, or hydrates the server's markup where there is some.
 */
import { hydrate, render } from 'preact'
import { byHand, put } from '../hand'
import { isWritten, page } from './page'

put(byHand(places), page, isWritten ? hydrate : render)
