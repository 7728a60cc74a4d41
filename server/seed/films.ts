/*
 * Describes short films as data, each with a mood and an ordered list of shots. Every shot goes
 * through one small builder, which fills in the text and the air when a row leaves them out. The
 * allowed moves and airs come from the shared video contract, so a value the contract does not
 * know fails at compile time. The table is built once when the module loads and holds no other
 * state. Its keys also become a type, so code that refers to a film by name is checked against the
 * table.
 */
import type { DrawnFilm } from '../../src/contract/video'
import type { MoodName } from '../contents/music'

/**
 * Indexing with `number` gives the type of one element of the `shots` list, so this follows the
 * contract without a second definition to keep in step.
 */
type Drawn = DrawnFilm['shots'][number]
/**
 * Only the three picked fields keep the contract's types. `seconds` and `scene` are declared here,
 * and `scene` is a plain string, so the compiler does not catch a misspelt scene.
 */
type Shot = Pick<Drawn, 'move' | 'air' | 'words'> & { seconds: number; scene: string }

/**
 * The arguments are in a different order from the fields of `Shot`: the move comes before the
 * words, and the air is last. A row that sets the air therefore has to fill the place of the words
 * too. `shot(4, 'clay-hands', 'up', '这一窑|四十六件')` stops early and gets the air 'none'.
 */
const shot = (
  seconds: number,
  scene: string,
  move: Drawn['move'],
  words = '',
  air: Drawn['air'] = 'none',
): Shot => ({ seconds, scene, move, words, air })

/**
 * The shape that `satisfies` checks each entry of `films` against. A missing mood or a malformed
 * shot is reported at the entry itself.
 */
export interface Film {
  /**
   * Films may share a mood; `potter`, `gate` and `dye` all use 'morning'. A new mood has to exist
   * in `MoodName` before a film can use it.
   */
  mood: MoodName
  /**
   * The order is part of the content. No total length is stored, so it follows from the shots:
   * `kiln` lasts 4.5 + 4 + 4.5 + 4 = 17 seconds, and `feast` 4 × 2.4 + 3.2 = 12.8.
   */
  shots: Shot[]
}

