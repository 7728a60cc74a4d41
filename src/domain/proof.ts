/**
 * Position at which a random digit is inserted into the login token of a request to help with a boost. The server
 * removes the digit.
 */
export const PROOF_POSITION = 5

export function helpToken(token: string) {
  const digit = Math.floor(Math.random() * 10)
  return token.slice(0, PROOF_POSITION) + digit + token.slice(PROOF_POSITION)
}

const CODE_PLACES = [2, 9, 17, 28]

/** Four characters that prove to the server that such a request comes from the app, for this login and time. */
export function helpCode(token: string, time: number, digest: (text: string) => string) {
  const hash = digest([...`${token}${time}`].reverse().join(''))
  return CODE_PLACES.map((place) => hash[place]).join('')
}
