import { randomBytes } from 'node:crypto';
import { MINUTE } from '@/lib/dates';
import type { Decimal } from '@/lib/decimal';
import type { Account } from '../../accounts';
import type { Exchange } from '../../Exchange';
import { beginDeposit, type Deposit } from '../deposits/incoming';
import { accountState } from '../state';
import { type Purchase, priced, withFees } from './purchase';

const PAYABLE_FOR_MS = 30 * MINUTE;

export type OrderState = 'unpaid' | 'arriving' | 'completed' | 'cancelled';

/** Coins that are bought for money. Until it is paid for, nothing has been taken. */
export class Order {
  readonly sequence: string;
  /** Whoever knows it can pay: it names the order in the address of the provider's page. */
  readonly token = randomBytes(16).toString('hex');
  private isDeclined = false;
  private arrival: Pick<Deposit, 'creditedAt'> | null = null;
  figures: ReturnType<typeof withFees>;

  constructor(
    readonly purchase: Purchase,
    /** Of the quote. */
    price: Decimal,
    readonly returnAddress: string,
    readonly time: number,
    number: number,
  ) {
    this.sequence = `${time}${String(number).padStart(4, '0')}`;
    this.figures = withFees(purchase, price);
  }

  stateAt(now: number): OrderState {
    if (this.arrival) return this.arrival.creditedAt === null ? 'arriving' : 'completed';
    return this.isDeclined || now >= this.time + PAYABLE_FOR_MS ? 'cancelled' : 'unpaid';
  }

  decline() {
    this.isDeclined = true;
  }

  /** At the price of this moment. The coins come in over their network, as all others do. */
  pay(exchange: Exchange, { email }: Account) {
    if (this.stateAt(exchange.now()) !== 'unpaid') return;
    const { offer } = this.purchase;
    const figures = priced(exchange, this.purchase, 'final');
    const amount = figures.quantity.toString();
    this.arrival = beginDeposit(exchange, {
      email,
      coin: offer.coin,
      network: offer.chain,
      amount,
    });
    this.figures = figures;
  }

  /** Long ago. */
  completeAt(time: number) {
    this.arrival = { creditedAt: time };
  }
}

export const ordersOf = accountState('orders for money', () => [] as Order[]);
