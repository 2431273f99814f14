// The real screen sizes of old phones that report a wrong one, by model name.

const sizes: Record<string, string> = {
  '240x320': 'GT-S5300B GT-S5360 GT-S5367 GT-S5570I GT-S6102B LG-E400f LG-E400g LG-E405f LG-L38C LGL35G',
  '320x480':
    'Ls_670 GT-S5830 GT-S5839i GT-S6500D GT-S6802B GT-S7500L H866C Huawei-U8665 LG-C800 LG-MS695 LG-VM696 LGL55C ' +
    'M865 Prism SCH-R720 SCH-R820 SCH-S720C SPH-M820-BST SPH-M930BST U8667 X501_USA_Cricket ZTE-Z990G',
  '480x800':
    '5860E ADR6300 ADR6330VW ADR8995 APA9292KT C771 GT-I8160 GT-I9070 GT-I9100 HTC-A9192 myTouch4G N860 ' +
    'PantechP9070 PC36100 pcdadr6350 SAMSUNG-SGH-I727 SAMSUNG-SGH-I777 SAMSUNG-SGH-I997 SC-03D SCH-I405 SCH-I500 ' +
    'SCH-I510 SCH-R760 SGH-S959G SGH-T679 SGH-T769 SGH-T959V SGH-T989 SPH-D700',
  '480x854': 'DROIDX SonyEricssonSO-02C SonyEricssonST25i',
  '540x960': 'DROID3 MB855',
  '720x1280': 'F-05D',
}

/**
 * Turns each entry into numbers and a list of lowercase model names: '480x800' gives width 480 and
 * height 800. A space separates the names, so the one model that has a space itself is written
 * 'Ls_670' in the list and becomes 'ls 670' here.
 */
const known = Object.entries(sizes).map(([size, models]) => {
  const [width = 0, height = 0] = size.split('x').map(Number)
  return {
    width,
    height,
    models: models.split(' ').map(model => (model === 'Ls_670' ? 'ls 670' : model.toLowerCase())),
  }
})

/**
 * A model matches wherever its name occurs in the lowercased user agent, so 'Android; GT-I9100
 * Build' gives 480 by 800. The first size with a match wins, and an unlisted device gives
 * undefined.
 */
export function knownSize(userAgent: string): { width: number; height: number } | undefined {
  const text = userAgent.toLowerCase()
  const found = known.find(({ models }) => models.some(model => text.includes(model)))
  return found && { width: found.width, height: found.height }
}
