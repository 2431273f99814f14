// Evaluates the expressions in the views of designed lists, for example `String.concat("From ", price, " €")`. They
// are calls of the library's functions, names of the item's fields, and constants. Nothing else runs.
import { parseJson } from '../../../../helpers/records'
import { type ExpressionLibrary, valueIn } from '../../core/expressions'

const token = /\s*("(?:[^"\\]|\\.)*"|'[^']*'|[(),]|[^\s(),"']+)/y
const tokensOf = (text: string): string[] => {
  const found: string[] = []
  token.lastIndex = 0
  for (let next = token.exec(text); next; next = token.exec(text)) found.push(next[1]!)
  return found
}
const constants: Readonly<Record<string, unknown>> = { true: true, false: false, null: null }

/** `library` has the functions, and `item` the fields that expressions name. `this` is the item itself. */
export function evaluate(text: string, library: ExpressionLibrary, item: unknown): unknown {
  const tokens = tokensOf(text)
  let at = 0
  const wrong = (problem: string): Error => new Error(`The expression \`${text}\` of a list's view ${problem}.`)

  function next(): unknown {
    const word = tokens[at++]
    if (word === undefined || /^[(),]$/.test(word)) throw wrong('lacks a value')
    if (tokens[at] === '(') return call(word)
    if (word.startsWith("'")) return word.slice(1, -1)
    if (/^["\d-]/.test(word)) return parseJson(word)
    if (Object.hasOwn(constants, word)) return constants[word]
    return word === 'this' ? item : valueIn(item, word)
  }
  function call(name: string): unknown {
    const values: unknown[] = []
    at++
    while (tokens[at] !== ')') {
      values.push(next())
      if (tokens[at] === ',') at++
      else if (tokens[at] !== ')') throw wrong('lacks a bracket')
    }
    at++
    const functions = Object.getPrototypeOf(library) as ExpressionLibrary
    // A class has more than the functions that it was given, such as its constructor.
    if (!Object.prototype.propertyIsEnumerable.call(functions, name))
      throw wrong(`calls "${name}", which doesn't exist`)
    return functions[name]!.apply(library, values)
  }

  const value = next()
  if (at < tokens.length) throw wrong('goes on after its end')
  return value
}
