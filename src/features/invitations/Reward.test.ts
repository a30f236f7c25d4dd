import { expect, test } from 'vitest';
import { readRewards } from './Reward';

const reward = {
  rewardAmount: 10,
  conversionAmount: 10,
  rewardCoin: 'USDT',
  sendTime: 1_798_000_000_000,
  userAccountNum: 'fri*****@tembix.test',
};

const placesOf = (records: readonly unknown[], first: number) =>
  readRewards(records, first).map(({ place }) => place);

test('rewards that look alike keep their places, whatever comes on top', () => {
  const broken = { ...reward, rewardAmount: null };
  expect(placesOf([reward, broken, reward], 3)).toEqual([3, 1]);
  expect(placesOf([reward, reward, broken, reward], 4)).toEqual([4, 3, 1]);
});
