/** Distance from the title bar to the edge of the packet's pocket on the result page, in rpx. */
export const RESULT_POCKET_EDGE = 760
