// Removes styles that animations have left.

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
  for (const {
    style,
    dataset: { angle, angleStyleLocation = 'inline' },
  } of elements) {
    for (const name of all) style.removeProperty(name)
    if (angle && angleStyleLocation === 'inline' && all.includes('transform')) style.transform = `rotate(${angle}deg)`
  }
}
