// The page that belongs to an application: the courses at the potter's wheel, each with an address of its own.
import { page } from './document'
import type { ExamplePage } from './master'
import { strip } from './parts'

export const learn: ExamplePage = {
  id: 'learn',
  title: 'Courses',
  address: 'learn',
  description: 'What you can learn at the wheel, and when.',
  height: 760,
  mobileHeight: 900,
  color: 'paper',
  application: { id: 10, pageId: 'courses' },
}

export const learnPage = page(learn, [
  strip(
    'paperStrip',
    [0, 760],
    [0, 900],
    [
      {
        id: 'seats-courses',
        style: 'applicationPage',
        box: [0, 80, 980, 600],
        mobile: [20, 32, 280, 800],
        data: { type: 'TPA', applicationId: '10', widgetId: 'courses', referenceId: 'seats-courses-1' },
      },
    ],
  ),
])
