import { get, post } from './method'

/** Period of the questionnaire, and whether the user has bought the item. */
export interface QuestionWindow {
  /** Unix seconds. */
  activity_start_at: number
  activity_end_at: number
  /** 1: bought. */
  has_buy: number
  goods_id: number
}

/** Numbers of the chosen options, from 1, and a text. */
export interface Answers {
  sex: number
  age: number
  appearance: number
  taste: number
  buy_back: number
  advice: string
}

/** Questionnaire for buyers of the tea sticks. */
export const questionnaire = {
  'questionnaire.minglan_has_buy': get<object, QuestionWindow>(),
  /** `is_jump`: the app only thanks the user. Otherwise it tells them that they have got a voucher. */
  'questionnaire.minglan_add': post<Answers, null, { is_jump?: boolean }>(),
}
