import { MINUTE } from '@/lib/dates';
import { Decimal } from '@/lib/decimal';
import type { Account } from '../../accounts';
import type { Exchange } from '../../Exchange';
import type { Move, WalletKind } from '../../ledger/Ledger';
import { priceInUsdt } from '../../ledger/prices';
import { ZERO } from '../../ledger/sumOf';
import type { FundDetails } from '../records/fundDetails';
import { defineAccountState } from '../state';

/** Details of the made-up deposits, withdrawals and payments that scenarios add. */
export const pastFundDetailsOf = defineAccountState('past funds', () => [] as FundDetails[]);

const PAYMENTS = {
  DEPOSIT: { kind: 'deposit', state: 1, addressTo: 'TQ5pUuNxPz9LhBq3m7sYkVfWc2RdE8aJ4X' },
  WITHDRAW: { kind: 'withdrawal', state: 5, addressTo: 'TVj7RNVHy6thbM7BWdSe9G6gXwKhjhdNZS' },
  INNER_IN: { kind: 'payment in', state: 1, nickname: 'Second', counterpartyUid: 10000002 },
  INNER_OUT: { kind: 'payment out', state: 1, nickname: 'Second', counterpartyUid: 10000002 },
} as const;

const FEE_RATE = '0.001';

/**
 * Returns functions that add past transactions to an account, for scenarios. Their `time` is when
 * the transaction happened.
 */
export function historyWriter(exchange: Exchange, account: Account) {
  const move = (time: number, ...moves: Omit<Move, 'account' | 'time'>[]) =>
    exchange.ledger.move(...moves.map((details) => ({ ...details, account, time })));

  /**
   * Adds a deposit, a withdrawal, or a payment from or to another user. `amount` is negative for
   * withdrawals and outgoing payments; `fee` is charged in addition.
   */
  function pay(
    time: number,
    recordType: keyof typeof PAYMENTS,
    coin: string,
    amount: Decimal,
    fee = ZERO,
  ) {
    const { kind, state, ...recordFields } = PAYMENTS[recordType];
    const details = pastFundDetailsOf(exchange, account);
    const number = details.length;
    const shared = { coin, fee, reference: `past ${number}` };
    move(time, {
      ...shared,
      wallet: 'spot',
      kind,
      amount: amount.minus(fee),
      isExcludedFromProfit: true,
    });
    const onChainFields = {
      txid: `${'4f8a1c9e7b2d'.repeat(5)}${String(number).padStart(4, '0')}`,
      displayChainName: 'TRC20',
      confirmations: 20,
      walletTimestamp: time + 6 * MINUTE,
    };
    const fields = { ...recordFields, ...('addressTo' in recordFields && onChainFields) };
    details.push({ ...shared, id: 900_000 + number, recordType, time, amount, state, fields });
  }

  /** Buys `quantity` for USDT, or sells it if it is negative. */
  function trade(time: number, coin: string, quantity: Decimal) {
    const price = priceInUsdt(exchange.markets, coin, time) ?? new Decimal(1);
    const money = quantity.times(price).toDecimalPlaces(6);
    const shared = { wallet: 'spot', kind: 'spot trade' } as const;
    const [coins, dollars] = [
      { ...shared, coin, amount: quantity, cost: price },
      { ...shared, coin: 'USDT', amount: money.neg() },
    ];
    const [spent, received] = quantity.gt(0) ? [dollars, coins] : [coins, dollars];
    const fee = received.amount.times(FEE_RATE);
    move(time, spent, { ...received, amount: received.amount.minus(fee), fee });
  }

  function transfer(time: number, from: WalletKind, to: WalletKind, amount: Decimal) {
    const shared = { coin: 'USDT', kind: 'transfer', isExcludedFromProfit: true } as const;
    move(
      time,
      { ...shared, wallet: from, amount: amount.neg() },
      { ...shared, wallet: to, amount },
    );
  }

  return { move, pay, trade, transfer };
}
