import { expect, test } from 'vitest'
import { groupBuy, makeGoods, NOON } from './fixture'
import { withTeamSize, openTeams } from './groupBuy'
import { chosenStep } from './teamPurchase'

test('changes the price and the number of new users with the team size', () => {
  const goods = makeGoods(groupBuy)
  const chosen = withTeamSize(goods, goods.group_buy!.ladder[1]!)
  expect(chosen).toMatchObject({ group_buy_price: 70, group_buy: { group_buy_new_user_num: 4 } })
  expect(chosenStep(chosen)?.number).toBe(5)
})

test('ends a team after its own time, or with the group buy', () => {
  const team = (id: number, start_time: string) => ({ id, start_time, avatar: '', number: 3, join_number: 1 })
  const goods = makeGoods({
    ...groupBuy,
    group_buy_expired: 7200,
    other_group_buy_list: [
      team(1, '2026-05-17 09:00:00'),
      team(2, '2026-05-17 11:00:00'),
      team(3, '2026-05-17 23:00:00'),
    ],
  })
  const hours = openTeams(goods, NOON).map(({ id, until }) => [id, Math.ceil((until - NOON) / 3600000)])
  expect(hours).toEqual([
    [2, 1],
    [3, 12],
  ])
})
