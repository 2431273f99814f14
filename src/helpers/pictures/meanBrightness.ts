// How bright a picture is as a whole.

export interface Brightness {
  /** From 0 for black to 1 for the full colour. */
  brightness: number
  alpha: number
}

/** The browser mixes all of the picture's points into one. */
export async function meanBrightness(document: Document, address: string): Promise<Brightness> {
  const picture = document.createElement('img')
  // Without it the canvas keeps its points to itself.
  picture.crossOrigin = 'anonymous'
  picture.src = address
  await picture.decode()
  const canvas = Object.assign(document.createElement('canvas'), { width: 1, height: 1 })
  const context = canvas.getContext('2d')!
  context.drawImage(picture, 0, 0, 1, 1)
  const [red, green, blue, alpha] = context.getImageData(0, 0, 1, 1).data as unknown as [number, number, number, number]
  return { brightness: Math.max(red, green, blue) / 255, alpha: alpha / 255 }
}
