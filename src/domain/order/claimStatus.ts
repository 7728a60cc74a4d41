/** Status of an after-sales claim. `over`: withdrawn or expired. */
export const ClaimStatus = { open: 1, done: 2, refused: 3, over: 4 } as const

/**
 * Whether one of the claims of an order is open. Such an order cannot be deleted: if the shop refuses the claim, the user
 * needs the order to make another.
 */
export const hasOpenClaim = (claims: readonly { status: number }[] = []) =>
  claims.some(({ status }) => status === ClaimStatus.open)
