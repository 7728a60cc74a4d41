/**
 * Things the icon set lacks, in its size of 32 × 32 and its soft light. All are drawn in shades of one red, from
 * which a tone makes celadon, indigo or clay.
 */
const SHADES = {
  deep: '#7d1f3a',
  dark: '#a52f50',
  main: '#cf4669',
  soft: '#e8708d',
  light: '#f4a0b4',
  pale: '#fbd9e0',
}

/**
 * Spreads the colours evenly from 0 to 1, whatever their number: the six of `side` land at 0, .2,
 * .4, .6, .8 and 1, so its brightest colour, fourth in the list, sits at .6, a little right of the
 * middle. The two of `fall` land at 0 and 1. Adding a colour to a list therefore moves the ones
 * between its ends. A list needs at least two colours, since a single one would divide 0 by 0 and
 * write NaN as its offset. `LIGHT` calls this while the module loads, so it has to be defined
 * above it.
 */
const stops = (colours: string[]) =>
  colours.map((colour, n) => `<stop offset="${n / (colours.length - 1)}" stop-color="${colour}"/>`).join('')

/**
 * Short names for the shades, because both the gradients in `LIGHT` and the parts in `shapes` put
 * them straight into their markup. Both are built once, as the module loads, so this line has to
 * stay above them. Changing a shade changes the gradients and the plain parts together, which
 * keeps a body in tune with its rim and its lines. Colours written out in a shape, such as the
 * near-white #fdf0f2 of the labels or the two colours of the flame, don't follow and have to be
 * adjusted by hand.
 */
const { deep, dark, main, soft, light, pale } = SHADES
/** `side`: a round body lit from the front. `fall`: a flat one lit from above. `foot`: the shadow in which it stands. */
const LIGHT = `<defs><linearGradient id="side">${stops([dark, main, soft, light, soft, dark])}</linearGradient>
  <linearGradient id="paleside">${stops([light, pale, '#fff3f5', pale, light])}</linearGradient>
  <linearGradient id="fall" x2="0" y2="1">${stops([soft, main])}</linearGradient>
  <linearGradient id="palefall" x2="0" y2="1">${stops(['#fdeaee', pale])}</linearGradient>
  <linearGradient id="foot" x2="0" y2="1"><stop offset=".5" stop-color="${dark}" stop-opacity="0"/><stop offset="1" stop-color="${dark}" stop-opacity=".5"/></linearGradient></defs>`

/** A shape with its light and the shadow at its foot. */
const round = (path: string, fill = 'side') =>
  `<path d="${path}" fill="url(#${fill})"/><path d="${path}" fill="url(#foot)"/>`
/**
 * One even fill without the shadow at the foot, for labels, feet, bands and other parts that
 * should not look round. `fill` goes into the attribute as it is, so it takes a colour, whereas
 * `round` takes the bare id of a gradient and wraps it in url(#…) itself. Passing "side" here
 * would not find the gradient. Parts that need a gradient but no foot shadow, such as the cover of
 * `threadbook`, are written out as a path in their shape.
 */
const flat = (path: string, fill: string) => `<path d="${path}" fill="${fill}"/>`
/**
 * A filled ellipse, not an outline. A rim appears by stacking smaller ones on a larger one, so the
 * largest has to come first. In `cup` the light one reaches from 8 - 3.2 = 4.8 down to 11.2, and
 * the dark one on it from 8.3 - 2.5 = 5.8 down to 10.8. That leaves a rim of 1 at the back and .4
 * at the front; the small shift of the middle makes this difference. Equal radii give a circle, as
 * in `badge`. `fill` is a colour or a complete reference such as url(#palefall).
 */
const ring = (x: number, y: number, rx: number, ry: number, fill: string) =>
  `<ellipse cx="${x}" cy="${y}" rx="${rx}" ry="${ry}" fill="${fill}"/>`
/**
 * A stroke along an open path; without fill="none" SVG would fill the area that a curve spans with
 * black. `width` is in units of the 32 × 32 square. The round ends reach half the width past the
 * last point: the middle brush in `brushpot` ends at 3.5 with a width of 1.1, so it is visible up
 * to 2.95. Leave that much room near the border. Use a plain colour, not one of the gradients:
 * these are fitted to the box around a path, and a single upright or level stroke has a box
 * without width or height, so nothing would be painted.
 */
const line = (path: string, colour: string, width = 0.6) =>
  `<path d="${path}" fill="none" stroke="${colour}" stroke-width="${width}" stroke-linecap="round" stroke-linejoin="round"/>`

