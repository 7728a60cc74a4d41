/*
 * Builds a fixed set of front-facing portraits by joining the picture strings that a Brush
 * returns. Each entry hands a Look to person, which returns a Thing whose draw runs later with a
 * brush and the shades of the clothes; hair and skin shades are picked here instead. Draw stacks
 * back hair, neck, body, collar, ears, head, face, front hair and extras, and since later strings
 * paint over earlier ones, that order is what hides the joins. Everyone shares one head and one
 * body path, so hair and extras use the same coordinates, centred on x = 0 with y negative
 * upwards.
 */
import { oval, spots, type Brush } from '../brush'
import { shades, type Material, type Shades } from '../shades'
import { at } from './parts'
import type { Thing } from './thing'

interface Look {
  clothes: Material
  hair: Hair
  /** Hair behind the head, and in front of it. */
  back?: string
  /**
   * Painted after the face, so a path that reaches below about y = -125 starts to cover the brows.
   */
  front: string
  /**
   * Falls back to fair when left out.
   */
  skin?: Shades
  /** Drawn last, such as glasses, a beard or a hat. */
  more?: (brush: Brush) => string
  /**
   * Adds wrinkles beside the eyes and mouth and nothing else; grey hair has to be chosen through
   * hair.
   */
  isOld?: boolean
  /**
   * Thickens the brows and changes the mouth colour. It also drops the lashes, but those exist
   * just for open eyes, so with smiles set the first two are the whole difference.
   */
  isMan?: boolean
  /** Eyes closed in a smile. */
  smiles?: boolean
}

/**
 * Left without a type annotation so that Hair can be the exact set of keys; a Record<string,
 * Shades> here would widen it to any string. Each entry still needs all six steps, because face
 * takes it as Shades.
 */
const hairs = {
  black: {
    deep: '#120e10',
    dark: '#1e181a',
    main: '#2c2426',
    soft: '#40363a',
    light: '#6a5c60',
    pale: '#8d7f84',
  },
  brown: {
    deep: '#2a1a13',
    dark: '#3d281e',
    main: '#54392b',
    soft: '#6f4e3c',
    light: '#98735c',
    pale: '#bd9a83',
  },
  grey: {
    deep: '#8b8784',
    dark: '#a7a39f',
    main: '#c4c0bb',
    soft: '#d8d4cf',
    light: '#ebe8e4',
    pale: '#fff',
  },
}
type Hair = keyof typeof hairs

const fair: Shades = {
  deep: '#b9775a',
  dark: '#dfa382',
  main: '#f3c6a6',
  soft: '#f9d6bc',
  light: '#fde6d3',
  pale: '#fff3e8',
}
const tanned: Shades = {
  deep: '#8f5539',
  dark: '#b97d59',
  main: '#d69d77',
  soft: '#e5b491',
  light: '#f2ccae',
  pale: '#fae3d0',
}

/**
 * Runs from y = -166 at the crown to -66 at the chin and about 42 to each side. Ears, features,
 * hair and hats are placed by hand against these numbers, so a changed outline means moving them
 * too.
 */
const HEAD = 'M0 -166C30 -166 43 -146 42 -116C41 -88 22 -66 0 -66S-41 -88 -42 -116C-43 -146 -30 -166 0 -166z'
/**
 * The shoulders reach 88 to each side, which is exactly half of the 176 that person gives as wide.
 */
const BODY = 'M-88 8C-86 -26 -62 -40 -26 -46C-18 -40 18 -40 26 -46C62 -40 86 -26 88 8z'

/**
 * The brows take their colour from hair, so grey hair brings grey brows without another setting.
 */
function face(b: Brush, { isOld, isMan, smiles }: Look, skin: Shades, hair: Shades) {
  // The closed arcs run from x = -24 to -10 and from 10 to 24, so they are centred on the same 17
  // as the open eyes. The highlights sit at -16 and 18, both one unit to the right rather than
  // mirrored, so the light seems to come from one side. The lashes belong to the open branch of
  // the condition.
  const eyes = smiles
    ? b.line('M-24 -112q7 -7 14 0M10 -112q7 -7 14 0', '#3b2a26', 2.6)
    : b.flat(oval(-17, -112, 3.4, 4.4) + oval(17, -112, 3.4, 4.4), '#33241f') +
      b.flat(oval(-16, -114, 1.1, 1.3) + oval(18, -114, 1.1, 1.3), '#fff') +
      (isMan ? '' : b.line('M-22 -115q5 -4 10 -1M12 -116q5 -3 10 1', '#33241f', 1.8))
  return (
    eyes +
    b.line('M-25 -124q8 -5 15 -1M10 -125q7 -4 15 1', hair.main, isMan ? 3.4 : 2.2, 0.8) +
    b.line('M1 -110q-5 9 1 11', skin.deep, 1.8, 0.6) +
    b.flat(oval(-26, -98, 8, 5.5) + oval(26, -98, 8, 5.5), '#ee8f7d', 0.32) +
    b.line(smiles ? 'M-11 -87q11 10 22 0' : 'M-8 -85q8 6 16 0', isMan ? '#a35b48' : '#c4554c', 2.6) +
    (isOld
      ? b.line(
          'M-33 -108l-6 -3M-33 -104l-6 1M33 -108l6 -3M33 -104l6 1M-17 -92q-4 5 -2 9M17 -92q4 5 2 9',
          skin.deep,
          1.3,
          0.5,
        )
      : '')
  )
}