/** Films as sequences of pictures. "|" breaks the text; shots of a face have no text. */
export const films = {
  kiln: {
    mood: 'hearth',
    shots: [
      shot(4.5, 'kiln', 'in', '第三天|凌晨两点', 'sparks'),
      shot(4, 'clay-hands', 'up', '这一窑|四十六件'),
      shot(4.5, 'kiln', 'left', '一千三百度|釉水自己会走', 'sparks'),
      shot(4, 'plum-vase.celadon.gaiwan.celadon.night.glow', 'out', '开窑', 'sparks'),
    ],
  },
  potter: {
    mood: 'morning',
    shots: [
      shot(3, 'potter', 'in', '', 'dust'),
      shot(5, 'clay-hands', 'in', '手要稳|心要慢', 'dust'),
      shot(3, 'kyusu.jade.linen', 'right', '三十六道工序'),
      shot(4, 'teapot.celadon.mist.moon', 'out', '一把壶'),
    ],
  },
  lake: {
    mood: 'rain',
    shots: [
      shot(6, 'rainy-lake', 'right', '雨天不开工', 'rain'),
      shot(5, 'umbrella.sky.bamboo-spray.haze', 'in', '借了一把伞', 'rain'),
      shot(6, 'rainy-lake', 'in', '坐船|去对岸买松柴', 'rain'),
    ],
  },
  gate: {
    mood: 'morning',
    shots: [
      shot(4.5, 'moon-gate', 'in', '从这道门|看出去', 'petals'),
      shot(4, 'fan.bamboo.bamboo-spray.haze', 'left', '竹子是画的|风是真的'),
      shot(4.5, 'moon-gate', 'up', '', 'petals'),
    ],
  },
  dye: {
    mood: 'morning',
    shots: [
      shot(4, 'dye-yard', 'right', '周末|去学蓝染', 'dust'),
      shot(3.5, 'dye-vat.haze', 'in', '下缸七次'),
      shot(3.5, 'table-runner.indigo.haze', 'up', '氧化|就是等它变蓝'),
      shot(4, 'dye-yard', 'out', '晒一个下午', 'dust'),
    ],
  },
  tea: {
    mood: 'morning',
    shots: [
      shot(5, 'tea-hills', 'left', '谷雨前三天', 'mist'),
      shot(4.5, 'tea-master', 'in', '', 'steam'),
      shot(4, 'gaiwan.porcelain.cup-of-tea.celadon.mist', 'in', '水先烫一遍杯子|第一泡，香', 'steam'),
      shot(4.5, 'tea-hills', 'out', '山在杯子里', 'mist'),
    ],
  },
  lantern: {
    mood: 'night',
    shots: [
      shot(4.5, 'lantern.rouge.night.glow', 'in', '竹骨二十四根', 'sparks'),
      shot(4, 'plain-lantern.night.glow', 'right', '糊一层纸'),
      shot(4, 'written-lantern.pine.glow', 'left', '写两个字'),
      shot(5, 'lantern.rouge.bark.glow', 'out', '灯下|有光', 'sparks'),
    ],
  },
  snow: {
    mood: 'night',
    shots: [
      shot(5, 'snow-globe.night', 'in', '园子下雪了', 'snow'),
      shot(4.5, 'sake.porcelain.navy', 'left', '温一壶酒', 'steam'),
      shot(4.5, 'paperlamp.night.glow', 'out', '等人来', 'snow'),
    ],
  },
  feast: {
    mood: 'feast',
    shots: [
      shot(2.4, 'couplets.wine.festoon', 'in', '写春联', 'petals'),
      shot(2.4, 'lantern.rouge.wine.festoon', 'right', '挂灯笼', 'sparks'),
      shot(2.4, 'tierbox.rouge.blossoming.wine', 'up', '装食盒'),
      shot(2.4, 'new-year-basket.rouge.wine.festoon', 'left', '备年货'),
      shot(3.2, 'red-envelope.wine.festoon', 'out', '过年好', 'petals'),
    ],
  },
  home: {
    mood: 'rain',
    shots: [
      shot(4, 'room-rain', 'in', '下班|下雨', 'rain'),
      shot(3.5, 'table-lamp.ochre.bark.glow', 'in', '先开一盏灯'),
      shot(3.5, 'candlejar.blush.dusk', 'up', '再点一支蜡烛', 'steam'),
      shot(4.5, 'room-moon', 'out', '六十平|刚刚好'),
    ],
  },
  sweets: {
    mood: 'feast',
    shots: [
      shot(3, 'qingtuan.mist', 'in', '艾草两把', 'steam'),
      shot(2.8, 'dango.dusk', 'left', '揉三百下'),
      shot(2.8, 'moon-cake.sand', 'right', '包进一点桂花'),
      shot(3.4, 'tierbox.rouge.sand', 'out', '趁热', 'steam'),
    ],
  },
  master: {
    mood: 'hearth',
    shots: [
      shot(3, 'young-potter', 'in', '', 'dust'),
      shot(4, 'moon-gate', 'right', '师父说|先扫一年地', 'petals'),
      shot(4, 'clay-hands', 'left', '第二年|才摸到泥'),
      shot(3, 'potter', 'up', '', 'dust'),
      shot(4, 'moon-jar.haze', 'out', '第九年|这一只像样了'),
    ],
  },
  glaze: {
    mood: 'morning',
    shots: [
      shot(4, 'gaiwan.celadon.mist', 'in', '天青|等一场雨', 'mist'),
      shot(3.5, 'amphora.celadon.sand', 'left', '釉厚一分|颜色深一分'),
      shot(3.5, 'vase.celadon.branch.blush.dusk.arch', 'up', '插一枝|就够了', 'petals'),
    ],
  },
  wares: {
    mood: 'hearth',
    shots: [
      shot(3.5, 'moon-jar.night.glow', 'in', '这一窑|留下的'),
      shot(3, 'gaiwan.porcelain.haze.moon', 'right', '盖碗'),
      shot(3, 'plum-vase.celadon.gaiwan.celadon.night.glow', 'left', '梅瓶', 'sparks'),
      shot(3.5, 'cup.porcelain.dusk', 'out', '还有|你的杯子'),
    ],
  },
  steep: {
    mood: 'rain',
    shots: [
      shot(4, 'glass-pot.linen', 'in', '水开了|先别急', 'steam'),
      shot(3.5, 'caddy.clay.linen', 'right', '一撮|七克'),
      shot(4, 'cup-of-tea.celadon.sill', 'out', '坐下来|喝完再走', 'steam'),
    ],
  },
  silk: {
    mood: 'morning',
    shots: [
      shot(4, 'folded-clothes.thread.blush.dusk', 'in', '一根丝|从桑叶说起'),
      shot(4, 'scarf.rouge.dusk', 'left', '染成|晚霞', 'petals'),
      shot(3.5, 'folded-clothes.thread.blush.dusk', 'out', '披上就走'),
    ],
  },
} satisfies Record<string, Film>

/**
 * This is a union of the exact keys because `films` is checked with `satisfies`. Annotating it as
 * `Record<string, Film>` instead would widen this type to `string`, and misspelt film names would
 * compile.
 */
export type FilmName = keyof typeof films
