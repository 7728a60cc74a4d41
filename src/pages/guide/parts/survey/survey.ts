import type { InterestGroup, InterestTag } from '@/contract/guide'

/** Selects or deselects an interest. If only one is allowed, a second tap does not deselect it. */
export function toggleInterest(chosen: InterestTag[], tag: InterestTag, group: InterestGroup) {
  if (group.second_tags_select_type === 1) return [tag]
  return chosen.includes(tag) ? chosen.filter((one) => one !== tag) : [...chosen, tag]
}

/** IDs of the group and of its chosen interests, in the order in which they were offered. */
export function surveyTags(group: InterestGroup, chosen: InterestTag[]) {
  const interests = (group.second_tags ?? []).filter((tag) => chosen.includes(tag))
  return [group, ...interests].map((tag) => tag.id).join(',')
}
