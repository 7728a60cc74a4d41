import { isDeepStrictEqual } from 'node:util'
import { refuse } from './call'

/**
 * For data that a user can enter only once: refuses other data than the saved ones, so that the user does not believe
 * that they have been saved. Accepts the same data, for example because the first reply was lost.
 */
export function refuseChange(saved: object, entered: object, refusal = '收货信息已提交，无法修改') {
  if (!isDeepStrictEqual({ ...saved, ...entered }, saved)) refuse(refusal)
}
