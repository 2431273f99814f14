// Checks the parameters of an animation, which come from site code and page documents.
import { isRecord } from '../../helpers/records'
import type { Rule, Schema } from './definitions/definition'

interface Mismatch {
  key: string
  value: string | undefined
  expected: Rule
}
const isNumber = (value: unknown): value is number => typeof value === 'number' && Number.isFinite(value)
const isWithin = (value: unknown, { min = -Infinity, max = Infinity, enum: allowed }: Rule): boolean =>
  isNumber(value) && value >= min && value <= max && (!allowed || allowed.includes(value))
const relative = /^(?:-|[+-]=)?\d*\.?\d+$/

const fits: Record<Rule['type'], (value: any, rule: Rule) => boolean> = {
  string: (value, { enum: allowed, pattern }) =>
    typeof value === 'string' && (allowed ? allowed.includes(value) : !pattern || new RegExp(pattern).test(value)),
  number: isWithin,
  integer: (value, rule) => isWithin(value, rule) && Number.isInteger(value),
  numberLike: value =>
    (typeof value !== 'object' && Number.isFinite(Number(value))) ||
    (typeof value === 'string' && relative.test(value)),
  boolean: value => typeof value === 'boolean',
  object: (value, { properties }) => isRecord(value) && (!properties || mismatches(properties, value).length === 0),
  array: Array.isArray,
  element: value => value instanceof Element,
}

export const mismatches = (schema: Schema, values: Record<string, unknown>): Mismatch[] =>
  Object.entries(schema).flatMap(([key, expected]) => {
    const value = values[key]
    return value === undefined || value === null || fits[expected.type](value, expected)
      ? []
      : [{ key, value: JSON.stringify(value), expected }]
  })
