import { createElement, type VNode } from 'preact'

/** An element of the page, whatever its attributes. */
export const element = (type: string, props: object, ...children: unknown[]): VNode<any> =>
  createElement(type, props as {}, ...(children as VNode[]))
