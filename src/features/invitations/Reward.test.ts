import { expect, test } from 'vitest';
import { readRewards } from './Reward';

const reward = {
  rewardAmount: 10,
  conversionAmount: 10,
  rewardCoin: 'USDT',
  sendTime: 1_798_000_000_000,
  userAccountNum: 'fri*****@tembix.test',
};

test('two friends who look alike bring two rewards, the same ones on each look', () => {
  const records = [reward, reward, { ...reward, rewardAmount: null }];
  const ids = readRewards(records).map(({ id }) => id);
  expect(new Set(ids).size).toBe(2);
  expect(readRewards(records).map(({ id }) => id)).toEqual(ids);
});
