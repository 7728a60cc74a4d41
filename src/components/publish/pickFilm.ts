import { chooseFilm } from '@/kit/film/chooseFilm'

const MIN_SECONDS = 3
const MAX_SECONDS = 300
const LENGTH_PROBLEM = '抱歉，暂支持3秒 ～ 5分钟的视频'

/**
 * Lets the user pick a film, or record one with the phone's own camera. Calls `refuse` with the reason if its length is
 * not allowed.
 */
export const pickFilm = (from: 'album' | 'camera', refuse: (text: string) => void) =>
  chooseFilm(from === 'camera', (seconds) => {
    const isAllowed = seconds >= MIN_SECONDS && seconds <= MAX_SECONDS
    if (!isAllowed) refuse(LENGTH_PROBLEM)
    return isAllowed
  })
