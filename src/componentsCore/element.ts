// Creates elements with attributes that the component library's types don't know.
import { createElement, type VNode } from 'preact'

export const element = (type: string, props: object, ...children: unknown[]): VNode<any> =>
  createElement(type, props as {}, ...(children as VNode[]))
