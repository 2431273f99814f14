// Components may bring a layout for their own element.

/** It reads. What it returns writes. */
export type ElementLayout = (element: HTMLElement) => void | (() => void)

const layouts = new WeakMap<Element, ElementLayout>()
export const layoutElementWith = (element: Element, layout: ElementLayout): void => void layouts.set(element, layout)
export const layoutOfElement = (element: Element): ElementLayout | undefined => layouts.get(element)
