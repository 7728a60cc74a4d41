import type { DrawnFilm } from '@/contract/video'

type Effect = DrawnFilm['shots'][number]['air']
type Draw = (pen: CanvasRenderingContext2D, seconds: number, width: number, height: number) => void

/** Pseudo-random number from 0 to 1 for the nth particle, the same each time. */
const pseudoRandom = (n: number, salt: number) => {
  const value = Math.sin(n * 127.1 + salt * 311.7) * 43758.5453
  return value - Math.floor(value)
}
const fraction = (value: number) => value - Math.floor(value)
const repeat = (count: number, draw: (n: number) => void) => {
  for (let n = 0; n < count; n++) draw(n)
}

function drawCloud(pen: CanvasRenderingContext2D, x: number, y: number, radius: number, light: number) {
  const ground = pen.createRadialGradient(x, y, 0, x, y, radius)
  ground.addColorStop(0, `rgb(255 255 255 / ${light})`)
  ground.addColorStop(1, 'rgb(255 255 255 / 0)')
  pen.fillStyle = ground
  pen.fillRect(x - radius, y - radius, radius * 2, radius * 2)
}

function drawDot(pen: CanvasRenderingContext2D, x: number, y: number, radius: number) {
  pen.beginPath()
  pen.arc(x, y, radius, 0, 7)
  pen.fill()
}

/** No frame depends on an earlier one, so that the film can continue from any position. */
export const effects: Record<Effect, Draw> = {
  none() {},
  rain(pen, time, width, height) {
    pen.strokeStyle = 'rgb(235 244 250 / .34)'
    pen.lineWidth = 1.1
    pen.beginPath()
    repeat(90, (n) => {
      const speed = 1.1 + pseudoRandom(n, 1) * 0.7
      const y = fraction(pseudoRandom(n, 2) + time * speed) * (height + 60) - 40
      const x = fraction(pseudoRandom(n, 3) + time * 0.02) * (width + 40) - y * 0.06
      pen.moveTo(x, y)
      pen.lineTo(x - 2, y + 16 + speed * 10)
    })
    pen.stroke()
  },
  snow(pen, time, width, height) {
    repeat(80, (n) => {
      const near = pseudoRandom(n, 1)
      const y = fraction(pseudoRandom(n, 2) + time * (0.05 + near * 0.07)) * (height + 20) - 10
      const x = pseudoRandom(n, 3) * width + Math.sin(time * 0.8 + n) * (8 + near * 16)
      pen.fillStyle = `rgb(255 255 255 / ${0.35 + near * 0.5})`
      drawDot(pen, x, y, 1 + near * 2.4)
    })
  },
  sparks(pen, time, width, height) {
    repeat(46, (n) => {
      const life = fraction(pseudoRandom(n, 1) + time * (0.12 + pseudoRandom(n, 2) * 0.2))
      const x = (0.15 + pseudoRandom(n, 3) * 0.7) * width + Math.sin(time * 1.7 + n * 2) * 22 * life
      pen.fillStyle = `rgb(255 ${190 - life * 90} 96 / ${(1 - life) * (0.6 + 0.4 * Math.sin(time * 9 + n))})`
      drawDot(pen, x, height * (0.72 - life * 0.62), 1 + pseudoRandom(n, 4) * 1.5)
    })
  },
  petals(pen, time, width, height) {
    repeat(16, (n) => {
      const fall = fraction(pseudoRandom(n, 1) + time * (0.05 + pseudoRandom(n, 2) * 0.05))
      pen.save()
      pen.translate(
        fraction(pseudoRandom(n, 3) + time * 0.02) * (width + 40) - 20 + Math.sin(time + n) * 24,
        fall * (height + 40) - 20,
      )
      pen.rotate(time * (0.5 + pseudoRandom(n, 4)) + n)
      pen.fillStyle = n % 3 ? 'rgb(246 190 190 / .82)' : 'rgb(255 232 226 / .85)'
      pen.beginPath()
      pen.ellipse(0, 0, 6.5, 3 + 2 * Math.abs(Math.sin(time * 1.4 + n)), 0, 0, 7)
      pen.fill()
      pen.restore()
    })
  },
  steam(pen, time, width, height) {
    repeat(9, (n) => {
      const life = fraction(n / 9 + time * 0.13)
      const x = width * (0.5 + 0.09 * Math.sin(n * 5 + time * 0.7) + 0.05 * life)
      drawCloud(pen, x, height * (0.52 - life * 0.34), 34 + life * 80, 0.15 * Math.sin(life * Math.PI))
    })
  },
  mist(pen, time, width, height) {
    repeat(6, (n) => {
      const x = fraction(n / 6 + time * 0.015) * (width + 400) - 200
      drawCloud(pen, x, height * (0.34 + 0.07 * (n % 4)), 190, 0.2)
    })
  },
  dust(pen, time, width, height) {
    repeat(40, (n) => {
      const x = fraction(pseudoRandom(n, 1) + time * 0.012) * width
      const y = fraction(pseudoRandom(n, 2) - time * 0.01) * height
      pen.fillStyle = `rgb(255 238 205 / ${0.32 + 0.3 * Math.sin(time * 1.3 + n * 3)})`
      drawDot(pen, x, y, 0.8 + pseudoRandom(n, 3) * 1.5)
    })
  },
}
