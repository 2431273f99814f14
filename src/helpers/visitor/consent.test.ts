// Checks which services get reports, depending on what the visitor allows.
import { expect, test } from 'vitest'
import { mayUseChannel, type ReportChannel, reportChannels } from './consent'

/**
 * Taken from the table itself, so a new channel joins the rows that use `all`. It then counts as
 * allowed without advertising unless a list below names it.
 */
const all = Object.keys(reportChannels) as ReportChannel[]
const own: ReportChannel[] = ['beats', 'performance', 'operations', 'errors']
const advertisers: ReportChannel[] = ['facebookRemarketing', 'googleRemarketing', 'vkRetargeting']
/** Channels that may load anything, so they need consent to both analytics and advertising. */
const mixed: ReportChannel[] = ['googleTagManager', 'otherServices', 'applicationPixels']

// No policy allows everything, but an empty one refuses even what is essential. With advertising
// alone, the mixed channels stay out, because they need both consents.
test.each([
  ['a page without a policy', undefined, all],
  ['a visitor who allows everything', { essential: true, functional: true, analytics: true, advertising: true }, all],
  [
    'a visitor who refuses advertising',
    { essential: true, functional: true, analytics: true, advertising: false },
    all.filter(channel => ![...advertisers, ...mixed].includes(channel)),
  ],
  ['a visitor who allows only advertising', { essential: true, advertising: true }, [...own, ...advertisers]],
  ['a visitor who allows only what is essential', { essential: true }, own],
  ['a visitor who refuses everything', {}, []],
])('%s: only the allowed services get reports', (_, policy, expected) => {
  // Both sides are sorted, as the order doesn't matter. `expected` is copied first, because `sort`
  // changes its array and rows share `all`.
  expect(all.filter(channel => mayUseChannel(policy, channel)).sort()).toEqual([...expected].sort())
})
