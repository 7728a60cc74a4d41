/*
 * Renders a picture or video frame with a look on a WebGL 2 canvas. The source is uploaded to a
 * texture; if skin effects are on, it is also shrunk and blurred in two passes, and a last pass
 * combines the source, the blurred copy and a colour table on the canvas. All graphics objects sit
 * in one resources object, so that a lost context can be answered by replacing that object. The
 * source texture and its size stay between draws, so a changed look can be shown without a new
 * source.
 */
import { colourTable, filters, TABLE_SIDE } from '@/domain/film/filters'
import type { Look } from '@/domain/film/look'

export type TextureSource = HTMLVideoElement | HTMLImageElement | HTMLCanvasElement | ImageBitmap | VideoFrame

/**
 * Needs no vertex buffer: the ids 0, 1 and 2 give p = (0,0), (2,0) and (0,2), a triangle that
 * reaches beyond the canvas and covers it whole. `at` runs from 0 to 1 over the visible part,
 * upwards. `from` turns y round, because the first row of an uploaded picture is its top, and then
 * picks the cropped part.
 */
const VERTEX_SHADER = `#version 300 es
uniform vec4 crop; out vec2 at; out vec2 from;
void main() {
  vec2 p = vec2(gl_VertexID & 1, gl_VertexID >> 1) * 2.0;
  at = p; from = crop.xy + vec2(p.x, 1.0 - p.y) * crop.zw;
  gl_Position = vec4(p * 2.0 - 1.0, 0, 1);
}`
/** Positions need high precision: the lower ones are too coarse on phones. */
const FRAGMENT_HEAD = `#version 300 es
precision highp float; in vec2 at; in vec2 from; out vec4 result;`
/** Shrinks the picture to a quarter of the canvas in width and height. */
const SHRINK_SHADER = `${FRAGMENT_HEAD} uniform sampler2D source; uniform vec2 step;
void main() {
  result = (texture(source, from + step) + texture(source, from - step) +
    texture(source, from + step * vec2(1, -1)) + texture(source, from - step * vec2(1, -1))) / 4.0;
}`
/** Blurs along one axis, but not across edges. In dark areas, even weak edges count. */
const BLUR_SHADER = `${FRAGMENT_HEAD} uniform sampler2D source; uniform vec2 step;
void main() {
  vec3 middle = texture(source, at).rgb, sum = middle;
  float all = 1.0, sharp = 60.0 / pow(.25 + middle.g, 2.0);
  for (int i = -5; i <= 5; i++) {
    if (i == 0) continue;
    vec3 near = texture(source, at + step * float(i)).rgb; vec3 d = near - middle;
    float weight = exp(-float(i * i) / 14.0 - dot(d, d) * sharp);
    sum += near * weight; all += weight;
  }
  result = vec4(sum / all, 1);
}`
/**
 * Recognises skin by its colour: a muted red, neither too yellow nor too dark. The blurred picture is used only where
 * it differs little, so that lashes and outlines stay.
 */
const FINISH_SHADER = `${FRAGMENT_HEAD} precision highp sampler3D;
uniform sampler2D source; uniform sampler2D soft; uniform sampler3D colours;
uniform vec4 crop; uniform float smoothing, shape, white, ruddy, strength;
float skinOf(vec3 c) {
  float light = dot(c, vec3(.3, .59, .11)), red = (c.r - light) / (light + .05), yellow = (light - c.b) / (light + .05);
  return smoothstep(.06, .15, red) * (1. - smoothstep(.5, .8, red))
    * smoothstep(.5, .75, red / max(yellow, .02)) * smoothstep(.16, .32, light);
}
void main() {
  vec2 p = at;
  p.x += shape * .02 * sin((p.x - .5) * 6.2832);
  vec3 c = texture(source, crop.xy + vec2(p.x, 1. - p.y) * crop.zw).rgb;
  if (smoothing + white + ruddy > 0.) {
    vec3 s = texture(soft, p).rgb, d = abs(c - s) / (.3 + s.g);
    float skin = skinOf(s), detail = smoothstep(.07, .22, max(d.r, max(d.g, d.b)));
    c = mix(c, s, smoothing * skin * (1. - detail));
    c += white * (.35 + .65 * skin) * c * (1. - c) * vec3(.5, .53, .58);
    c += ruddy * skin * vec3(.035, -.02, -.006);
  }
  if (strength > 0.) {
    vec3 place = clamp(c, 0., 1.) * ${((TABLE_SIDE - 1) / TABLE_SIDE).toFixed(6)} + ${(0.5 / TABLE_SIDE).toFixed(6)};
    c = mix(c, texture(colours, place).rgb, strength);
  }
  result = vec4(c, 1);
}`

