import { expect, test } from 'vitest';
import type { CopySettings } from '@/data/copying/copies';
import type { LeaderProfile } from '@/data/copying/leaders';
import { buildCopyTerms } from './buildCopyTerms';
import { toSelectedPairs } from './chooseCopySymbols';

const profile = { uid: '7', autoFollowNewPairs: true } as LeaderProfile;
const symbols = ['BTCUSDT', 'ETHUSDT', 'SOLUSDT'];
const settings: CopySettings = {
  followPairs: ['BTCUSDT'],
  autoFollowNewPairs: false,
  takeProfitRatio: '35',
  stopLossRatio: '0',
  subAccountBalance: '1234.50000199',
};

test('starts a copy with the typed amount and all contracts of the lead trader', () => {
  const terms = buildCopyTerms({ profile, symbols, settings: null, draft: { amount: '1234.5' } });
  expect(terms).toEqual({
    leaderUid: '7',
    followAmount: '1234.5',
    followPairs: symbols,
    cancelPairs: [],
    autoFollowNewPairs: true,
    takeProfitRatio: '',
    stopLossRatio: '',
  });
});

test('sends the current settings in an update, except for those that the user has changed', () => {
  const input = { profile, symbols, settings, draft: { amount: '' } };
  expect(buildCopyTerms(input)).toMatchObject({
    followAmount: '1234.500001',
    followPairs: ['BTCUSDT'],
    autoFollowNewPairs: false,
    takeProfitRatio: '35',
    stopLossRatio: '',
  });
  const followsLeader = false;
  const pairs = toSelectedPairs(symbols, ['SOLUSDT', 'BTCUSDT'], followsLeader);
  const draft = { amount: '', pairs, takeProfit: '', stopLoss: '10' };
  const reloaded = { ...settings, takeProfitRatio: '60', subAccountBalance: '2000' };
  expect(buildCopyTerms({ ...input, settings: reloaded, draft })).toMatchObject({
    followAmount: '2000',
    followPairs: ['SOLUSDT', 'BTCUSDT'],
    cancelPairs: ['ETHUSDT'],
    takeProfitRatio: '',
    stopLossRatio: '10',
  });
});

test.each([
  ['all contracts', symbols, false],
  ['the contracts that the lead trader chooses', ['BTCUSDT'], true],
])('sends "ALL" for %s', (_, selected, followsLeader) => {
  expect(toSelectedPairs(symbols, selected, followsLeader)).toEqual({
    followPairs: ['ALL'],
    cancelPairs: [],
    autoFollowNewPairs: followsLeader,
  });
});
