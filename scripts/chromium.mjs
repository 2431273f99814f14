// Finds Chromium: by the variable CHROMIUM, on PATH, or by installing it from the system's packages if that is allowed.
import { execFileSync, spawnSync } from 'node:child_process'
import { accessSync, constants } from 'node:fs'
import { delimiter, join } from 'node:path'

const names = ['chromium', 'chromium-browser', 'google-chrome', 'google-chrome-stable', 'chrome']

/** Returns its path, or undefined. */
export function findChromium() {
  if (process.env.CHROMIUM) return process.env.CHROMIUM
  const folders = (process.env.PATH ?? '').split(delimiter)
  return folders.flatMap(folder => names.map(name => join(folder, name))).find(isExecutable)
}

export function requireChromium() {
  const found = findChromium()
  if (found) return found
  if (process.platform === 'linux' && process.getuid?.() === 0 && isOnPath('apt-get')) {
    console.log("Installing Chromium from the system's packages …")
    const options = { stdio: ['ignore', 'ignore', 'inherit'] }
    execFileSync('apt-get', ['update'], options)
    execFileSync('apt-get', ['install', '-y', 'chromium', 'fonts-liberation'], options)
    const installed = findChromium()
    if (installed) return installed
  }
  throw new Error(
    "No Chromium found. Install it with your system's packages, or name its program in the setting CHROMIUM.",
  )
}

const isOnPath = name => spawnSync('which', [name]).status === 0

function isExecutable(path) {
  try {
    accessSync(path, constants.X_OK)
    return true
  } catch {
    return false
  }
}
