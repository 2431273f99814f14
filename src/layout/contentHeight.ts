// The layout of components that are as high as their content, whatever height they were designed with.
import { type Layouter, setStyle } from './layouter'

/** `isFree` tells whether this holds for a component. By default it holds for all of these types. */
export const asHighAsContent = (
  types: readonly string[],
  isFree: (node: HTMLElement) => boolean = () => true,
): Layouter => ({
  types,
  // With the designed height, the browser wouldn't tell that the content is lower. The server knows no other.
  inside: ({ node, measures }) => measures.clientHeight && isFree(node) && setStyle(node, { height: '' }),
  measure({ id, node, measures }) {
    // Until the first patch, the element still has the designed height, and its content may be higher.
    if (isFree(node)) measures.height[id] = node.style.height ? node.scrollHeight : node.offsetHeight
  },
  patch: ({ node }) => isFree(node) && setStyle(node, { height: '' }),
  keeps: ({ node }) => (isFree(node) ? 'height' : undefined),
})
