import { isDeepStrictEqual } from 'node:util'
import { refuse } from './call'

/**
 * For data that a user can enter only once: returns whether the same data are already saved, for example because the
 * first reply was lost. Refuses other data, so that the user does not believe that they have been saved.
 */
export function isRepeated(
  saved: object | null | undefined,
  entered: object,
  refusal = '收货信息已提交，无法修改',
) {
  if (!saved) return false
  return isDeepStrictEqual({ ...saved, ...entered }, saved) || refuse(refusal)
}
