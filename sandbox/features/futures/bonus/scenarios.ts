import { DAY } from '@/lib/dates';
import { Decimal } from '@/lib/decimal';
import { optionalText } from '../../../http/readBody';
import { ZERO } from '../../../ledger/sumOf';
import { accountFromOptions } from '../../../scenarios/accountFromOptions';
import type { Scenario } from '../../../scenarios/Scenario';
import { beginBonus } from './activeBonus';
import { type Bonus, type BonusKind, bonusesOf } from './Bonus';

type Options = Record<string, unknown>;

const amountIn = (options: Options, name: string, defaultAmount: string) =>
  new Decimal(optionalText(options, name) ?? defaultAmount);

const OPTIONS =
  '{ "amount": "50", "percent": "50", "days": "7", "contracts": "BTCUSDT,ETHUSDT", "leverage": "50", "frozen": "0", "email": "demo@tembix.test" }';

const bonusScenario = (name: string, kind: BonusKind, percent: string): Scenario => ({
  name,
  about: `Adds a bonus of the type "${name}" to an account: ${OPTIONS}.`,
  begin(exchange, options) {
    const account = accountFromOptions(exchange, options);
    const now = exchange.now();
    beginBonus(exchange, account, {
      kind,
      couponId: String(880_000 + (now % 100_000)),
      coin: 'USDT',
      total: amountIn(options, 'amount', '50'),
      share: amountIn(options, 'percent', percent).div(100),
      contracts: (optionalText(options, 'contracts') ?? 'ALL').split(','),
      maxLeverage: Number(optionalText(options, 'leverage') ?? 50),
      startedAt: now,
      expiresAt: now + Number(optionalText(options, 'days') ?? 7) * DAY,
      used: ZERO,
      alwaysFrozen: amountIn(options, 'frozen', '0'),
    } satisfies Bonus);
  },
});

export const bonusScenarios: readonly Scenario[] = [
  bonusScenario('trial funds', 'COUPON_TRIAL_FUNDS', '50'),
  bonusScenario('super trial funds', 'COUPON_SUPER_TRIAL_FUNDS', '50'),
  bonusScenario('trading bonus', 'COUPON_TRADING_BONUS', '100'),
  {
    name: 'fee coupon',
    about:
      'Adds a coupon that pays part of the trading fees: { "amount": "20", "percent": "50", "email": "demo@tembix.test" }.',
    begin(exchange, options) {
      const account = accountFromOptions(exchange, options);
      const now = exchange.now();
      bonusesOf(exchange, account).coupon = {
        couponId: String(770_000 + (now % 100_000)),
        total: amountIn(options, 'amount', '20'),
        share: amountIn(options, 'percent', '50').div(100),
        expiresAt: now + 7 * DAY,
        used: ZERO,
      };
    },
  },
];
