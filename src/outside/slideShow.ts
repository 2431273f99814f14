// Helpers for box and strip slide shows: they tell which children are slides, and which slide comes next.
const [box, strip] = [
  'wysiwyg.viewer.components.BoxSlideShow',
  'wysiwyg.viewer.components.StripContainerSlideShow',
] as const

export const isBoxOrStripSlideShowComponent = (type: string): boolean => type === box || type === strip
export const isBoxOrStripSlideShowSlideComponent = (type: string): boolean =>
  type === `${box}Slide` || type === `${strip}Slide`

/**
 * Adds the ending by which slides are recognized above. A slide's own type throws too, since it is
 * no show.
 */
export function getMatchingChildSlideType(type: string): string {
  if (isBoxOrStripSlideShowComponent(type)) return `${type}Slide`
  throw new Error('invalid comp type, not a box or strip slide show component')
}

interface Child {
  componentType: string
}
export const getSlidesFromChildrenByStructure = <T extends Child>(children: readonly T[]): T[] =>
  children.filter(child => isBoxOrStripSlideShowSlideComponent(child.componentType))
/**
 * The exact complement of the slides: a child lands in one of the two lists, and both keep the
 * order of the children.
 */
export const getShownOnAllSlidesFromChildrenByStructure = <T extends Child>(children: readonly T[]): T[] =>
  children.filter(child => !isBoxOrStripSlideShowSlideComponent(child.componentType))

/**
 * After the last of three slides, (2 + 1) % 3 leads back to 0. An empty list gives NaN.
 */
export const getNextSlideIndex = (slides: readonly unknown[], index: number): number => (index + 1) % slides.length
/**
 * The length is added before the remainder is taken, which would otherwise be negative: from 0 of
 * three slides, (0 + 3 - 1) % 3 is 2.
 */
export const getPrevSlideIndex = (slides: readonly unknown[], index: number): number =>
  (index + slides.length - 1) % slides.length
