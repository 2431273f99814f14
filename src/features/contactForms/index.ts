// Contact forms.
import { feature } from '../../view-model/feature'
import { compIdsByType } from '../../view-model/structure/structure'

const types = ['ContactForm', 'DynamicContactForm'].map(name => `wysiwyg.viewer.components.${name}`)

export const contactForms = feature({
  // One of the two types is enough. The dynamic imports below keep the code of forms apart from
  // this small entry.
  wanted: ($): boolean => types.some(type => $(compIdsByType, type) !== undefined),
  late: () => import('./late'),
  props: () => import('./props'),
  withOwnProps: ['contactForm'],
})
