/** Effects on a picture. Their strengths range from 0 to 1. */
export interface Look {
  filter: string
  strength: number
  smooth: number
  /** Makes the middle of the picture slimmer. */
  shape: number
  white: number
  ruddy: number
}

export const NO_EFFECTS: Readonly<Look> = { filter: '', strength: 0, smooth: 0, shape: 0, white: 0, ruddy: 0 }

/** Strength of each beauty effect, from 0 to 100. The recorder saves the settings for the live stream. */
export interface Beauty {
  beautyStyle: number
  beautyLevel: number
  whitenessLevel: number
  ruddyLevel: number
}

export type BeautyKind = keyof Beauty

export const beautyKinds: readonly { kind: BeautyKind; name: string }[] = [
  { kind: 'beautyStyle', name: '磨皮' },
  { kind: 'beautyLevel', name: '美颜' },
  { kind: 'whitenessLevel', name: '美白' },
  { kind: 'ruddyLevel', name: '红润' },
]

const NO_BEAUTY: Beauty = { beautyStyle: 0, beautyLevel: 0, whitenessLevel: 0, ruddyLevel: 0 }
const HALF = 50

/** Smoothing has three levels and the other effects have eleven. Slider positions between them make no difference. */
const level = (value: number) => Math.floor(value / 10) / 10
const smoothing = (value: number) => Math.floor(value / 40) / 2

/** Beauty and filter settings. `look()` converts them for the renderer. */
export function lookSettings(beauty: Partial<Beauty> = {}) {
  return {
    beauty: { ...NO_BEAUTY, ...beauty },
    /** The selected beauty effect; empty for none. */
    kind: '' as BeautyKind | '',
    filter: '',
    strength: HALF,
    wasRemoved: false,

    /**
     * A filter starts at half strength, even if it is chosen again. The first one after a removal keeps the earlier
     * strength.
     */
    chooseFilter(filter: string) {
      if (!this.wasRemoved) this.strength = HALF
      this.wasRemoved = false
      this.filter = filter
    },
    setStrength(value: number) {
      this.strength = value
    },
    chooseEffect(kind: BeautyKind) {
      this.kind = kind
    },
    setBeauty(value: number) {
      if (this.kind) this.beauty[this.kind] = value
    },
    removeFilter() {
      this.wasRemoved = true
      this.filter = ''
      this.kind = ''
    },
    removeBeauty() {
      this.beauty = { ...NO_BEAUTY }
      this.kind = ''
    },
    look(): Look {
      const { beautyStyle, beautyLevel, whitenessLevel, ruddyLevel } = this.beauty
      const shape = level(beautyLevel)
      return {
        filter: this.filter,
        strength: this.filter ? this.strength / 100 : 0,
        smooth: Math.min(1, smoothing(beautyStyle) + shape / 2),
        shape: shape * 0.6,
        white: level(whitenessLevel),
        ruddy: level(ruddyLevel),
      }
    },
  }
}

export type LookSettings = ReturnType<typeof lookSettings>
