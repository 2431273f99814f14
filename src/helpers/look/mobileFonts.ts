// Font sizes on phones: small texts become larger, and large ones much smaller.

function getMobileFontSize(desktopSize: number): number {
  const size = Math.round(desktopSize)
  if (size < 12) return 12
  if (size <= 14) return size + 1
  if (size <= 25) return size
  return size <= 100 ? 26 + Math.floor((size - 26) / 3) : 50
}
export const convertFontSizeToMobile = (desktopSize: number, scale: number): number =>
  scale * getMobileFontSize(desktopSize)
