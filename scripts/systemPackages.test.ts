import { mkdtempSync, rmSync, writeFileSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { expect, onTestFinished, test, vi } from 'vitest'
import { aptGet } from './systemPackages.mjs'

test('apt-get is asked again until nobody else installs, and no longer where it fails', () => {
  const folder = mkdtempSync(join(tmpdir(), 'apt-'))
  onTestFinished(() => {
    vi.unstubAllEnvs()
    rmSync(folder, { recursive: true })
  })
  const answers = ['Could not get lock /var/lib/apt/lists/lock', 'Unable to locate package', 'asked too often']
  answers.forEach((answer, index) => writeFileSync(join(folder, `${index}`), answer))
  const script = `#!/bin/sh\ncd ${folder}\nnext=$(ls [0-9] | head -1)\ncat $next >&2\nrm $next\n`
  writeFileSync(join(folder, 'apt-get'), script, { mode: 0o755 })
  vi.stubEnv('PATH', `${folder}:${process.env['PATH']}`)
  expect(aptGet('install', 'x')).toBe('Unable to locate package')
})
