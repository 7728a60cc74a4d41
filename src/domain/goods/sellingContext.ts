/**
 * Returns the `target_type` for an item that an anchor or author sells, as this user sees it: "player" for a live room,
 * "shopwindow", "video" for a film, "found" for an image post, "pusher" for the user's own goods, or "sample".
 * `target_id`: id of the room, the content or the seller.
 */
export function contextFor(target_type: string, target_id: number | string, user: { id: number } | null) {
  const isOwn = String(user?.id) === String(target_id)
  if (isOwn) return target_type === 'shopwindow' ? 'pusher' : target_type
  // Other users buy these goods as in a live room.
  return ['pusher', 'sample'].includes(target_type) ? 'player' : target_type
}
