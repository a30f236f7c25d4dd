import { queryOptions } from '@tanstack/react-query';
import { decimalText, lenientList, optional, orElse, record, textForm } from '@/lib/read';
import { dataOrThrow, post } from '@/net/http';
import { levelNumber } from './vipNumber';

const readLevels = record({
  list: lenientList(
    record({
      levelId: textForm,
      levelName: orElse(textForm, ''),
      /** What may leave in 24 hours, in USDT. */
      withdrawAmount: orElse(optional(decimalText), null),
    }),
  ),
});

const readNext = record({ levelId: orElse(textForm, '') });

/** The level above the user's; null at the top. */
export const nextLevelQuery = queryOptions({
  queryKey: ['nextLevel'],
  queryFn: async ({ signal }) => {
    const path = '/spot/api/membership';
    const [next, levels] = await Promise.all([
      post(`${path}/next_level_user_satisfy`, { body: {}, read: readNext, signal }),
      post(`${path}/get_level_fee_config_list`, { body: { type: '1' }, read: readLevels, signal }),
    ]);
    const wanted = levelNumber(dataOrThrow(next).levelId);
    const { list } = dataOrThrow(levels);
    return list.find(({ levelId }) => wanted > 0 && levelNumber(levelId) === wanted) ?? null;
  },
});
