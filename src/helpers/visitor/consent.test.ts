import { expect, test } from 'vitest'
import { mayUseChannel, reportChannels, type ReportChannel } from './consent'

const all = Object.keys(reportChannels) as ReportChannel[]
const own: ReportChannel[] = ['beats', 'performance', 'operations', 'errors']
const advertisers: ReportChannel[] = ['facebookRemarketing', 'googleRemarketing', 'vkRetargeting']
/** Channels that may load anything, so they need consent to both analytics and advertising. */
const mixed: ReportChannel[] = ['googleTagManager', 'otherServices']

test.each([
  ['a page without a policy', undefined, all],
  ['a visitor who allows everything', { essential: true, functional: true, analytics: true, advertising: true }, all],
  ['one who wants no advertising', { essential: true, functional: true, analytics: true, advertising: false },
    all.filter(channel => ![...advertisers, ...mixed].includes(channel))],
  ['one who allows advertising alone', { essential: true, advertising: true }, [...own, ...advertisers]],
  ['one who takes only what must be', { essential: true }, own],
  ['one who refuses all', {}, []],
])('%s decides who hears of him', (_, policy, expected) => {
  expect(all.filter(channel => mayUseChannel(policy, channel)).sort()).toEqual([...expected].sort())
})
