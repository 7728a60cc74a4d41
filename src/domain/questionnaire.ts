import type { Answers, QuestionWindow } from '@/contract/questionnaire'
import { timestampToDatetime } from './time'

type Choice = Exclude<keyof Answers, 'advice'>

const SATISFIED = ['非常满意', '比较满意', '一般', '不满意', '极不满意']

/** The server receives the position of an option, counted from 1. */
export const choices: Record<Choice, { title: string; options: string[] }> = {
  sex: { title: '1.您的性别：', options: ['男', '女'] },
  age: { title: '2.您的年龄：', options: ['25岁以下', '26~35岁', '36~45岁', '45岁以上'] },
  appearance: { title: '1.茗岚茶棒外观是否满意？', options: SATISFIED },
  taste: { title: '2.茗岚茶棒口味是否满意？', options: SATISFIED },
  buy_back: {
    title: '3.10根茗岚茶棒多少钱您愿意回购？',
    options: ['20元以下', '20~40', '41~60', '61~80'],
  },
}

export const sections: { title: string; keys: Choice[] }[] = [
  { title: '一、基本情况', keys: ['sex', 'age'] },
  { title: '二、产品满意度', keys: ['appearance', 'taste', 'buy_back'] },
]

export const MAX_ADVICE_LENGTH = 200

export const isComplete = (answers: Answers) =>
  answers.advice.trim() !== '' &&
  Object.entries(choices).every(([key, { options }]) => {
    const chosen = answers[key as Choice]
    return Number.isInteger(chosen) && chosen >= 1 && chosen <= options.length
  })

const timeText = (seconds: number) => timestampToDatetime(seconds * 1000, 'y年m月dd日 hh:mm')

/** Why the questionnaire is closed, as a text; empty while it is open. */
export function closedText({ activity_start_at, activity_end_at }: QuestionWindow, now: number) {
  if (now < activity_start_at) return `活动将在${timeText(activity_start_at)}开始`
  return now < activity_end_at ? '' : `活动已于${timeText(activity_end_at)}结束`
}