function person(look: Look): Thing {
  return {
    wide: 176,
    tall: 196,
    pose: 'portrait',
    tone: look.clothes,
    // Body and collar use the shades passed in and do not look up look.clothes, so the caller
    // decides the final colour.
    draw(b, clothes) {
      const skin = look.skin ?? fair
      const hair = hairs[look.hair]
      // Shared by back and front hair so that both layers get the same shading and read as one
      // head of hair.
      const strands = (path: string) => b.solid(path, hair, 8, 0.25)
      // The neck goes under the body, and a second piece of skin is laid over the collar to fill
      // its opening. The brackets around the optional parts matter: plus binds tighter than ?? and
      // ?:, so without them a look that has no extras would end in the text "undefined".
      return (
        (look.back ? strands(look.back) : '') +
        b.flat('M-15 -80H15V-40C15 -28 -15 -28 -15 -40z', b.linear([skin.main, skin.dark], 0.3, 1)) +
        b.inside('M-15 -80H15V-40C15 -28 -15 -28 -15 -40z', b.flat(oval(0, -72, 26, 15), skin.deep, 0.4)) +
        b.solid(BODY, clothes, 12, 0.05) +
        b.flat(
          'M-26 -46C-18 -40 -8 -28 0 -20C8 -28 18 -40 26 -46L17 -50C10 -38 -10 -38 -17 -50z',
          clothes.pale,
        ) +
        b.flat('M-15 -46C-8 -36 8 -36 15 -46L0 -26z', b.linear([skin.main, skin.dark], 0, 1)) +
        b.flat(oval(-42, -110, 7, 10) + oval(42, -110, 7, 10), skin.dark) +
        b.solid(HEAD, skin, 9, 0.05) +
        face(b, look, skin, hair) +
        strands(look.front) +
        (look.more?.(b) ?? '')
      )
    },
  }
}

/**
 * The rings are centred on x = 17 to each side like the eyes in face, and the function has the
 * signature of more, so it can be passed as it stands.
 */
const glasses = (b: Brush) =>
  b.line(
    oval(-17, -111, 13, 11.5) +
      oval(17, -111, 13, 11.5) +
      'M-4 -112q4 -4 8 0M-30 -113L-40 -116M30 -113L40 -116',
    '#4a3b36',
    2.2,
  ) + b.flat(oval(-17, -111, 12, 10.5) + oval(17, -111, 12, 10.5), '#fff', 0.16)

/**
 * Rises to -178, 12 above the crown of HEAD, to give the hair some volume, and comes down to -104
 * at the sides.
 */
const PARTED =
  'M-45 -104C-52 -150 -34 -178 2 -178C38 -178 52 -148 45 -104C42 -124 34 -142 12 -152C-10 -144 -38 -136 -45 -104z'
/**
 * The lower edge crosses the forehead at about -129, just clear of the brows, which start at -124.
 */
const FRINGE =
  'M-45 -100C-52 -150 -32 -178 0 -178S52 -150 45 -100C44 -116 41 -126 36 -132C14 -128 -14 -128 -36 -132C-41 -126 -44 -116 -45 -100z'
/**
 * The sides stop at -112, higher than in the other two, which leaves more of the ears in view.
 */
const SHORT =
  'M-44 -112C-54 -152 -32 -182 2 -181C36 -184 54 -150 44 -112C42 -122 40 -132 34 -140C16 -136 -8 -142 -24 -152C-28 -142 -42 -134 -44 -112z'

