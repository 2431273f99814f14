// Computes the mean brightness of a picture.

interface Brightness {
  /** From 0 for black to 1 for the full colour. */
  brightness: number
  alpha: number
}

/** Lets the browser scale the picture down to one pixel, and reads that. */
export async function meanBrightness(document: Document, address: string): Promise<Brightness> {
  const picture = document.createElement('img')
  // Without this, browsers don't let us read the pixels of a picture from another host.
  picture.crossOrigin = 'anonymous'
  picture.src = address
  await picture.decode()
  const canvas = Object.assign(document.createElement('canvas'), { width: 1, height: 1 })
  const context = canvas.getContext('2d')!
  context.drawImage(picture, 0, 0, 1, 1)
  const [red, green, blue, alpha] = context.getImageData(0, 0, 1, 1).data as unknown as [number, number, number, number]
  return { brightness: Math.max(red, green, blue) / 255, alpha: alpha / 255 }
}
