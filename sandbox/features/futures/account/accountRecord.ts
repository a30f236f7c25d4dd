import { accountNormal, availableForOpen } from '@/lib/futures';
import { sumOf } from '../../../ledger/sumOf';
import { activeBonusOf, freeBonusOf } from '../bonus/bonusMoney';
import { MARGIN_COINS } from '../contracts';
import type { FuturesAccount } from '../FuturesAccount';
import { ratioText, textOrZero } from '../orders/orderRecord';
import { positionRecord } from '../positions/positionRecord';
import { crossMarginRatioOf } from '../positions/risk';
import { coinAccountOf, isQuotedIn, unrealisedProfitOf } from './money';

const FULL_NAMES = { USDT: 'Tether', USDC: 'USD Coin' } as const;

/** Returns the record of the futures account in one margin coin. */
function accountRecord(futuresAccount: FuturesAccount, coin: (typeof MARGIN_COINS)[number]) {
  const account = coinAccountOf(futuresAccount, coin);
  const { walletBalance, isolatedMargin, crossMargin, frozen } = account;
  const positions = futuresAccount.positions.filter(isQuotedIn(coin));
  const profit = sumOf(positions, (position) => unrealisedProfitOf(futuresAccount, position));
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
      sumOf(positions, (position) =>
        position.closeProfit.plus(position.tradeFee).plus(position.capitalFee),
      ),
    ),
    canUseAmount: available,
    availableAmount: available,
    availableForOpen: available,
    isolateMargin: textOrZero(isolatedMargin),
    totalMargin: textOrZero(margin),
    lockAmount: textOrZero(frozen),
    occupiedAmount: textOrZero(margin.plus(frozen)),
    totalMarginRate: ratioText(crossMarginRatioOf(futuresAccount, coin)),
    availableBonus: textOrZero(
      activeBonusOf(futuresAccount)?.coin === coin ? freeBonusOf(futuresAccount) : null,
    ),
    superTrialUnbookedAmount: '0',
  };
}

export const futuresAccountRecords = (futuresAccount: FuturesAccount) => ({
  accountList: MARGIN_COINS.map((coin) => accountRecord(futuresAccount, coin)),
  allPositionList: futuresAccount.positions.map((position) =>
    positionRecord(futuresAccount, position),
  ),
});
