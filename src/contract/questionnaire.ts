import { get, post } from './method'

/** When a product is asked about, and whether the user has bought it. */
export interface QuestionWindow {
  /** Unix seconds. */
  activity_start_at: number
  activity_end_at: number
  /** 1: bought. */
  has_buy: number
  goods_id: number
}

/** The numbers of the chosen options, from 1, and what the user writes. */
export interface Answers {
  sex: number
  age: number
  appearance: number
  taste: number
  buy_back: number
  advice: string
}

/** What buyers think of the tea sticks. */
export const questionnaire = {
  'questionnaire.minglan_has_buy': get<object, QuestionWindow>(),
  /** `is_jump`: thanks alone; else a voucher has come into the wallet. */
  'questionnaire.minglan_add': post<Answers, null, { is_jump?: boolean }>(),
}
