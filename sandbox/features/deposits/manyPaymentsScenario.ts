import { HOUR } from '@/lib/dates';
import { Decimal } from '@/lib/decimal';
import { ZERO } from '../../ledger/sumOf';
import { accountFromOptions } from '../../scenarios/accountFromOptions';
import type { Scenario } from '../../scenarios/Scenario';
import { pastFundDetailsOf } from '../assets/historyWriter';

const COUNTERPARTY = { nickname: 'Second', counterpartyUid: 10000002 };
const NETWORK = { displayChainName: 'TRC20', addressTo: 'TQ5pUuNxPz9LhBq3m7sYkVfWc2RdE8aJ4X' };

/** The amounts of each round add up to zero, so that the balance stays the same. */
const KINDS = [
  { recordType: 'DEPOSIT', kind: 'deposit', sign: 1, state: 1, fields: NETWORK },
  { recordType: 'WITHDRAW', kind: 'withdrawal', sign: -1, state: 5, fields: NETWORK },
  { recordType: 'INNER_IN', kind: 'payment in', sign: 1, state: 1, fields: COUNTERPARTY },
  { recordType: 'INNER_OUT', kind: 'payment out', sign: -1, state: 1, fields: COUNTERPARTY },
] as const;

/** Enough for more than two pages of 20 records of each kind. */
const ROUNDS = 45;

export const manyPaymentsScenario: Scenario = {
  name: 'many payments',
  about:
    'Adds three pages of deposits, withdrawals and payments to an account: { "email": "demo@tembix.test" }.',
  begin(exchange, options) {
    const account = accountFromOptions(exchange, options);
    const details = pastFundDetailsOf(exchange, account);
    for (let round = 1; round <= ROUNDS; round++) {
      const time = exchange.now() - (ROUNDS - round + 1) * HOUR;
      for (const { recordType, kind, sign, state, fields } of KINDS) {
        const reference = `payment ${details.length}`;
        const amount = new Decimal(sign * round);
        const shared = { coin: 'USDT', amount, time, reference };
        exchange.ledger.move({
          ...shared,
          account,
          wallet: 'spot',
          kind,
          isExcludedFromProfit: true,
        });
        const id = 800_000 + details.length;
        details.push({ ...shared, id, recordType, state, fee: ZERO, fields });
      }
    }
  },
};