/**
 * Size in pixels of the content. Plain `width` and `height` come last because videos and images
 * have them too, but there they give the size of the element on the page.
 */
function sizeOf(source: TextureSource) {
  if ('videoWidth' in source) return [source.videoWidth, source.videoHeight] as const
  if ('displayWidth' in source) return [source.displayWidth, source.displayHeight] as const
  if ('naturalWidth' in source) return [source.naturalWidth, source.naturalHeight] as const
  return [source.width, source.height] as const
}

/**
 * Firefox on Android draws a video as a black texture, but draws it correctly on a canvas. Returns a function that
 * replaces videos by such a canvas there.
 */
function createVideoCopier() {
  if (!/Android.*Firefox/.test(navigator.userAgent)) return (source: TextureSource) => source
  const sheet = document.createElement('canvas').getContext('2d')!
  return (source: TextureSource) => {
    if (!(source instanceof HTMLVideoElement)) return source
    const { canvas } = sheet
    const { videoWidth: width, videoHeight: height } = source
    // Setting the size clears a canvas and allocates it again, even if the value is the same, so
    // it is done only on a change.
    if (canvas.width !== width || canvas.height !== height) Object.assign(canvas, { width, height })
    sheet.drawImage(source, 0, 0)
    return canvas
  }
}

/**
 * Creates everything that is in the graphics memory. If the phone needs that memory for something else, it is lost and
 * has to be created again.
 */
function createResources(gl: WebGL2RenderingContext) {
  function program(fragment: string) {
    const made = gl.createProgram()
    for (const [kind, text] of [
      [gl.VERTEX_SHADER, VERTEX_SHADER],
      [gl.FRAGMENT_SHADER, fragment],
    ] as const) {
      const shader = gl.createShader(kind)!
      gl.shaderSource(shader, text)
      gl.compileShader(shader)
      gl.attachShader(made, shader)
    }
    gl.linkProgram(made)
    // A shader that did not compile also fails here, so one check is enough. A lost context fails
    // it too, but that is no error: the resources are created again once it is restored.
    if (!gl.getProgramParameter(made, gl.LINK_STATUS) && !gl.isContextLost())
      throw new Error(gl.getProgramInfoLog(made) ?? 'No shader')
    const places = new Map<string, WebGLUniformLocation | null>()
    const at = (name: string) => {
      // Asks `has` because null is a valid answer to remember: a uniform that the shader does not
      // use has no location, and setting it is ignored.
      if (!places.has(name)) places.set(name, gl.getUniformLocation(made, name))
      return places.get(name)!
    }
    return { made, at }
  }
  // Clamping makes the blur repeat the border instead of reading the opposite side. The filter
  // must be set, since the default one expects mipmaps and a texture without them reads as black.
  function texture(kind: number = gl.TEXTURE_2D) {
    const made = gl.createTexture()
    gl.bindTexture(kind, made)
    for (const side of [gl.TEXTURE_WRAP_S, gl.TEXTURE_WRAP_T, gl.TEXTURE_WRAP_R])
      gl.texParameteri(kind, side, gl.CLAMP_TO_EDGE)
    for (const size of [gl.TEXTURE_MIN_FILTER, gl.TEXTURE_MAG_FILTER]) gl.texParameteri(kind, size, gl.LINEAR)
    return made
  }
  const tables = new Map<string, WebGLTexture>()
  // Tables are built at first use and kept as long as the other resources. The key must be one of
  // `filters`.
  function tableOf(key: string) {
    const known = tables.get(key)
    if (known) return known
    const made = texture(gl.TEXTURE_3D)
    const side = TABLE_SIDE
    const colours = colourTable(filters.find((one) => one.key === key)!)
    // The last shader looks up red along x, green along y and blue along z, so red has to change
    // fastest in these bytes.
    gl.texImage3D(gl.TEXTURE_3D, 0, gl.RGBA8, side, side, side, 0, gl.RGBA, gl.UNSIGNED_BYTE, colours)
    tables.set(key, made)
    return made
  }
  // Two of these are needed, because a pass cannot read the texture it draws into. `fitToCanvas`
  // gives them their size.
  const small = () => ({ texture: texture(), frame: gl.createFramebuffer() })
  return {
    smaller: program(SHRINK_SHADER),
    blur: program(BLUR_SHADER),
    finish: program(FINISH_SHADER),
    source: texture(),
    tableOf,
    one: small(),
    two: small(),
    size: '',
  }
}

