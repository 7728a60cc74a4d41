type Tint = readonly [red: number, green: number, blue: number]

interface Filter {
  key: string
  name: string
  /** `light` to `pink` range from -100 to 100. */
  light: number
  contrast: number
  fade: number
  colour: number
  warm: number
  pink: number
  /** Colour added to dark and to bright parts. */
  shadows: Tint
  lights: Tint
}

const NONE: Tint = [0, 0, 0]

const filter = (
  key: string,
  name: string,
  [light, contrast, fade, colour, warm, pink]: [number, number, number, number, number, number],
  shadows = NONE,
  lights = NONE,
): Filter => ({ key, name, light, contrast, fade, colour, warm, pink, shadows, lights })

export const filters: readonly Filter[] = [
  filter('normal', '标准', [6, 16, 0, 10, 0, 0]),
  filter('white', '白色', [46, -4, 0, -20, -4, 4], [4, 4, 8], [2, 2, 5]),
  filter('bailan', '白蓝', [38, 4, 0, -4, -30, 6], [-2, 4, 16], [-2, 2, 10]),
  filter('chaotuo', '超脱', [6, -8, 34, -48, -4, -6], [-2, 6, 8], [4, 2, -4]),
  filter('baixi', '白晰', [40, 12, 0, 6, 2, 12], [4, 0, 4], [4, 2, 4]),
  filter('chunzhen', '纯真', [26, -16, 20, -6, 14, 10], [8, 2, 2], [4, 2, -4]),
  filter('fennen', '粉嫩', [30, -2, 8, 4, 0, 34], [10, 0, 8], [4, -2, 2]),
  filter('huaijiu', '怀旧', [-4, 0, 30, -44, 44, 4], [12, 4, -8], [6, 2, -14]),
  filter('landiao', '蓝调', [-6, 18, 14, -10, -36, 6], [-12, 0, 22], [-2, 0, 8]),
  filter('langman', '浪漫', [14, -2, 16, 0, 10, 26], [12, -4, 20], [10, 0, -6]),
  filter('qingliang', '清凉', [20, 10, 2, 8, -30, -4], [-12, 4, 10], [-4, 4, 6]),
  filter('qingxin', '清新', [28, 6, 4, 20, -4, -10], [-4, 8, 2], [0, 4, -6]),
  filter('rixi', '日系', [34, -18, 30, -14, -8, 2], [-6, 6, 12], [6, 4, -4]),
  filter('weimei', '唯美', [10, 14, 14, 6, 6, 6], [-14, 4, 16], [12, 4, -10]),
  filter('xiangfen', '香氛', [16, -2, 20, -8, 26, 12], [8, -2, 14], [8, 4, -8]),
  filter('yinghong', '映红', [4, 14, 6, 8, 14, 26], [16, -6, -2], [8, -2, -4]),
  filter('yuanqi', '元气', [20, 22, 0, 30, 8, 6], NONE, [4, 2, -4]),
  filter('yunshang', '云裳', [26, -14, 26, -26, -12, 16], [4, 0, 16], [2, 0, 6]),
  filter('ziran', '自然', [12, 4, 0, 14, 6, -2], [0, 2, 0], [2, 1, -2]),
]

/** Number of steps of red, green and blue in the colour table. Colours between them are interpolated. */
export const TABLE_SIDE = 17

const byte = (part: number) => Math.min(255, Math.max(0, Math.round(part * 255)))

/** Result of a filter for evenly spaced colours, four bytes each. Red changes fastest, then green. */
export function colourTable({ light, contrast, fade, colour, warm, pink, shadows, lights }: Filter) {
  const curve = Array.from({ length: TABLE_SIDE }, (_, step) => {
    const lit = (step / (TABLE_SIDE - 1)) ** (2 ** (-light / 100))
    const bent = lit + (lit * lit * (3 - 2 * lit) - lit) * (contrast / 50)
    return bent + (fade / 200) * (1 - bent) ** 2
  })
  const gains = [1 + warm * 0.0013 + pink * 0.0008, 1 - pink * 0.0011, 1 - warm * 0.0018 + pink * 0.0005]
  const table = new Uint8Array(TABLE_SIDE ** 3 * 4)
  let at = 0
  for (const blue of curve)
    for (const green of curve)
      for (const red of curve) {
        const grey = 0.3 * red + 0.59 * green + 0.11 * blue
        const dark = (1 - grey) ** 2 * grey * 0.045
        const bright = grey * grey * 0.01
        for (const [index, part] of [red, green, blue].entries()) {
          const rich = grey + (part - grey) * (1 + colour / 100)
          table[at++] = byte(rich * gains[index]! + dark * shadows[index]! + bright * lights[index]!)
        }
        table[at++] = 255
      }
  return table
}
