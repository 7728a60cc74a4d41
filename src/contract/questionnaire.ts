import { get, post } from './method'

/** The tea-brand questionnaire: eligibility and submission. */
export const questionnaire = {
  'questionnaire.minglan_has_buy': get(),
  'questionnaire.minglan_add': post(),
}
