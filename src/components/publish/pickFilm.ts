import { chooseFilm } from '@/kit/film/choose'

const SHORTEST = 3
const LONGEST = 300
const FITTING = '抱歉，暂支持3秒 ～ 5分钟的视频'

/**
 * Lets the user pick a film, or record one with the phone's own camera. Calls `refuse` with the reason if its length is
 * not allowed.
 */
export async function pickFilm(isMadeNow: boolean, refuse: (text: string) => void) {
  const film = await chooseFilm(isMadeNow)
  if (!film) return
  if (film.seconds >= SHORTEST && film.seconds <= LONGEST) return film.path
  refuse(FITTING)
}
