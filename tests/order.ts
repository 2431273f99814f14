// Long files run first, so that at the end no process works alone. The one that breaks everything in turn takes longest,
// then come those in this folder, which test whole sites. Of the others, large ones do.
import { statSync } from 'node:fs'
import { sortBy } from 'es-toolkit'
import type { TestSequencer, TestSpecification } from 'vitest/node'

export class LongFilesFirst implements TestSequencer {
  sort(files: TestSpecification[]): TestSpecification[] {
    return sortBy(files, [
      ({ project }) => project.name,
      ({ moduleId }) => !moduleId.includes('/faults.'),
      ({ moduleId }) => !moduleId.startsWith(import.meta.dirname),
      ({ moduleId }) => -statSync(moduleId).size,
    ])
  }
  /** Only for runs that are split between machines. */
  shard(files: TestSpecification[]): TestSpecification[] {
    return files
  }
}
