/** Backgrounds: the colours of the wall, the table and distant hills. */
const all = {
  linen: { wall: '#f2ede4', table: '#e4dacb', hills: '#b5a48c' },
  mist: { wall: '#e7eeea', table: '#d2ded8', hills: '#7f9d90' },
  dusk: { wall: '#f6e9e3', table: '#ebd4cb', hills: '#c99a8b' },
  haze: { wall: '#e9edf2', table: '#d5dce6', hills: '#8799b5' },
  sand: { wall: '#f6ecd8', table: '#ead8b6', hills: '#cdb180' },
  plum: { wall: '#efeaf2', table: '#dfd6e6', hills: '#a595b8' },
  snow: { wall: '#f5f4f2', table: '#e9e6e2' },
  pine: { wall: '#566c62', table: '#43564d', hills: '#2f423a' },
  wine: { wall: '#84504a', table: '#693d39', hills: '#4e2c29' },
  navy: { wall: '#50607a', table: '#3f4c63', hills: '#2c374b' },
  night: { wall: '#3f4752', table: '#2d333c', hills: '#1f242b' },
  bark: { wall: '#5a4a40', table: '#463930', hills: '#32271f' },
}

export type Ground = keyof typeof all
export const grounds: Record<string, { wall: string; table: string; hills?: string }> = all

export const isDark = (ground: string) => ['pine', 'wine', 'navy', 'night', 'bark'].includes(ground)

/** The colour half-way between two. */
export function mixed(one: string, other: string) {
  const part = (text: string, at: number) => parseInt(text.slice(at, at + 2), 16)
  return `#${[1, 3, 5]
    .map((at) =>
      Math.round((part(one, at) + part(other, at)) / 2)
        .toString(16)
        .padStart(2, '0'),
    )
    .join('')}`
}
