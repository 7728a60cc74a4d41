/** An amount in yuan: a number, or a text with digits. */
export type Yuan = number | string
