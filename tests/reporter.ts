// Says in few lines what failed and where, and nothing about the rest.
import { relative } from 'node:path'
import { stripVTControlCharacters } from 'node:util'
import { uniqBy } from 'es-toolkit'
import type { Reporter, SerializedError, TestCase, TestModule, TestSpecification } from 'vitest/node'

const MOST_LINES = 12
const WIDEST = 200
/** Who runs so few files wants to see what they log. */
const FEW = 5

export default class ShortReporter implements Reporter {
  private start = 0
  private files = 0

  onTestRunStart({ length }: readonly TestSpecification[]): void {
    this.start = Date.now()
    this.files = length
  }
  onUserConsoleLog({ content }: { content: string }): void {
    if (this.files < FEW) process.stdout.write(content)
  }
  onTestRunEnd(modules: readonly TestModule[], unhandled: readonly SerializedError[]): void {
    for (const module of modules) {
      const parts = [module, ...module.children.allSuites()]
      const errors = parts.flatMap(part => part.errors())
      tell(`FAIL  ${module.relativeModuleId}`, errors)
      for (const test of module.children.allTests('failed')) tell(`FAIL  ${nameOf(test)}`, errorsOf(test))
    }
    tell('FAIL  after or between tests', unhandled)

    const tests = modules.flatMap(module => [...module.children.allTests()])
    for (const test of tests) {
      if (test.diagnostic()?.flaky) tell(`Passed only when repeated: ${nameOf(test)}`, errorsOf(test))
    }
    const count = (state: string): string => `${tests.filter(test => test.result().state === state).length} ${state}`
    const seconds = Math.round((Date.now() - this.start) / 1000)
    console.log(`Tests  ${count('failed')}, ${count('passed')}, in ${modules.length} files and ${seconds} seconds`)
  }
}

const nameOf = ({ module, fullName }: { module: TestModule; fullName: string }): string =>
  `${module.relativeModuleId} > ${fullName}`

/** One that passed when it was repeated has them, too. */
const errorsOf = (test: TestCase): readonly SerializedError[] => test.result().errors ?? []

/** A test that failed twice usually did so for one reason, which is told once. */
function tell(title: string, errors: readonly SerializedError[]): void {
  const told = uniqBy(errors, ({ message }) => message).map(textOf)
  if (told.length) console.log(['', title, ...told].join('\n'))
}

function textOf({ name, message, diff, cause, stacks = [] }: SerializedError): string {
  const linesOf = (text: unknown): string[] => stripVTControlCharacters(String(text ?? '')).split('\n')
  const frames = stacks.map(({ file, line, column }) => `❯ ${relative('', file)}:${line}:${column}`)
  return [
    ...short(linesOf(`${name}: ${message}`)),
    ...short(linesOf(diff).filter(line => /^[-+]/.test(line))),
    ...(cause ? short([`Caused by: ${cause.message}`]) : []),
    ...frames.slice(0, 3),
  ].join('\n')
}

function short(lines: readonly string[]): string[] {
  const more = lines.length - MOST_LINES
  const shown = lines.slice(0, MOST_LINES).map(line => (line.length > WIDEST ? `${line.slice(0, WIDEST)} …` : line))
  return more > 0 ? [...shown, `… and ${more} more lines`] : shown
}
