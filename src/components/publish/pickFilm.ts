import { chooseFilm } from '@/kit/film/choose'

const SHORTEST = 3
const LONGEST = 300
const FITTING = '抱歉，暂支持3秒 ～ 5分钟的视频'

/** The film that the user picks or takes with the phone's own camera. `refuse` is told where its length does not fit. */
export async function pickFilm(isMadeNow: boolean, refuse: (text: string) => void) {
  const film = await chooseFilm(isMadeNow)
  if (!film) return
  if (film.seconds >= SHORTEST && film.seconds <= LONGEST) return film.path
  refuse(FITTING)
}
