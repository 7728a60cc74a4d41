/** An amount of yuan as it travels: a number or its text. */
export type Yuan = number | string
