import { numberNames } from './numberNames'

const fieldNames = new Set(numberNames.split('\n'))

/**
 * Turns whole numbers of up to 15 digits that were sent as text into numbers, for the fields in `numberNames`. Some
 * servers send ids, codes, counts and times as text, which could not be compared or added.
 */
export const readNumbers = (json: string) =>
  json.replace(/"(\w+)"\s*:\s*"(0|-?[1-9]\d{0,14})"/g, (all, name: string, digits: string) =>
    fieldNames.has(name) ? `"${name}":${digits}` : all,
  )
