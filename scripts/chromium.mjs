// Finds Chromium: by the variable CHROMIUM, on PATH, or by installing it from the system's packages if that is allowed.
import { accessSync, constants } from 'node:fs'
import { delimiter, join } from 'node:path'
import { aptGet, installFromSystem, mayInstall } from './systemPackages.mjs'

const names = ['chromium', 'chromium-browser', 'google-chrome', 'google-chrome-stable', 'chrome']
/** Chromium without windows. It opens a page with less than half the work. */
const small = 'chromium-headless-shell'

export function requireChromium() {
  if (!find(names) && mayInstall()) installFromSystem('Chromium', ['chromium', 'fonts-liberation'])
  const found = find(names)
  if (found) return found
  throw new Error(
    "No Chromium found. Install it with your system's packages, or name its program in the setting CHROMIUM.",
  )
}

/** Installs the small Chromium, where the system knows it. Tests work without it, but take longer. */
export function installSmallChromium() {
  if (!find([small]) && mayInstall()) aptGet('install', '-y', small)
}

/** The small Chromium, or the other one where only that is there. */
export const smallestChromium = () => find([small]) ?? requireChromium()

function find(programs) {
  if (process.env.CHROMIUM) return process.env.CHROMIUM
  const folders = (process.env.PATH ?? '').split(delimiter)
  return folders.flatMap(folder => programs.map(name => join(folder, name))).find(isExecutable)
}

function isExecutable(path) {
  try {
    accessSync(path, constants.X_OK)
    return true
  } catch {
    return false
  }
}
