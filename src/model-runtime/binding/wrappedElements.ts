// Lets components draw beside what another script has wrapped in an element of its own, as some extensions do with
// fields, and effects of the site's owner with whole components. The component library still takes the wrapped element for
// the next one, but the browser inserts nothing before what has another parent. Then the whole component would be lost,
// such as a form that shows a fault beside its field.

type Insert = (this: Node, node: Node, next: Node | null) => unknown

export function drawBesideWrappers(): void {
  mend(Node.prototype, 'insertBefore')
  mend(Element.prototype, 'moveBefore')
}

/**
 * What would stand before a wrapped element stands before its wrapper. Where the library names what follows in there, such
 * as an icon, it means the place behind the wrapped one, and so behind the wrapper.
 */
function mend(prototype: object, name: string): void {
  const functions = prototype as Record<string, Insert | undefined>
  const insert = functions[name]
  if (!insert) return
  functions[name] = function (node, next) {
    if (!next || next.parentNode === this || !this.contains(next.parentNode)) return insert.call(this, node, next)
    let wrapper = next
    while (wrapper.parentNode !== this) wrapper = wrapper.parentNode!
    return insert.call(this, node, next.previousSibling ? wrapper.nextSibling : wrapper)
  }
}