type Resources = ReturnType<typeof createResources>

/**
 * Draws on a canvas with beauty and filter. Previews and films with these effects all use it, so that they look the
 * same. Returns null if the browser does not support it.
 */
export function createEffects(canvas: HTMLCanvasElement) {
  const context = canvas.getContext('webgl2', {
    alpha: false,
    antialias: false,
    depth: false,
    powerPreference: 'high-performance',
  })
  if (!context) return null
  // The constant has no null in its type. TypeScript does not carry the check above into function
  // declarations.
  const gl = context
  const copyVideo = createVideoCopier()
  let made = createResources(gl)
  let width = 0
  let height = 0

  // The size is remembered within the resources, so new ones after a lost context get their
  // textures allocated as well. For a canvas of 1080 × 1920 these measure 270 × 480.
  function fitToCanvas() {
    const size = `${canvas.width}x${canvas.height}`
    if (made.size === size) return
    made.size = size
    for (const { texture, frame } of [made.one, made.two]) {
      gl.bindTexture(gl.TEXTURE_2D, texture)
      const [w, h] = [canvas.width >> 2, canvas.height >> 2]
      gl.texImage2D(gl.TEXTURE_2D, 0, gl.RGBA, w, h, 0, gl.RGBA, gl.UNSIGNED_BYTE, null)
      gl.bindFramebuffer(gl.FRAMEBUFFER, frame)
      gl.framebufferTexture2D(gl.FRAMEBUFFER, gl.COLOR_ATTACHMENT0, gl.TEXTURE_2D, texture, 0)
    }
  }
  // Selects program, output and input for one pass; without a target it draws on the canvas. Call
  // it before setting uniforms, which go to the program in use. The input is on unit 0, where
  // samplers point unless told otherwise, so `source` is never set.
  function beginProgram(
    program: Resources['finish'],
    target: Resources['one'] | null,
    texture: WebGLTexture,
  ) {
    gl.useProgram(program.made)
    gl.bindFramebuffer(gl.FRAMEBUFFER, target && target.frame)
    if (target) gl.viewport(0, 0, canvas.width >> 2, canvas.height >> 2)
    else gl.viewport(0, 0, canvas.width, canvas.height)
    gl.activeTexture(gl.TEXTURE0)
    gl.bindTexture(gl.TEXTURE_2D, texture)
  }
  const drawTriangle = () => gl.drawArrays(gl.TRIANGLES, 0, 3)

  // Without this, the browser would not restore the context.
  canvas.addEventListener('webglcontextlost', (event) => event.preventDefault())
  canvas.addEventListener('webglcontextrestored', () => (made = createResources(gl)))

  return {
    /** Fills the canvas with the source, which is cropped to fit. Without a source, draws the last one again. */
    draw(source: TextureSource | null, look: Readonly<Look>) {
      if (gl.isContextLost()) return
      fitToCanvas()
      if (source) [width, height] = sizeOf(source)
      // A video has no size until its metadata is loaded, and the divisions below need one.
      if (!width || !height) return
      // The larger scale fills the canvas, and the crop is in parts of the source. A 1920 × 1080
      // film on a 1080 × 1920 canvas gives scale 1.78, w = 0.316 and h = 1, so the crop starts at
      // 0.342 from the left.
      const scale = Math.max(canvas.width / width, canvas.height / height)
      const w = canvas.width / scale / width
      const h = canvas.height / scale / height
      const crop = [(1 - w) / 2, (1 - h) / 2, w, h]
      const { smaller, blur, finish, one, two } = made
      gl.activeTexture(gl.TEXTURE0)
      gl.bindTexture(gl.TEXTURE_2D, made.source)
      if (source) gl.texImage2D(gl.TEXTURE_2D, 0, gl.RGBA, gl.RGBA, gl.UNSIGNED_BYTE, copyVideo(source))
      // `shape` is not counted, because the last pass bends the picture without the blurred copy.
      // The shader tests the same sum, so it does not read an outdated copy.
      if (look.smooth + look.white + look.ruddy > 0) {
        beginProgram(smaller, one, made.source)
        gl.uniform4fv(smaller.at('crop'), crop)
        // One canvas pixel, measured in the source. A small pixel covers 4 × 4 of them, and the
        // four diagonal samples hit the centres of its quarters.
        gl.uniform2f(smaller.at('step'), w / canvas.width, h / canvas.height)
        drawTriangle()
        beginProgram(blur, two, one.texture)
        // One pixel of the small texture. With five steps to each side, the blur reaches 20 canvas
        // pixels.
        gl.uniform2f(blur.at('step'), 4 / canvas.width, 0)
        drawTriangle()
        // The second axis goes back into `one`, which the last pass reads as `soft`.
        beginProgram(blur, one, two.texture)
        gl.uniform2f(blur.at('step'), 0, 4 / canvas.height)
        drawTriangle()
      }
      beginProgram(finish, null, made.source)
      gl.uniform4fv(finish.at('crop'), crop)
      gl.uniform1i(finish.at('soft'), 1)
      gl.uniform1i(finish.at('colours'), 2)
      // Binding affects the active unit, so each unit is chosen first. They must match the numbers
      // 1 and 2 above.
      gl.activeTexture(gl.TEXTURE1)
      gl.bindTexture(gl.TEXTURE_2D, one.texture)
      gl.activeTexture(gl.TEXTURE2)
      gl.bindTexture(gl.TEXTURE_3D, look.filter ? made.tableOf(look.filter) : null)
      // Strength 0 makes the shader skip the lookup when no table is bound.
      gl.uniform1f(finish.at('strength'), look.filter ? look.strength : 0)
      // `smooth` is a keyword in GLSL, so this uniform cannot share the name of its field as the
      // ones below do.
      gl.uniform1f(finish.at('smoothing'), look.smooth)
      for (const name of ['shape', 'white', 'ruddy'] as const) gl.uniform1f(finish.at(name), look[name])
      drawTriangle()
    },
    /** Frees the context: browsers allow only a few at a time. */
    close() {
      // Later calls of `draw` return at once, since the context then counts as lost.
      gl.getExtension('WEBGL_lose_context')?.loseContext()
    },
  }
}

/**
 * Returns JPEG data URLs in the order of the looks, which callers match by index. One context
 * serves all looks.
 */
export function thumbnails(source: TextureSource, looks: readonly Readonly<Look>[], side: number) {
  const canvas = Object.assign(document.createElement('canvas'), { width: side, height: side })
  const effects = createEffects(canvas)
  const pictures = looks.map((look) => {
    effects?.draw(source, look)
    // Must follow the drawing at once: the browser may clear a WebGL canvas after showing it.
    return canvas.toDataURL('image/jpeg', 0.85)
  })
  effects?.close()
  return pictures
}
