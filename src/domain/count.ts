/** A count of views, likes or fans: from ten thousand on in ten thousands, such as 1.23w. */
export function digitsNum(count: number) {
  return count > 9999 ? `${Math.round(count / 100) / 100}w` : String(count)
}
