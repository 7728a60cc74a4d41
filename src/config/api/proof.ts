/** Where a help request carries one digit more than the login token; the server takes it out at the same place. */
export const PROOF_PLACE = 5

export function helpToken(token: string) {
  const digit = Math.floor(Math.random() * 10)
  return token.slice(0, PROOF_PLACE) + digit + token.slice(PROOF_PLACE)
}
