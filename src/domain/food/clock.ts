/** Minutes after midnight of "HH:MM"; -1 if that is missing or empty. */
export function minutesOf(time: string | undefined) {
  const [, hours, minutes] = /^\s*(\d{1,2}):(\d{2})/.exec(time ?? '') ?? []
  return hours ? Number(hours) * 60 + Number(minutes) : -1
}
