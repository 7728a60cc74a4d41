/** Values per second: enough for plucked strings and rain. */
const SAMPLE_RATE = 16000
const HEADER = 44

interface Mood {
  /** Notes, in semitones above `base`. */
  scale: number[]
  /** Frequency of the lowest note of the melody, in Hz. */
  base: number
  /** Seconds between two beats. */
  beat: number
  /** How long a string sounds: the closer to 1, the longer. */
  ring: number
  /** Background sound, and its volume. */
  air: [kind: 'rain' | 'fire' | 'wind', volume: number]
}

const moods = {
  hearth: { scale: [0, 3, 5, 7, 10, 12, 15], base: 147, beat: 0.62, ring: 0.9965, air: ['fire', 0.16] },
  rain: { scale: [0, 2, 4, 7, 9, 12, 14, 16], base: 196, beat: 0.75, ring: 0.9975, air: ['rain', 0.11] },
  morning: { scale: [0, 2, 4, 7, 9, 12, 16, 19], base: 220, beat: 0.42, ring: 0.995, air: ['wind', 0.05] },
  night: { scale: [0, 3, 5, 7, 10, 12], base: 165, beat: 0.9, ring: 0.998, air: ['wind', 0.07] },
  feast: { scale: [0, 2, 4, 7, 9, 12, 14, 19], base: 262, beat: 0.27, ring: 0.992, air: ['wind', 0.02] },
} satisfies Record<string, Mood>

export type MoodName = keyof typeof moods

/** Returns a generator of numbers between 0 and 1, which are the same for the same seed. */
function createRandom(seed: number) {
  let state = seed * 2654435761 + 1
  return () => {
    state = (Math.imul(state ^ (state >>> 15), 0x2c1b3c6d) + 0x6d2b79f5) >>> 0
    return ((state ^ (state >>> 13)) >>> 0) / 2 ** 32
  }
}

/** Adds a plucked string: noise that repeats, and becomes softer each time. */
function addString(
  target: Float32Array,
  at: number,
  pitch: number,
  volume: number,
  ring: number,
  random: () => number,
) {
  const length = Math.round(SAMPLE_RATE / pitch)
  const string = Float32Array.from({ length }, () => random() * 2 - 1)
  for (let n = 0; n < SAMPLE_RATE * 3 && at + n < target.length; n++) {
    const here = n % length
    target[at + n]! += string[here]! * volume
    string[here] = ((string[here]! + string[(here + 1) % length]!) / 2) * ring
  }
}

function addBackground(target: Float32Array, [kind, volume]: Mood['air'], random: () => number) {
  let soft = 0
  let crackle = 0
  for (let n = 0; n < target.length; n++) {
    const noise = random() * 2 - 1
    soft += (noise - soft) * (kind === 'rain' ? 0.5 : 0.04)
    if (kind === 'fire' && random() < 0.0006) crackle = random()
    crackle *= 0.985
    const swell = 0.75 + 0.25 * Math.sin((n / SAMPLE_RATE) * 0.9)
    target[n]! += volume * (soft * swell * (kind === 'rain' ? 1 : 3) + crackle * noise * 2)
  }
}

/** Creates music as a WAV file. It can be repeated, because it fades in and out. */
export function createMusic(name: MoodName, seconds: number, seed: number): Buffer {
  const { scale, base, beat, ring, air }: Mood = moods[name]
  const random = createRandom(seed)
  const sound = new Float32Array(Math.round(seconds * SAMPLE_RATE))
  let step = Math.floor(scale.length / 2)
  for (let at = 0, n = 0; at < seconds - beat; at += beat, n++) {
    const isStrong = n % 4 === 0
    const pitch = (steps: number) => base * 2 ** (steps / 12)
    if (isStrong) addString(sound, Math.round(at * SAMPLE_RATE), pitch(scale[0]!) / 2, 0.3, ring, random)
    // The melody moves in small steps, with a few rests.
    step = Math.min(scale.length - 1, Math.max(0, step + Math.round(random() * 4 - 2)))
    if (isStrong || random() < 0.7)
      addString(sound, Math.round(at * SAMPLE_RATE), pitch(scale[step]!), isStrong ? 0.3 : 0.22, ring, random)
  }
  addBackground(sound, air, random)

  const file = Buffer.alloc(HEADER + sound.length * 2)
  file.write('RIFF', 0)
  file.writeUInt32LE(file.length - 8, 4)
  file.write('WAVEfmt ', 8)
  file.writeUInt32LE(16, 16)
  file.writeUInt16LE(1, 20)
  file.writeUInt16LE(1, 22)
  file.writeUInt32LE(SAMPLE_RATE, 24)
  file.writeUInt32LE(SAMPLE_RATE * 2, 28)
  file.writeUInt16LE(2, 32)
  file.writeUInt16LE(16, 34)
  file.write('data', 36)
  file.writeUInt32LE(sound.length * 2, 40)
  const edge = SAMPLE_RATE / 5
  sound.forEach((value, n) => {
    const fade = Math.min(1, n / edge, (sound.length - n) / edge)
    file.writeInt16LE(Math.round(Math.tanh(value * fade * 1.3) * 30000), HEADER + n * 2)
  })
  return file
}
