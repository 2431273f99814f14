// A page for developers: a hostile application beside a harmless one. No menu leads here.
import { page } from './document'
import type { ExamplePage } from './master'
import { strip, text, words } from './parts'

/**
 * Both heights equal those of the page's single strip, 760 and 1200, so a taller strip needs its
 * number changed here too.
 */
export const stranger: ExamplePage = {
  id: 'stranger',
  title: 'A stranger at the wheel',
  address: 'stranger',
  description: 'What a hostile application gets.',
  height: 760,
  mobileHeight: 1200,
  color: 'paper',
}

/**
 * One `y` and one `height` serve both layouts, so the pair has to fit the wide page and the phone.
 */
const widget = (id: string, applicationId: string, widgetId: string, [y, height]: readonly [number, number]) => ({
  id,
  style: 'application' as const,
  box: [0, y, 980, height] as const,
  mobile: [20, y, 280, height] as const,
  data: { type: 'TPAWidget', applicationId, widgetId, referenceId: `${id}-1` },
})

/**
 * The first widget ends at 202 (140 + 62), which leaves 28 free above the second.
 */
export const strangerPage = page(stranger, [
  strip(
    'paperStrip',
    [0, 760],
    [0, 1200],
    [
      text(words('headingXL', 'A stranger at the wheel'), [0, 60, 800, 56], [20, 40, 280, 80]),
      widget('harmless', '10', 'seat', [140, 62]),
      widget('stranger-widget', '14', 'stranger', [230, 440]),
    ],
  ),
])
