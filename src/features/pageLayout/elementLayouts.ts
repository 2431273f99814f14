// Layout functions that components register for their own element.
import type { ComponentInLayout } from '../../layout/layouter'

/** Reads sizes, and returns a function that writes styles. */
export type ElementLayout = (element: HTMLElement, component: ComponentInLayout) => void | (() => void)

const layouts = new WeakMap<Element, ElementLayout>()
export const layoutElementWith = (element: Element, layout: ElementLayout): void => void layouts.set(element, layout)
export const layoutOfElement = (element: Element): ElementLayout | undefined => layouts.get(element)
