/**
 * Where a goods is looked at that a person sells: "player" his live room, "shopwindow", "video", "found" a story;
 * "pusher" and "sample" are his own goods and samples. `target_id` names the room, the content or the person.
 */
export function contextFor(target_type: string, target_id: number | string, user: { id: number } | null) {
  const isOwn = String(user?.id) === String(target_id)
  if (isOwn) return target_type === 'shopwindow' ? 'pusher' : target_type
  // Others buy them as they would in a live room.
  return ['pusher', 'sample'].includes(target_type) ? 'player' : target_type
}
