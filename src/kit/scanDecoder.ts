import type { CodeKind } from './scan'

type Decode = (canvas: HTMLCanvasElement) => Promise<string | undefined>

/** The browser's own decoder. Many browsers have none, and some have one that supports no format. */
interface NativeDetector {
  new (options: { formats: string[] }): {
    detect(source: HTMLCanvasElement): Promise<{ rawValue: string }[]>
  }
  getSupportedFormats(): Promise<string[]>
}

const barFormats = ['codabar', 'code_39', 'code_93', 'code_128', 'ean_8', 'ean_13', 'itf', 'upc_a', 'upc_e']

async function nativeDecoder(kinds: CodeKind[]): Promise<Decode | null> {
  const { BarcodeDetector } = window as { BarcodeDetector?: NativeDetector }
  const known = (await BarcodeDetector?.getSupportedFormats()) ?? []
  const wanted = kinds.flatMap((kind) => (kind === 'qrCode' ? ['qr_code'] : barFormats))
  const formats = wanted.filter((format) => known.includes(format))
  if (!BarcodeDetector || !formats.length) return null
  const detector = new BarcodeDetector({ formats })
  return async (canvas) => (await detector.detect(canvas))[0]?.rawValue
}

async function wasmDecoder(kinds: CodeKind[]): Promise<Decode> {
  const [{ prepareZXingModule, readBarcodes }, wasm] = await Promise.all([
    import('zxing-wasm/reader'),
    import('zxing-wasm/reader/zxing_reader.wasm?url'),
  ])
  await prepareZXingModule({ overrides: { locateFile: () => wasm.default }, fireImmediately: true })
  const formats = kinds.map((kind) => (kind === 'qrCode' ? 'QRCode' : 'AllLinear'))
  return async (canvas) => {
    const pixels = canvas.getContext('2d')!.getImageData(0, 0, canvas.width, canvas.height)
    return (await readBarcodes(pixels, { formats, maxNumberOfSymbols: 1 }))[0]?.text
  }
}

/** Resolves to a function that finds a code in a picture, or in the current frame of a video. */
export async function createDecoder(kinds: CodeKind[]) {
  const decode = (await nativeDecoder(kinds)) ?? (await wasmDecoder(kinds))
  const canvas = document.createElement('canvas')
  canvas.getContext('2d', { willReadFrequently: true })
  return async (source: CanvasImageSource, width: number, height: number, longestSide: number) => {
    const scale = Math.min(1, longestSide / Math.max(width, height))
    canvas.width = Math.round(width * scale)
    canvas.height = Math.round(height * scale)
    const pen = canvas.getContext('2d')!
    // Some codes have a transparent background: they would be black on black.
    pen.fillStyle = '#fff'
    pen.fillRect(0, 0, canvas.width, canvas.height)
    pen.drawImage(source, 0, 0, canvas.width, canvas.height)
    return decode(canvas)
  }
}

export type Decoder = Awaited<ReturnType<typeof createDecoder>>
