import type { Account } from '../../accounts';
import type { Exchange } from '../../Exchange';
import { refusals } from '../../http/refusals';
import { accountState } from '../state';

export interface ActiveBonus {
  readonly couponType: string;
  readonly amountTotal: string;
  /** Bound in positions. */
  readonly frozenAmount: string;
}

export const activeBonusOf = accountState('active bonus', () => ({
  bonus: null as ActiveBonus | null,
}));

const STAYS = 'COUPON_TRADING_BONUS';

/** Trial funds end when something leaves the futures account, and in use they hold it there. */
export function checkTrialFunds(exchange: Exchange, account: Account) {
  const state = activeBonusOf(exchange, account);
  if (!state.bonus || state.bonus.couponType === STAYS) return { end() {} };
  if (Number(state.bonus.frozenAmount) > 0) throw refusals.trialFundsInUse();
  return {
    end() {
      state.bonus = null;
    },
  };
}
