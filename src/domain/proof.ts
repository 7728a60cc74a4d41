/** Position of an additional digit in the login token of help requests. The server removes it there. */
export const PROOF_POSITION = 5

export function helpToken(token: string) {
  const digit = Math.floor(Math.random() * 10)
  return token.slice(0, PROOF_POSITION) + digit + token.slice(PROOF_POSITION)
}

const CODE_PLACES = [2, 9, 17, 28]

/** Four characters that prove to the server that a help request comes from the app, for this login and time. */
export function helpCode(token: string, time: number, digest: (text: string) => string) {
  const hash = digest([...`${token}${time}`].reverse().join(''))
  return CODE_PLACES.map((place) => hash[place]).join('')
}
