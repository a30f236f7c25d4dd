/*
 * Serves the bonus of the signed-in account and offers a scenario that grants one. Both go through
 * `activeBonusOf`, so what the scenario stores is what the route answers with.
 */
import { optionalText } from '../../http/readBody';
import { forSignedIn } from '../../http/route';
import type { SandboxFeature } from '../Feature';
import { type ActiveBonus, activeBonusOf } from './activeBonus';

/** `{ "name": "trial funds", "email": "demo@tembix.test", "amount": "50", "frozen": "0" }` */
function giveTrialFunds(
  exchange: Parameters<typeof activeBonusOf>[0],
  options: Record<string, unknown>,
) {
  const account = exchange.accounts.findByEmail(
    optionalText(options, 'email') ?? 'demo@tembix.test',
  );
  // An unknown address ends the scenario quietly, with nothing granted.
  if (!account) return;
  const bonus: ActiveBonus = {
    couponType: optionalText(options, 'type') ?? 'COUPON_TRIAL_FUNDS',
    amountTotal: optionalText(options, 'amount') ?? '50',
    frozenAmount: optionalText(options, 'frozen') ?? '0',
  };
  // An account has one bonus at a time; a new one replaces the last.
  activeBonusOf(exchange, account).bonus = bonus;
}

/** Money that the exchange gives to trade with. */
export const bonuses: SandboxFeature = {
  routes: [
    forSignedIn('GET', '/futures/api/api/bonus/get_active_bonus', ({ exchange, account }) => {
      const { bonus } = activeBonusOf(exchange, account);
      // Gives null when there is no bonus. The frozen part isn't subtracted from
      // `availableAmount`.
      return bonus && { ...bonus, amountUsed: '0', availableAmount: bonus.amountTotal };
    }),
  ],
  scenarios: [{ name: 'trial funds', begin: giveTrialFunds }],
};
