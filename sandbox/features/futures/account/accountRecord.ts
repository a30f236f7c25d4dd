import { accountNormal, availableForOpen } from '@/lib/futures';
import { sumOf } from '../../../ledger/sumOf';
import { activeBonusOf, freeBonusOf } from '../bonus/bonusMoney';
import { MARGIN_COINS } from '../contracts';
import type { Desk } from '../Desk';
import { shareText, textOrZero } from '../orders/orderRecord';
import { positionRecord } from '../positions/positionRecord';
import { crossRatioOf } from '../positions/risk';
import { coinAccountOf, isQuotedIn, unrealisedProfitOf } from './money';

const FULL_NAMES = { USDT: 'Tether', USDC: 'USD Coin' } as const;

/** Returns the record of the futures account in one margin coin. */
function accountRecord(desk: Desk, coin: (typeof MARGIN_COINS)[number]) {
  const account = coinAccountOf(desk, coin);
  const { walletBalance, isolatedMargin, crossMargin, frozen } = account;
  const positions = desk.positions.filter(isQuotedIn(coin));
  const profit = sumOf(positions, (position) => unrealisedProfitOf(desk, position));
  const available = textOrZero(availableForOpen(account));
  const margin = isolatedMargin.plus(crossMargin);
  return {
    symbol: coin,
    originalCoin: coin,
    coinFullName: FULL_NAMES[coin],
    walletBalance: textOrZero(walletBalance),
    walletBalanceForDisplay: available,
    principal: available,
    accountNormal: textOrZero(accountNormal(account)),
    totalAmount: textOrZero(walletBalance.plus(profit)),
    unRealizedAmount: textOrZero(profit),
    realizedAmount: textOrZero(
      sumOf(positions, (one) => one.closeProfit.plus(one.tradeFee).plus(one.capitalFee)),
    ),
    canUseAmount: available,
    availableAmount: available,
    availableForOpen: available,
    isolateMargin: textOrZero(isolatedMargin),
    totalMargin: textOrZero(margin),
    lockAmount: textOrZero(frozen),
    occupiedAmount: textOrZero(margin.plus(frozen)),
    totalMarginRate: shareText(crossRatioOf(desk, coin)),
    availableBonus: textOrZero(activeBonusOf(desk)?.coin === coin ? freeBonusOf(desk) : null),
    superTrialUnbookedAmount: '0',
  };
}

export const futuresAccountRecords = (desk: Desk) => ({
  accountList: MARGIN_COINS.map((coin) => accountRecord(desk, coin)),
  allPositionList: desk.positions.map((position) => positionRecord(desk, position)),
});
