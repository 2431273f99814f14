// What each command does first on a fresh machine. Node's own modules only: nothing else is there yet.
import { spawnSync } from 'node:child_process'
import { existsSync, readFileSync, writeFileSync } from 'node:fs'
import { dirname, join } from 'node:path'
import { fileURLToPath } from 'node:url'
import { createHash } from 'node:crypto'

export const root = dirname(dirname(fileURLToPath(import.meta.url)))

/** Installs the packages when they are missing or other ones than the lock file names. */
export function installPackages() {
  const wanted = createHash('sha256').update(readFileSync(join(root, 'package-lock.json'))).digest('hex')
  const mark = join(root, 'node_modules', '.installed')
  if (existsSync(mark) && readFileSync(mark, 'utf8') === wanted) return
  console.log('Installing packages …')
  run('npm', ['ci', '--no-fund', '--no-audit', '--loglevel=error'])
  writeFileSync(mark, wanted)
}

/** Runs a program in the project's folder. When it fails, so does this command. */
export function run(program, args, env = {}) {
  const { status } = spawnSync(
    program, args,
    { cwd: root, stdio: 'inherit', env: { ...process.env, ...env }, shell: process.platform === 'win32' },
  )
  if (status !== 0) process.exit(status ?? 1)
}

/** A program that a package brought. */
export const tool = name => join(root, 'node_modules', '.bin', name)
