/** Where a help request carries one digit more than the login token; the server takes it out at the same place. */
export const PROOF_PLACE = 5

export function helpToken(token: string) {
  const digit = Math.floor(Math.random() * 10)
  return token.slice(0, PROOF_PLACE) + digit + token.slice(PROOF_PLACE)
}

const CODE_PLACES = [2, 9, 17, 28]

/** Four characters by which the server sees that a help request was made by the app, for this login and moment. */
export function helpCode(token: string, time: number, digest: (text: string) => string) {
  const hash = digest([...`${token}${time}`].reverse().join(''))
  return CODE_PLACES.map((place) => hash[place]).join('')
}
