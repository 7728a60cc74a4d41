import { store, type Goods, type Team } from '../store'

/** Status of a team: 1 open, 2 complete, -1 expired. */
export const teamStatus = ({ fullAt, until }: Team, now: number) => (fullAt ? 2 : now < until ? 1 : -1)

/** Finds a team of users or of simulated users. */
export function findTeam(id: number): Team | undefined {
  const simulated = [...store.goods.values()].flatMap(({ groupBuy }) => groupBuy?.teams ?? [])
  return store.teams.get(id) ?? simulated.find((team) => team.id === id)
}

export function openTeams({ id, groupBuy }: Goods, now: number): Team[] {
  const simulated = (groupBuy?.teams ?? []).filter((team) => !store.teams.has(team.id))
  const own = [...store.teams.values()].filter(({ goodsId }) => goodsId === id)
  return [...own, ...simulated].filter((team) => teamStatus(team, now) === 1)
}
