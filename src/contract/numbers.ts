import { numberNames } from './numberNames'

const names = new Set(numberNames.split('\n'))

/**
 * The text of a message, with numbers where some answer has them: ids, codes, counts and times may travel as the same
 * digits in text, and would not compare nor add up as such.
 */
export const readNumbers = (json: string) =>
  json.replace(/"(\w+)"\s*:\s*"(0|-?[1-9]\d{0,14})"/g, (all, name: string, digits: string) =>
    names.has(name) ? `"${name}":${digits}` : all,
  )
