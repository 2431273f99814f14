// Finds Chromium: by the variable CHROMIUM, on PATH, or by installing it from the system's packages if that is allowed.
import { spawnSync } from 'node:child_process'
import { accessSync, constants } from 'node:fs'
import { delimiter, join } from 'node:path'

const names = ['chromium', 'chromium-browser', 'google-chrome', 'google-chrome-stable', 'chrome']
/** Chromium without windows. It opens a page with less than half the work. */
const small = 'chromium-headless-shell'

export function requireChromium() {
  if (!find(names) && mayInstall()) {
    console.log("Installing Chromium from the system's packages …")
    aptGet('inherit', 'update')
    aptGet('inherit', 'install', '-y', 'chromium', 'fonts-liberation')
  }
  const found = find(names)
  if (found) return found
  throw new Error(
    "No Chromium found. Install it with your system's packages, or name its program in the setting CHROMIUM.",
  )
}

/** Installs the small Chromium, where the system knows it. Tests work without it, but take longer. */
export function installSmallChromium() {
  if (!find([small]) && mayInstall()) aptGet('ignore', 'install', '-y', small)
}

/** The small Chromium, or the other one where only that is there. */
export const smallestChromium = () => find([small]) ?? requireChromium()

function find(programs) {
  if (process.env.CHROMIUM) return process.env.CHROMIUM
  const folders = (process.env.PATH ?? '').split(delimiter)
  return folders.flatMap(folder => programs.map(name => join(folder, name))).find(isExecutable)
}

const isOnPath = name => spawnSync('which', [name]).status === 0
const mayInstall = () => process.platform === 'linux' && process.getuid?.() === 0 && isOnPath('apt-get')
const aptGet = (errors, ...args) => spawnSync('apt-get', args, { stdio: ['ignore', 'ignore', errors] })

function isExecutable(path) {
  try {
    accessSync(path, constants.X_OK)
    return true
  } catch {
    return false
  }
}
