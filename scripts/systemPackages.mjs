// Installs packages of the system, where that is allowed.
import { spawnSync } from 'node:child_process'

export const isOnPath = name => spawnSync('which', [name]).status === 0
export const mayInstall = () => process.platform === 'linux' && process.getuid?.() === 0 && isOnPath('apt-get')

/** For so many seconds others may go on installing. New machines begin with their updates. */
const PATIENCE = 300

/** Returns what apt-get complained of. It waits for its turn: apt-get itself doesn't, before it reads new lists. */
export function aptGet(...args) {
  const options = { stdio: ['ignore', 'ignore', 'pipe'], encoding: 'utf8', env: { ...process.env, LC_ALL: 'C' } }
  for (let seconds = 0; ; seconds++) {
    const { stderr } = spawnSync('apt-get', args, options)
    if (!stderr.includes('Could not get lock') || seconds === PATIENCE) return stderr
    spawnSync('sleep', ['1'])
  }
}

/** The lists are read anew first. New machines have none. */
export function installFromSystem(name, packages) {
  console.log(`Installing ${name} from the system's packages …`)
  process.stderr.write(aptGet('update') + aptGet('install', '-y', ...packages))
}
