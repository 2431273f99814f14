// Prepares a new machine for the commands. It only uses Node's own modules, because packages may be missing.
import { spawn, spawnSync } from 'node:child_process'
import { createHash } from 'node:crypto'
import { existsSync, readFileSync, writeFileSync } from 'node:fs'
import { dirname, join } from 'node:path'
import { fileURLToPath } from 'node:url'

export const root = dirname(dirname(fileURLToPath(import.meta.url)))

/** Installs the packages if they are missing or differ from the lock file. */
export function installPackages() {
  const wanted = createHash('sha256')
    .update(readFileSync(join(root, 'package-lock.json')))
    .digest('hex')
  const mark = join(root, 'node_modules', '.installed')
  if (existsSync(mark) && readFileSync(mark, 'utf8') === wanted) return
  console.log('Installing packages …')
  run('npm', ['ci', '--no-fund', '--no-audit', '--loglevel=error'])
  writeFileSync(mark, wanted)
}

/** Runs a program in the project's folder. If it fails, this command ends with its status. */
export function run(program, args, env = {}) {
  const { status } = spawnSync(program, args, {
    cwd: root,
    stdio: 'inherit',
    env: { ...process.env, ...env },
    shell: process.platform === 'win32',
  })
  if (status !== 0) process.exit(status ?? 1)
}

/** Runs a program several times at once, each with its own words. If one fails, this command ends so after the last. */
export async function runTogether(program, ...calls) {
  const run = args =>
    new Promise(resolve =>
      spawn(program, args, { cwd: root, stdio: 'inherit', shell: process.platform === 'win32' }).on('close', resolve),
    )
  const results = await Promise.all(calls.map(run))
  if (results.some(status => status !== 0)) process.exit(1)
}

/** The path of a program from a package. */
export const tool = name => join(root, 'node_modules', '.bin', name)
