export {
  containsLowerCaseLetter,
  containsNumber,
  containsSpecialCharacters,
  containsUpperCase,
  numberToChinese,
} from '@/domain/text'
export { dateStrToTimestamp, timestampToDatetime } from '@/domain/time'
