import { accountNormal, availableForOpen } from '@/lib/futures';
import { sumOf } from '../../../ledger/sumOf';
import { activeBonusOf, freeBonusOf } from '../bonus/bonusMoney';
import { MARGIN_COINS } from '../contracts';
import type { Desk } from '../Desk';
import { shareText, text } from '../orders/orderRecord';
import { positionRecord } from '../positions/positionRecord';
import { crossRatioOf } from '../positions/risk';
import { coinAccountOf, isIn, profitOf } from './money';

const FULL_NAMES = { USDT: 'Tether', USDC: 'USD Coin' } as const;

/** The account of one margin coin. */
function accountRecord(desk: Desk, coin: (typeof MARGIN_COINS)[number]) {
  const account = coinAccountOf(desk, coin);
  const { walletBalance, isolatedMargin, crossMargin, frozen } = account;
  const positions = desk.positions.filter(isIn(coin));
  const profit = sumOf(positions, (position) => profitOf(desk, position));
  const available = text(availableForOpen(account));
  const margin = isolatedMargin.plus(crossMargin);
  return {
    symbol: coin,
    originalCoin: coin,
    coinFullName: FULL_NAMES[coin],
    walletBalance: text(walletBalance),
    walletBalanceForDisplay: available,
    principal: available,
    accountNormal: text(accountNormal(account)),
    totalAmount: text(walletBalance.plus(profit)),
    unRealizedAmount: text(profit),
    realizedAmount: text(
      sumOf(positions, (one) => one.closeProfit.plus(one.tradeFee).plus(one.capitalFee)),
    ),
    canUseAmount: available,
    availableAmount: available,
    availableForOpen: available,
    isolateMargin: text(isolatedMargin),
    totalMargin: text(margin),
    lockAmount: text(frozen),
    occupiedAmount: text(margin.plus(frozen)),
    totalMarginRate: shareText(crossRatioOf(desk, coin)),
    availableBonus: text(activeBonusOf(desk)?.coin === coin ? freeBonusOf(desk) : null),
    superTrialUnbookedAmount: '0',
  };
}

export const futuresAccounts = (desk: Desk) => ({
  accountList: MARGIN_COINS.map((coin) => accountRecord(desk, coin)),
  allPositionList: desk.positions.map((position) => positionRecord(desk, position)),
});