/** Faces. The tone is that of the clothes. */
export const people: Record<string, Thing> = {
  'woman-with-bun': person({
    clothes: 'celadon',
    hair: 'black',
    front: PARTED,
    back: `${oval(0, -186, 20, 17)}M-46 -110C-48 -160 48 -160 46 -110z`,
    smiles: true,
  }),
  'girl-with-fringe': person({
    clothes: 'blush',
    hair: 'brown',
    front: FRINGE,
    back: 'M-48 -110C-56 -186 56 -186 48 -110C54 -84 56 -72 50 -62H-50C-56 -72 -54 -84 -48 -110z',
  }),
  'woman-with-long-hair': person({
    clothes: 'indigo',
    hair: 'black',
    front: PARTED,
    back: 'M-46 -120C-54 -186 54 -186 46 -120C52 -80 60 -50 54 -20C34 -12 -34 -12 -54 -20C-60 -50 -52 -80 -46 -120z',
  }),
  'girl-with-braids': person({
    clothes: 'ochre',
    hair: 'black',
    front: FRINGE,
    smiles: true,
    // Each side is four ovals, every one 15 lower, 2 further out and 1 narrower than the last: on
    // the right the fourth is at x = 53, y = -45, with the tie below it at -32. As more receives
    // just the brush, hairs.black is named again here and has to change together with hair.
    more: (b) =>
      [-1, 1]
        .map(
          (side) =>
            [0, 1, 2, 3]
              .map((n) => b.solid(oval(side * (47 + n * 2), -90 + n * 15, 9 - n, 10), hairs.black, 4, 0.2))
              .join('') + b.flat(oval(side * 54, -32, 6, 5), shades('rouge').main),
        )
        .join(''),
  }),
  'woman-with-curls': person({
    clothes: 'rouge',
    hair: 'brown',
    back: spots(
      '-44,-150 -54,-122 -52,-94 -40,-74 44,-150 54,-122 52,-94 40,-74 0,-176 -26,-170 26,-170',
      (x, y) => oval(x, y, 19, 18),
    ),
    front: spots('-30,-154 -12,-162 8,-162 28,-154 -40,-138 40,-138', (x, y) => oval(x, y, 14, 12)),
    // The ears end at y = -100, so dots of radius 3 at -96 hang right under them.
    more: (b) => b.flat(oval(-43, -96, 3, 3) + oval(43, -96, 3, 3), shades('brass').main),
  }),
  'woman-with-hat': person({
    clothes: 'sky',
    hair: 'brown',
    back: 'M-46 -120C-54 -180 54 -180 46 -120C52 -90 54 -70 50 -52H-50C-54 -70 -52 -90 -46 -120z',
    front: PARTED,
    smiles: true,
    // The crown covers the middle of the brim, and the band comes last. At its top edge the band
    // is 42.5 wide to each side against the crown's 42, so it wraps the edge.
    more: (b) =>
      b.solid('M-78 -146C-50 -162 50 -162 78 -146C60 -132 -60 -132 -78 -146z', 'straw', 5, 0) +
      b.solid('M-42 -150C-44 -204 44 -204 42 -150C20 -142 -20 -142 -42 -150z', 'straw', 9, 0) +
      b.flat(
        'M-42.5 -160C-20 -152 20 -152 42.5 -160L42 -149C20 -141 -20 -141 -42 -149z',
        shades('indigo').main,
      ),
  }),
  grandmother: person({
    clothes: 'lilac',
    hair: 'grey',
    front: PARTED,
    back: `${oval(0, -182, 16, 13)}M-46 -110C-48 -160 48 -160 46 -110z`,
    isOld: true,
    smiles: true,
    more: glasses,
  }),
  'young-man': person({ clothes: 'jade', hair: 'black', front: SHORT, isMan: true }),
  'man-with-glasses': person({ clothes: 'ink', hair: 'black', front: SHORT, isMan: true, more: glasses }),
  'man-with-beard': person({
    clothes: 'clay',
    hair: 'brown',
    skin: tanned,
    front: SHORT,
    isMan: true,
    smiles: true,
    more: (b) => {
      const beard =
        'M-41 -108C-40 -72 -22 -54 0 -54S40 -72 41 -108C34 -96 22 -96 12 -95C4 -98 -4 -98 -12 -95C-22 -96 -34 -96 -41 -108z'
      // The beard covers the mouth that face has already drawn, so the lips are painted again on
      // top. They start at -11, -87 with the same curve as the smiling mouth and would not line up
      // without smiles.
      return b.solid(beard, hairs.brown, 6, 0.1) + b.flat('M-11 -87q11 10 22 0q-11 -3 -22 0z', '#e2857a')
    },
  }),
  grandfather: person({
    clothes: 'tea',
    hair: 'grey',
    skin: tanned,
    front:
      'M-44 -112C-54 -140 -44 -164 -30 -170C-36 -156 -36 -144 -38 -134C-42 -128 -43 -122 -44 -112zM44 -112C54 -140 44 -164 30 -170C36 -156 36 -144 38 -134C42 -128 43 -122 44 -112z',
    isOld: true,
    isMan: true,
    smiles: true,
    // The front hair is two side pieces that leave the crown bare, so the moustache and a chin
    // beard are added here. The beard runs from -74 to -44, past the chin at -66.
    more: (b) =>
      b.solid('M-13 -92C-8 -98 8 -98 13 -92C18 -86 8 -88 0 -90C-8 -88 -18 -86 -13 -92z', hairs.grey, 2) +
      b.solid('M-9 -74C-6 -66 -4 -52 0 -44C4 -52 6 -66 9 -74z', hairs.grey, 3),
  }),
  'boy-with-cap': person({
    clothes: 'sky',
    hair: 'black',
    front: SHORT,
    isMan: true,
    smiles: true,
    // The peak follows the dome so that it overlaps the lower edge, and its tip at x = -62 makes
    // it point to the left.
    more: (b) =>
      b.solid('M-47 -138C-50 -194 50 -194 47 -138C20 -146 -20 -146 -47 -138z', 'indigo', 9, 0.05) +
      b.solid(
        'M-48 -140C-60 -130 -66 -124 -62 -122C-30 -138 30 -138 48 -138C20 -148 -20 -148 -48 -140z',
        'indigo',
        3,
        0.05,
      ) +
      at(0, -162, b.blossom(0, 0, 9, 'ochre')),
  }),
}
