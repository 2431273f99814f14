/**
 * Adds what browsers of 2020 to 2022 lack. Without it they would show an empty page, or one that answers nothing. The
 * owner's scripts use these functions too, so they do what the standard asks, and loops over an array don't find them.
 */
export function addMissingFunctions(): void {
  const list = Array.prototype
  Object.hasOwn ??= (record, name) => list.hasOwnProperty.call(record, name)
  list.at ??= function (at) {
    return this[at < 0 ? at + this.length : at]
  }
  list.findLastIndex ??= function (...test) {
    return this.map(...test)
      .map(Boolean)
      .lastIndexOf(true)
  }
  list.findLast ??= function (...test: Parameters<typeof list.filter>) {
    return this.filter(...test).at(-1)
  }
  for (const name of Object.keys(list)) Object.defineProperty(list, name, { enumerable: false })
}
