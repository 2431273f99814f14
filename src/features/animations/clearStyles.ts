// Removes what animations have left on elements.

/** Names that stand for several or other CSS properties. */
const properties: Readonly<Record<string, readonly string[]>> = {
  transform: ['transform', 'translate', 'rotate', 'scale'],
  x: ['translate'],
  y: ['translate'],
  rotation: ['rotate'],
}
const cssName = (name: string): string => name.replace(/[A-Z]/g, letter => `-${letter.toLowerCase()}`)

/** The component's own rotation is kept. */
export function clearStyles(elements: readonly HTMLElement[], names = ''): void {
  const all = names.split(',').flatMap(name => properties[name.trim()] ?? cssName(name.trim()))
  for (const element of elements) {
    const {
      style,
      dataset: { angle, angleStyleLocation = 'inline' },
    } = element
    for (const name of all) style.removeProperty(name)
    if (angle && angleStyleLocation === 'inline' && all.includes('transform')) style.transform = `rotate(${angle}deg)`
    clearPassed(element, all)
  }
}

/** Takes away the last look of what has passed over an element. */
export function clearPassed(element: Element, names: readonly string[]): void {
  for (const animation of element.getAnimations())
    if (animation.playState !== 'running' && names.includes(cssName(animation.id))) animation.cancel()
}
