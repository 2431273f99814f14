// The members of a site: their accounts, sessions, and failed log-ins.
import { randomBytes, randomUUID, scryptSync, timingSafeEqual } from 'node:crypto'
import { existsSync, mkdirSync, readFileSync, writeFileSync } from 'node:fs'
import { dirname } from 'node:path'
import { once } from 'es-toolkit'

export interface Account {
  id: string
  email: string
  name: string
  status: 'ACTIVE' | 'APPLICANT'
  emailVerified: boolean
  salt: string
  /** The hash of the password. */
  hash: string
}
export interface Mail {
  to: string
  subject: string
  link: string
}

/** One account to try. */
export const tryOut = { email: 'ana@example.com', password: 'clay-and-water' }

const MINUTE = 60_000
const MOST_GUESSES = 5
const hashOf = (password: string, salt: string): string => scryptSync(password, salt, 32).toString('hex')
/**
 * `timingSafeEqual` throws for buffers of different lengths, so the lengths are compared first.
 */
const isSame = (one: string, other: string): boolean =>
  one.length === other.length && timingSafeEqual(Buffer.from(one), Buffer.from(other))
const secret = (): string => randomBytes(24).toString('base64url')

/**
 * `more` is spread last, so it can replace any default, such as the status.
 */
function newAccount(email: string, password: string, name: string, more: Partial<Account> = {}): Account {
  const salt = secret()
  return {
    id: randomUUID(),
    email,
    name,
    status: 'ACTIVE',
    emailVerified: true,
    salt,
    hash: hashOf(password, salt),
    ...more,
  }
}

/** Hashing its password takes long, and each test has a host of its own. */
const exampleAccount = once(() => newAccount(tryOut.email, tryOut.password, 'Ana'))

export type Members = ReturnType<typeof createMembers>

/** Without a file, accounts are forgotten when the host closes. */
export function createMembers(file?: string, sendMail: (mail: Mail) => void = () => {}) {
  // The example account is copied, because `once` hands out the same object each time and
  // `setPassword` changes accounts in place.
  const accounts: Account[] =
    file && existsSync(file) ? JSON.parse(readFileSync(file, 'utf8')) : [{ ...exampleAccount() }]
  const save = (): void => {
    if (!file) return
    mkdirSync(dirname(file), { recursive: true })
    writeFileSync(file, JSON.stringify(accounts, null, 2), { mode: 0o600 })
  }
  // Writes a newly made example account at once, so that the next start with this file finds the
  // same id and hash.
  save()

  /** Tokens by their text. Each has one use, such as a session or a new password, and an end. */
  const tokens = new Map<string, { use: string; account: Account; ends: number }>()
  const give = (use: string, account: Account, lifetime: number): string => {
    const token = secret()
    tokens.set(token, { use, account, ends: Date.now() + lifetime })
    return token
  }
  // The use has to match too, so a token given for a session can't set a password. Reading leaves
  // the token in place; `end` removes it.
  const read = (use: string, token: string | undefined): Account | undefined => {
    const known = token ? tokens.get(token) : undefined
    return known?.use === use && known.ends > Date.now() ? known.account : undefined
  }

  const guesses = new Map<string, { count: number; ends: number }>()

  return {
    // Matches only because `add` stores addresses trimmed and in lower case as well.
    find: (email: string): Account | undefined =>
      accounts.find(account => account.email === email.trim().toLowerCase()),
    add(email: string, password: string, name: string, more?: Partial<Account>): Account {
      const account = newAccount(email.trim().toLowerCase(), password, name, more)
      accounts.push(account)
      save()
      return account
    },
    hasPassword: (account: Account, password: string): boolean => isSame(account.hash, hashOf(password, account.salt)),
    // Expects the very object that `find`, `add` or `read` returned. A copy would leave the saved
    // hash unchanged and its tokens alive.
    setPassword(account: Account, password: string): void {
      account.hash = hashOf(password, account.salt)
      // A new password ends all sessions.
      for (const [token, known] of tokens) if (known.account === account) tokens.delete(token)
      save()
    },

    give,
    read,
    // True only if the token was still there, even if its time had run out.
    end: (token: string | undefined): boolean => token !== undefined && tokens.delete(token),
    sendMail,

    isLocked: (who: string): boolean => {
      const { count = 0, ends = 0 } = guesses.get(who) ?? {}
      return count >= MOST_GUESSES && ends > Date.now()
    },
    // Each wrong guess moves the end to a minute from now. Wrong guesses at 0, 10, 20, 30 and 40
    // seconds reach five and lock until second 100; a wrong one after that starts again at 1. This
    // doesn't look at the lock itself, so `isLocked` has to be asked before a password is tried.
    guessed(who: string, isRight: boolean): void {
      const { count = 0, ends = 0 } = guesses.get(who) ?? {}
      if (isRight) guesses.delete(who)
      else guesses.set(who, { count: ends > Date.now() ? count + 1 : 1, ends: Date.now() + MINUTE })
    },
  }
}
