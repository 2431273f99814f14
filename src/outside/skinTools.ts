// What the skins of packages can use that write their rules themselves.
const fontSize = /(\d+(?:\.\d+)?)(px|em|pt|rem|%)/
const channels = /^rgba?\(([^)]+)\)$/i
export const skinTools = {
  clampFontSize: (font: string, least: number, most: number): string =>
    font.replace(fontSize, (_, size: string, unit: string) => Math.min(Math.max(Number(size), least), most) + unit),
  // Only the string 'true' picks the first value; the boolean true gets the other one.
  chooseByFlag: <A, B>(one: A, other: B, flag: unknown): A | B => (flag === 'true' ? one : other),
  colorWithAlpha(color: string, alpha: number | string): string {
    const digits = /^#([\da-f]{3}|[\da-f]{6})$/i.exec(color)?.[1]
    // Three digits are doubled first, so #fa0 becomes ffaa00 and then 255, 170, 0.
    const long = digits?.length === 3 ? digits.replace(/./g, '$&$&') : digits
    // An rgba colour loses its old alpha here, and a notation that matches neither pattern comes
    // back unchanged.
    const parts = long
      ? (long.match(/../g) ?? []).map(pair => Number.parseInt(pair, 16))
      : channels.exec(color)?.[1]?.split(',').slice(0, 3).map(Number)
    return parts ? `rgba(${parts.join(', ')}, ${alpha})` : color
  },
}
