import { expect, test, vi } from 'vitest';
import { type InvitationRules, readRules } from '../queries';
import { describeRewardRules } from './describeRewardRules';

vi.mock('@/texts', () => ({
  l10nTranslate: (key: string, values: object = {}) =>
    [key.replace('mine_inviteReward', ''), ...Object.values(values)].join(' '),
}));

const RULES: InvitationRules = {
  needAuth: 1,
  sendType: 0,
  registeredUserRewardAmount: '5',
  invitationUserRewardAmount: '0',
  invitationLevelOneRewardAmount: null,
  invitationLevelTwoRewardAmount: '1',
  registeredUserRewardAmountStr: '5',
  invitationUserRewardAmountStr: '0',
  invitationLevelOneRewardAmountStr: '',
  invitationLevelTwoRewardAmountStr: '',
  rewardCoin: 'USDT',
  depositSymbol: 'USDT',
  depositAmount: '100.0',
  tradeSymbol: 'BTC/USDT',
  tradeType: 2,
  tradeAmount: '0.5',
  activityDays: 30,
};

test('lists only the conditions and rewards that the exchange has set', () => {
  expect(describeRewardRules(RULES).map(({ lines }) => lines)).toEqual([
    [
      'ConditionDesc1 30',
      'ConditionDesc11',
      'ConditionDesc12 100 USDT',
      'ConditionDesc13 BTC/USDT 0.5 BTC',
    ],
    ['ConditionDesc21 5 USDT', 'ConditionDesc24 1 USDT'],
    ['ConditionDesc3 ConditionDesc31'],
  ]);
  const [conditions, , payment] = describeRewardRules({
    ...RULES,
    needAuth: 0,
    tradeAmount: '0',
    sendType: 5,
  });
  expect(conditions?.lines).toHaveLength(2);
  expect(payment?.lines).toEqual(['ConditionDesc3 T+1']);
});

test('gives friends 90 days to fulfil the conditions if the exchange has configured no rules', () => {
  const [conditions, amounts, payment] = describeRewardRules(readRules(null));
  expect(conditions?.lines).toEqual(['ConditionDesc1 90']);
  expect(amounts?.lines ?? []).toEqual([]);
  expect(payment?.lines).toEqual(['ConditionDesc3 ConditionDesc31']);
});
