/** Phone number of the platform's customer service. */
export const HOTLINE = '400-820-1010'
