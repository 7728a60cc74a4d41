import type { InterestGroup, InterestTag } from '@/contract/guide'

/** Marks or unmarks one interest. Where only one may be chosen, a tap moves the choice and never takes it away. */
export function toggled(chosen: InterestTag[], tag: InterestTag, group: InterestGroup) {
  if (group.second_tags_select_type === 1) return [tag]
  return chosen.includes(tag) ? chosen.filter((one) => one !== tag) : [...chosen, tag]
}

/** The answer's tags: the group, then its chosen interests in the order in which they were offered. */
export function answerTags(group: InterestGroup, chosen: InterestTag[]) {
  const interests = (group.second_tags ?? []).filter((tag) => chosen.includes(tag))
  return [group, ...interests].map((tag) => tag.id).join(',')
}
