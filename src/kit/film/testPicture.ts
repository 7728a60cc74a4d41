import type { Scene } from './stage'

const SAMPLE_PICTURE = '/static/film/portrait.svg'

export async function samplePicture() {
  const image = Object.assign(new Image(), { src: SAMPLE_PICTURE })
  await image.decode()
  return image
}

/** Replaces the camera. The picture moves, so that a recording can be seen to run, and says that it is simulated. */
export async function testPicture(): Promise<Scene> {
  const scene = await createImageBitmap(await samplePicture())
  const canvas = Object.assign(document.createElement('canvas'), { width: 720, height: 1280 })
  const sheet = canvas.getContext('2d', { alpha: false })!
  const height = (720 / scene.width) * scene.height
  return {
    isSimulated: true,
    source: canvas,
    draw(now) {
      const seconds = now / 1000
      const zoom = 1.08 + 0.04 * Math.sin(seconds * 0.7)
      const left = -360 * (zoom - 1) + 14 * Math.sin(seconds)
      sheet.drawImage(scene, left, -260 * zoom + 120, 720 * zoom, height * zoom)
      sheet.fillStyle = 'rgb(20 17 15 / .45)'
      sheet.fillRect(210, 150, 300, 64)
      sheet.fillStyle = '#fff'
      sheet.font = '32px sans-serif'
      sheet.textAlign = 'center'
      sheet.fillText('模拟摄像头', 360, 193)
      sheet.fillRect(210, 210, 300 * (seconds % 1), 4)
    },
    close: () => scene.close(),
  }
}
