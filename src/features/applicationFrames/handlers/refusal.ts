/*
 * Wraps a message in the error object that handlers return as their answer.
 */
import type { Refusal } from '../../../frames/protocol'

export const refusal = (message: string): Refusal => ({ error: { message } })
