/*
 * Downloads several languages through an ajax function that answers at once, then reads texts from
 * the same loader. The later checks depend on what that download has loaded and which languages it
 * has marked as failed.
 */
import { expect, test } from 'vitest'
import type { RequestOptions } from '../helpers/requests'
import { createTranslationsLoader } from './translationsLoader'

const site = {
  serviceTopology: { scriptsLocationMap: { 'dorvo-langs': 'http://files.example/dorvo-langs/1.3000.0' } },
} as never
const addressOf = (version: string, language: string) =>
  `https://files.example/dorvo-langs/${version}/resources/dorvo-viewer/bundles/_generated/dorvo_viewer_${language}.json`

test('texts are fetched once, from an older version where the newest fails; without them it is English', async () => {
  const asked: string[] = []
  const loader = createTranslationsLoader(({ url, success, error }: RequestOptions) => {
    asked.push(url)
    // Japanese fails in both versions, French only in the newest one.
    if (url.includes('_ja') || (url.includes('1.3000.0/') && url.includes('_fr'))) return error!({ name: 'AbortError' })
    success!({ form: url.includes('_en') ? { send: 'Send', back: 'Back' } : { send: 'Envoyer' } })
  })
  // Both spellings of French count once, the empty code is dropped, jp becomes ja, and ar is not
  // requested.
  const request = loader.getRequest(site, ['fr', 'FR', '', 'jp', 'ar', 'en'])!
  await new Promise<void>(resolve => {
    // The callback can be set after the request was made, because it is read only when the
    // download ends.
    request.done = resolve
    request.customDownload()
  })
  expect(asked.sort()).toEqual([
    addressOf('1.2543.0', 'fr'),
    addressOf('1.2543.0', 'ja'),
    ...['en', 'fr', 'ja'].map(language => addressOf('1.3000.0', language)),
  ])
  // Japanese isn't tried again after its failure, and the others are there.
  expect(loader.getRequest(site, ['fr', 'jp', 'en'])).toBe(null)
  const say = (language: string, key: string) => loader.getTranslation('form', language, key, 'nothing')
  expect([say('fr', 'send'), say('ja', 'send'), say('ar', 'back'), say('fr', 'constructor')]).toEqual([
    'Envoyer',
    'Send',
    'Back',
    'nothing',
  ])
  // The option counts by its presence, even with false, and there are no old texts, so the
  // fallback is returned.
  expect(loader.getTranslationAllKeys('form', 'fr', 'older', { useOldTranslations: false })).toBe('older')
})
