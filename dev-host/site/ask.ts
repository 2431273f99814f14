// A popup with a form: a message to the workshop.
import { page } from './document'
import type { ExamplePage } from './master'
import { closeButton, popupBox, text, words } from './parts'

/**
 * The popup's records, which `askPage` below builds on. Both heights leave room for the box, which
 * is 600 high, or 610 on phones.
 */
export const ask: ExamplePage = {
  id: 'ask',
  title: 'Write to the workshop',
  address: 'ask',
  description: 'A place at the wheel, a pot that you saw, or anything else.',
  height: 640,
  mobileHeight: 640,
  color: 'night',
  opacity: 0.72,
  isPopup: true,
}

/**
 * Fields are required unless the third argument says otherwise, so all three fields of this form
 * are.
 */
const field = (name: string, displayLabel: string, required = true) => ({ name, displayLabel, required })

/**
 * Boxes are left, top, width and height within the popup. The form keeps equal margins: 40 + 440
 * leaves 40 of 520, and on phones 24 + 232 leaves 24 of 280. A change of the popup's width has to
 * be carried into these numbers.
 */
export const askPage = page(ask, [
  popupBox(
    [520, 600],
    [280, 610],
    [
      text(words('headingXL', 'Write to us'), [40, 36, 360, 56], [24, 24, 200, 44]),
      {
        style: 'contactForm',
        id: 'letter',
        box: [40, 112, 440, 440],
        mobile: [24, 80, 232, 440],
        data: {
          type: 'ContactForm',
          submitButtonLabel: 'Send',
          successMessage: 'Thank you. Your message is on its way.',
          errorMessage: 'Your message could not be sent. Please try again.',
          validationErrorMessage: 'Please look at the marked fields.',
          dynamicFields: [
            field('name', 'Your name'),
            field('email', 'Your address'),
            field('message', 'What is it about?'),
          ],
        },
      },
      closeButton('Close', [412, 20, 88, 40], [172, 24, 88, 40]),
    ],
  ),
])
