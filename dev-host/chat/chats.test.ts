/*
 * Checks that a picture kept by one instance of the chats can be read back by another one that
 * starts from the same file.
 */
import { mkdtempSync, rmSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { expect, onTestFinished, test } from 'vitest'
import type { Members } from '../members/accounts'
import { chatsOf } from './chats'

test('after a restart, the conversations still have their pictures', () => {
  const folder = mkdtempSync(join(tmpdir(), 'chats-'))
  onTestFinished(() => rmSync(folder, { recursive: true }))
  // Each call passes a new members record, because `chatsOf` remembers one instance per record.
  // With a shared record the second `open()` would answer from memory.
  const open = () => chatsOf({} as Members, join(folder, 'chats.json'))
  open().keep('bowl.png', 'image/png', Buffer.from('a bowl'))
  const found = open().uploaded('bowl.png')
  expect([found?.type, String(found?.read())]).toEqual(['image/png', 'a bowl'])
})
