import { Decimal } from '@/lib/decimal';
import type { Coin } from '../../markets/coins';

/** Withdrawal fees in USDT, by network. */
const WITHDRAWAL_FEES: Readonly<Record<string, number>> = {
  BTC: 3,
  ERC20: 4,
  TRC20: 1,
  BEP20: 0.3,
  SOL: 0.2,
  XRP: 0.2,
  TON: 0.2,
};

/** Returns the fee of a withdrawal, in the coin itself. */
export const networkFee = ({ price }: Coin, network: string): Decimal =>
  new Decimal(Number(((WITHDRAWAL_FEES[network] ?? 1) / price).toPrecision(1)).toFixed(8));

/** Fees for payments to other users, in the coin itself. Payments in all other coins are free. */
const PAYMENT_FEES: Readonly<Record<string, string>> = { USDC: '0.5', ETH: '0.0001' };
const COINS_BLOCKED_BETWEEN_USERS = ['PEPE'];

export const paymentFee = (coin: string): Decimal => new Decimal(PAYMENT_FEES[coin] ?? 0);
export const canBeSentToUsers = (coin: string): boolean =>
  !COINS_BLOCKED_BETWEEN_USERS.includes(coin);