/**
 * Each shape is a string of parts from back to front, as SVG paints later parts over earlier ones.
 * Reordering them changes what is hidden: in `branch` the twig starts at 19, inside the vase,
 * whose body begins at 15.5 and is painted afterwards, so the twig seems to stand in it. Mouths
 * and rims follow the body they lie on. Repeated parts are computed: the 12 teeth of `comb` start
 * at 4.2 + 2n, from 4.2 to 26.2, each 1.4 wide with a gap of .6, and end at 27.6, within the back
 * that spans 3 to 29.
 */
const shapes: Record<string, string> = {
  cup:
    round('M4 8c0 8.5 3.2 14.5 8 16.5h8c4.8-2 8-8 8-16.5z') +
    flat('M11.3 24.3h9.4v1.5c0 .7-.6 1.2-1.3 1.2h-6.8c-.7 0-1.3-.5-1.3-1.2z', dark) +
    ring(16, 8, 12, 3.2, light) +
    ring(16, 8.3, 10.8, 2.5, dark) +
    ring(16, 9.1, 9.3, 1.7, pale),
  bowl:
    round('M2.5 12c0 7 4.5 12.5 9.5 14h8c5-1.5 9.5-7 9.5-14z') +
    flat('M11.5 25.8h9v1.4c0 .6-.5 1-1.1 1h-6.8c-.6 0-1.1-.4-1.1-1z', dark) +
    ring(16, 12, 13.5, 3, light) +
    ring(16, 12.3, 12.3, 2.4, main) +
    line('M4.2 17.5c6 3 17.6 3 23.6 0', pale, 0.5),
  gaiwan:
    ring(16, 27.2, 12, 2.2, dark) +
    ring(16, 26.7, 12, 2, light) +
    round('M6 14c0 6 3 10.5 6.5 12h7c3.5-1.5 6.5-6 6.5-12z') +
    ring(16, 14, 10, 2, pale) +
    round('M7.5 13.6c.6-4 4.2-6.1 8.5-6.1s7.9 2.1 8.5 6.1c-4 1.3-13 1.3-17 0z') +
    round('M13.7 7.6c0-1 .4-2 .2-2.9h4.2c-.2.9.2 1.9.2 2.9-1.3.5-3.3.5-4.6 0z') +
    ring(16, 4.6, 2.3, 0.8, light) +
    line('M9 19c4 1.6 10 1.6 14 0', pale, 0.5),
  caddy:
    round('M7 10h18v16.5c0 1.4-4 2.5-9 2.5s-9-1.1-9-2.5z') +
    round('M6.5 5.5h19v5c0 1.2-4.2 2.2-9.5 2.2s-9.5-1-9.5-2.2z') +
    ring(16, 5.5, 9.5, 2.1, light) +
    ring(16, 5.2, 2.4, 0.7, pale) +
    flat('M12.2 15.2c2.5.3 5.1.3 7.6 0v9.2c-2.5.3-5.1.3-7.6 0z', '#fdf0f2') +
    line('M16 17.2v5M14.3 18.6h3.4M14.6 20.7h2.8', dark, 0.7),
  vase:
    round(
      'M13 3.5c.6 3-.2 6-.9 8.2C11 14.5 7.5 17 7.5 21.5c0 3.8 2.6 6.3 5 7.5h7c2.4-1.2 5-3.7 5-7.5 0-4.5-3.5-7-4.6-9.8-.7-2.2-1.5-5.2-.9-8.2z',
    ) +
    ring(16, 3.5, 3, 0.9, light) +
    ring(16, 3.6, 2.3, 0.55, deep) +
    line('M12.2 11.7c2.3.7 5.3.7 7.6 0', pale, 0.5) +
    line('M8.4 18.6c4.5 1.7 10.7 1.7 15.2 0', pale, 0.4),
  branch:
    line('M15.5 19C15 12 18 8 24 3M16 13c-1-4-4-6-7-7M18.5 8.5c2 0 4 .4 6 1.5', deep, 0.7) +
    [
      [24, 3],
      [21, 5.4],
      [9, 6],
      [12, 7.6],
      [24.6, 10],
      [17.3, 9.4],
      [15.2, 11.6],
    ]
      .map(([x, y]) => ring(x!, y!, 1.5, 1.4, pale) + ring(x!, y!, 0.5, 0.5, main))
      .join('') +
    round('M12.5 15.5c.4 2-4.5 3.3-4.5 8 0 2.8 2 4.7 4 5.5h8c2-.8 4-2.7 4-5.5 0-4.7-4.9-6-4.5-8z') +
    ring(16, 15.5, 3.5, 0.9, light) +
    ring(16, 15.6, 2.7, 0.55, deep),
  plate:
    flat(
      'M9 27.5l3.5-5 1.4.9-2.7 5.6h-2.5c-.5 0-.6-.9.3-1.5zM23 27.5l-3.5-5-1.4.9 2.7 5.6h2.5c.5 0 .6-.9-.3-1.5z',
      deep,
    ) +
    ring(16, 15, 12, 12, main) +
    ring(16, 14.7, 12, 11.8, light) +
    ring(16, 14.7, 8.8, 8.6, soft) +
    ring(16, 15, 8.2, 8, pale) +
    line('M12 20c1-4 3-7 7-9M14.5 15c-1-1-1.5-2.3-1.3-3.7M16.5 13c1.3.3 2.6.2 3.7-.4', dark, 0.6) +
    ring(19.3, 10.8, 1.1, 1, main) +
    ring(13, 11, 1, 0.9, main) +
    ring(20.4, 12.5, 0.8, 0.7, main),
  candlejar:
    round('M7.5 12h17v14.5c0 1.4-3.8 2.5-8.5 2.5s-8.5-1.1-8.5-2.5z') +
    ring(16, 12, 8.5, 2.2, light) +
    ring(16, 12.3, 7.4, 1.7, pale) +
    line('M16 12.3V9.8', deep, 0.5) +
    '<path d="M16 10.4c-1.5 0-2.2-1.1-1.9-2.4.3-1.4 1.4-2 1.9-3.8.5 1.8 1.6 2.4 1.9 3.8.3 1.3-.4 2.4-1.9 2.4z" fill="#ff9a4d"/><path d="M16 10.2c-.8 0-1.1-.7-.9-1.4.2-.7.7-1 .9-1.9.2.9.7 1.2.9 1.9.2.7-.1 1.4-.9 1.4z" fill="#ffe3a0"/>' +
    flat('M12 17.5c2.6.3 5.4.3 8 0v6.2c-2.6.3-5.4.3-8 0z', '#fdf0f2') +
    line('M13.7 20h4.6M14.6 21.8h2.8', main, 0.5),
  censer:
    line('M16 9.5c-2.5-2 2.5-3.2 0-6.5', light, 0.7) +
    flat('M9 24.5l-1.3 4.3h2.2l1.7-3.6zM23 24.5l1.3 4.3h-2.2l-1.7-3.6zM15 25.5h2l-.3 3.3h-1.4z', dark) +
    round('M6 17h20c0 5.5-3.6 9.3-10 9.3S6 22.5 6 17z') +
    round('M4.5 15.8c0-.6.5-1 1.1-1h20.8c.6 0 1.1.4 1.1 1s-.5 1.2-1.1 1.2H5.6c-.6 0-1.1-.6-1.1-1.2z') +
    round('M8.5 14.8c.8-3.4 3.7-5 7.5-5s6.7 1.6 7.5 5z') +
    line('M12.5 12.7h1.4M15.3 12.3h1.4M18.1 12.7h1.4', deep, 0.8) +
    ring(16, 9.6, 1.3, 0.9, light),
  brushpot:
    line('M12 19L9.5 5.5M16 19V3.5M20 19l3-12', deep, 1.1) +
    flat(
      'M8.7 6.2c-.6-1.7-.8-3.2.3-4.7 1.3 1.1 1.7 2.6 1.5 4.4zM15 4.5c-.5-1.7-.2-3 1-4.2 1.2 1.2 1.5 2.5 1 4.2zM22 7.8c.1-1.8.8-3 2.3-3.8.7 1.6.5 2.9-.5 4.4z',
      '#4b1224',
    ) +
    round('M8.5 14.5h15v12.3c0 1.2-3.3 2.2-7.5 2.2s-7.5-1-7.5-2.2z') +
    ring(16, 14.5, 7.5, 1.9, light) +
    flat('M9.8 14.7c1.5-.9 3.7-1.3 6.2-1.3s4.7.4 6.2 1.3c-1.5.8-3.7 1.2-6.2 1.2s-4.7-.4-6.2-1.2z', deep) +
    line('M11 25c1.5-3 3.3-3.7 4.8-1.6 1-2.7 3.2-3 5.2.6', pale, 0.5),
  threadbook:
    flat('M8.5 4.5h17c.6 0 1 .4 1 1V28c0 .6-.4 1-1 1h-17z', pale) +
    flat('M8.5 27.7h18M8.5 28.3h18', light) +
    `<path d="M6.5 3.5h17.5c.6 0 1 .4 1 1v22c0 .6-.4 1-1 1H6.5c-.6 0-1-.4-1-1v-22c0-.6.4-1 1-1z" fill="url(#fall)"/>` +
    line('M8.3 3.7v23.6M5.7 7h2.6M5.7 12.5h2.6M5.7 18.5h2.6M5.7 24h2.6', pale, 0.45) +
    flat('M17.5 6.5h4.7v12.5h-4.7z', '#fdf0f2') +
    line('M19.85 8.5v2M18.8 12h2.1M19.85 13.5v3', dark, 0.65),
  paperlamp:
    line('M10.5 24l-2 5M21.5 24l2 5M16 25v4', deep, 1) +
    `<path d="M9.5 6h13c3 3.5 4 6.5 4 9.5s-1 6-4 9.5h-13c-3-3.5-4-6.5-4-9.5s1-6 4-9.5z" fill="url(#paleside)"/>` +
    line('M8 8.5h16M6.5 11.5h19M5.7 15.5h20.6M6.5 19.5h19M8 22.5h16', light, 0.4) +
    flat('M9.3 5h13.4v1.3H9.3zM9.3 24.5h13.4v1.3H9.3z', dark),
  hangingscroll:
    line('M11 4l5-2.5L21 4', dark, 0.5) +
    `<path d="M7 4.5h18V27H7z" fill="url(#fall)"/>` +
    flat('M9.2 7.5h13.6v16.5H9.2z', '#fdf0f2') +
    flat('M9.2 19.5c2-4.5 3.3-6 4.6-6 1.5 0 2 3 3.2 3 1.3 0 2-5 3.6-5 1 0 1.7 1.7 2.2 3.5v4.5z', light) +
    flat('M9.2 21.5c3-2.5 5.5-2.8 7.5-1.5 2 1.2 4 1 6.1-.5V24H9.2z', soft) +
    ring(12.3, 10.6, 1.1, 1.1, main) +
    flat('M5.8 3.8h20.4v1.4H5.8zM5 26.5h22v1.8H5z', deep),
  sachet:
    line('M16 7.5V2M14.5 2h3', dark, 0.6) +
    round('M12.5 8.5c-3 2-6.5 5.8-6.5 10 0 3.7 3.8 5.5 10 5.5s10-1.8 10-5.5c0-4.2-3.5-8-6.5-10z') +
    flat('M11.5 6.5c1.5.8 3 .3 4.5.3s3 .5 4.5-.3l-1 2.8h-7z', light) +
    line('M12.3 9.2h7.4', pale, 0.9) +
    line('M12 18.5c0-2.2 1.7-3.5 4-3.5s4 1.3 4 3.5M14 19.5c0-1.2.8-1.9 2-1.9s2 .7 2 1.9', pale, 0.6) +
    line('M16 24v1.5M14.6 26v3.5M16 26v4M17.4 26v3.5', dark, 0.7),
  giftbox:
    flat('M3 13.5h26V26c0 .8-.7 1.5-1.5 1.5h-23C3.7 27.5 3 26.8 3 26z', dark) +
    `<path d="M3 13.5h26V25c0 .8-.7 1.5-1.5 1.5h-23C3.7 26.5 3 25.8 3 25z" fill="url(#fall)"/>` +
    `<path d="M4.5 7.5h23l2 6h-27z" fill="url(#palefall)"/>` +
    flat('M13.5 7.5h5l.5 6h-6zM13 13.5h6v13h-6z', pale) +
    line('M13.5 7.5l-.5 6M18.5 7.5l.5 6M13 13.5v13M19 13.5v13', light, 0.3) +
    ring(16, 19.5, 2.1, 2.1, main) +
    ring(16, 19.5, 0.8, 0.8, '#fdf0f2'),
  teacake:
    ring(16, 17, 13, 12, dark) +
    ring(16, 16, 13, 12, pale) +
    ring(16, 16, 13, 12, 'url(#palefall)') +
    line(
      'M5.5 9.5l4 2.5M26.5 9.5l-4 2.5M4 20l4.5-1.5M28 20l-4.5-1.5M11 26.5l1.5-4M21 26.5l-1.5-4M12 5l1.2 4M20 5l-1.2 4',
      light,
      0.4,
    ) +
    ring(16, 16, 6.2, 5.8, main) +
    ring(16, 16, 5.4, 5, '#fdf0f2') +
    line('M18 12.5l-4 .7M16 13v6.4M13.5 15h5M13.5 19c1-.9 1.7-2 2.5-3.5.8 1.5 1.5 2.6 2.5 3.5', dark, 0.75),
  diffuser:
    line('M15 12L9.5 2M16 12V1.5M17 12l5.5-9.5M15.5 12l-2.8-10M16.5 12l2.8-10', deep, 0.55) +
    round(
      'M13 10.5h6v4c3.5 1 5.5 3.2 5.5 6.5v5.5c0 1.4-1.1 2.5-2.5 2.5H10c-1.4 0-2.5-1.1-2.5-2.5V21c0-3.3 2-5.5 5.5-6.5z',
    ) +
    round('M12.5 9.5h7v2.7h-7z') +
    flat('M11.5 19.5h9v6h-9z', '#fdf0f2') +
    line('M13.3 21.7h5.4M14.3 23.3h3.4', main, 0.5),
  cushion:
    round(
      'M5 8c3.5 1 7 1.4 11 1.4S23.5 9 27 8c.8-.2 1.5.5 1.3 1.3-.8 3-1.2 6-1.2 9.2s.4 6 1.2 8.2c.3.8-.5 1.6-1.3 1.3-3.5-.9-7-1.3-11-1.3s-7.5.4-11 1.3c-.8.3-1.6-.5-1.3-1.3.8-2.2 1.2-5 1.2-8.2s-.4-6.2-1.2-9.2C3.5 8.5 4.2 7.8 5 8z',
    ) +
    line('M9 22c2-5 4-5.5 5.5-2.5C16 14 19 13.5 23 22', pale, 0.6) +
    ring(20.5, 13.5, 1.5, 1.5, pale),
  cloth:
    round('M4 22.5h24v4.3c0 .7-.5 1.2-1.2 1.2H5.2c-.7 0-1.2-.5-1.2-1.2z') +
    round(
      'M4.5 17.5h23c.8 0 1.5.6 1.5 1.4v2.4c0 .8-.7 1.4-1.5 1.4h-23c-.8 0-1.5-.6-1.5-1.4v-2.4c0-.8.7-1.4 1.5-1.4z',
      'paleside',
    ) +
    round(
      'M5 12.5h22c.8 0 1.5.6 1.5 1.4v2.4c0 .8-.7 1.4-1.5 1.4H5c-.8 0-1.5-.6-1.5-1.4v-2.4c0-.8.7-1.4 1.5-1.4z',
    ) +
    line('M6 20.1h20M6.5 15.1h19', light, 0.4) +
    line('M21 12.7v5M22.5 12.7v5', pale, 0.5),
  comb:
    round('M3 17.5C4 10.5 9.2 7 16 7s12 3.5 13 10.5z') +
    Array.from({ length: 12 }, (_, n) =>
      flat(`M${4.2 + n * 2} 17.3h1.4v8.7c0 1-1.4 1-1.4 0z`, n % 2 ? main : soft),
    ).join('') +
    line('M9 14.5c2-2.5 4.3-3 7-3s5 .5 7 3', pale, 0.6),
  badge:
    ring(16, 16.5, 12.5, 12.5, dark) +
    ring(16, 16, 12.5, 12.5, light) +
    ring(16, 16, 11, 11, 'url(#fall)') +
    flat(
      'M6 20.5c3-4.5 5-6 7-4.5 1.5 1.2 2.3 2.5 3.8 1 2-2 3.7-3.5 6-1.5 1.3 1.2 2.4 2.7 3.4 4.3C24.5 24.3 20.7 27 16 27S7.7 24.5 6 20.5z',
      pale,
    ) +
    ring(20.5, 11, 2.3, 2.3, '#fdf0f2') +
    line('M8.5 21.8c2-1 4-1 6 0s4 1 6 0 2.5-.8 3.5-.6', soft, 0.5),
  tote:
    line('M11 13V7.5C11 4.7 13.2 2.8 16 2.8s5 1.9 5 4.7V13', dark, 1.1) +
    `<path d="M5.5 11h21l1.7 16.8c.1.7-.4 1.2-1.1 1.2H4.9c-.7 0-1.2-.5-1.1-1.2z" fill="url(#palefall)"/>` +
    flat('M5.5 11h21l.1 1.2H5.4z', light) +
    ring(16, 20, 5, 5, main) +
    line(
      'M18 16.6l-3.9.7M16 17.1v6.2M13.5 19h5M13.3 22.8c1.3-1 2.1-2.2 2.7-3.7.6 1.5 1.4 2.7 2.7 3.7',
      '#fdf0f2',
      0.75,
    ),
  tumbler:
    round('M9 9h14l-1.3 18.5c-.1.9-.8 1.5-1.7 1.5h-8c-.9 0-1.6-.6-1.7-1.5z') +
    round(
      'M8.3 5.5h15.4c.5 0 .8.4.8.9V9c0 .5-.3.9-.8.9H8.3c-.5 0-.8-.4-.8-.9V6.4c0-.5.3-.9.8-.9z',
      'paleside',
    ) +
    flat('M12 3.5h8v2h-8z', light) +
    flat('M9.5 15h13l-.5 7H10z', pale) +
    line('M11.5 20.5c1.5-2.8 3-3 4.3-1.3 1.2-2.2 3-2.2 4.7 1.3', main, 0.5),
  inkstone:
    round('M4 18.5h24v6.3c0 1.8-1.4 3.2-3.2 3.2H7.2C5.4 28 4 26.6 4 24.8z') +
    ring(16, 18.5, 12, 5.2, light) +
    ring(16, 18.7, 10.2, 4, dark) +
    ring(18.5, 19.4, 6, 2.1, '#3a0d1b') +
    `<path d="M19.5 7.5l4.3 1.2-2.6 9.3-4.3-1.2z" fill="${deep}"/><path d="M20.2 9.6l2.6.7-1.1 4-2.6-.7z" fill="${light}"/>`,
  washi:
    round('M3 17.5c0-5.5 4-9.5 9.5-9.5h3v19h-3C7 27 3 23 3 17.5z') +
    ring(15.5, 17.5, 8.5, 9.5, light) +
    ring(15.5, 17.5, 5.6, 6.3, pale) +
    ring(15.9, 17.5, 4.6, 5.3, dark) +
    `<path d="M15.5 27h12l1.5 1-1.5 1h-12z" fill="url(#palefall)"/>` +
    line('M17.5 28h8', light, 0.4) +
    line('M5 21c1.5-3.5 3-3.5 4-1.5M4.5 15.5c1.200-2 2.5-2.5 3.800-1.5', pale, 0.5),
  tierbox:
    line('M6 27V8c0-2.5 2-4.5 4.5-4.5h11C24 3.5 26 5.5 26 8v19', deep, 1.3) +
    [10, 16, 22]
      .map(
        (y) => `<path d="M7.5 ${y}h17v5.5h-17z" fill="url(#side)"/>` + line(`M7.5 ${y + 5.6}h17`, deep, 0.5),
      )
      .join('') +
    round('M7 7.5h18v2.5H7z', 'paleside') +
    flat('M4.5 27.5h23V29h-23z', deep) +
    line('M10 14c1.5-2.5 3.5-2.5 5 0 1.5 2 3.5 2 5-.5M10 20c1.5-2.5 3.5-2.5 5 0 1.5 2 3.5 2 5-.5', pale, 0.5),
  stationery:
    flat('M6.5 7.5l18-3 2.8 17.5-18 3z', light) +
    `<path d="M5 9h19v18.5H5z" fill="url(#palefall)"/>` +
    line('M8 13h13M8 16h13M8 19h13M8 22h8', light, 0.45) +
    ring(20, 23.7, 2.1, 2.1, main) +
    round('M26.3 10.5h1.9v13.7l-.95 2.8-.95-2.8z'),
}

/**
 * Puts the gradients in front of each shape, so that every drawing brings the definitions its
 * url(#…) references need and can be used alone. The result is only the content of a picture:
 * whoever uses it supplies the svg element and its 32 × 32 view. The ids, such as `side` and
 * `foot`, are the same in all drawings, so several of them in one document repeat identical
 * definitions; a gradient with other colours needs an id of its own. The keys are those of
 * `shapes`, so a new shape appears here by itself, and a misspelt name gives undefined.
 */
export const drawings: Record<string, string> = Object.fromEntries(
  Object.entries(shapes).map(([name, shape]) => [name, LIGHT + shape]),
)
