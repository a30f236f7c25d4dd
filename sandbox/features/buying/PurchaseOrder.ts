import { randomBytes } from 'node:crypto';
import { MINUTE } from '@/lib/dates';
import type { Decimal } from '@/lib/decimal';
import type { Account } from '../../accounts';
import type { Exchange } from '../../Exchange';
import { beginDeposit, type Deposit } from '../deposits/Deposit';
import { defineAccountState } from '../state';
import { type Purchase, quoteAtPrice, quotePurchase } from './purchase';

const ORDER_LIFETIME_MS = 30 * MINUTE;

export type PurchaseOrderState = 'unpaid' | 'arriving' | 'completed' | 'cancelled';

/**
 * Purchase of coins with fiat money. Nothing is charged until the user pays on the provider's page.
 */
export class PurchaseOrder {
  readonly sequence: string;
  /** Identifies the order in the URL of the payment page. Anyone who knows the URL can pay. */
  readonly token = randomBytes(16).toString('hex');
  private isDeclined = false;
  private arrival: Pick<Deposit, 'creditedAt'> | null = null;
  quote: ReturnType<typeof quoteAtPrice>;

  constructor(
    readonly purchase: Purchase,
    /** Price that the user was quoted. */
    price: Decimal,
    readonly returnUrl: string,
    readonly time: number,
    number: number,
  ) {
    this.sequence = `${time}${String(number).padStart(4, '0')}`;
    this.quote = quoteAtPrice(purchase, price);
  }

  stateAt(now: number): PurchaseOrderState {
    if (this.arrival) return this.arrival.creditedAt === null ? 'arriving' : 'completed';
    return this.isDeclined || now >= this.time + ORDER_LIFETIME_MS ? 'cancelled' : 'unpaid';
  }

  decline() {
    this.isDeclined = true;
  }

  /** Pays at the current price. The coins arrive as an ordinary deposit. */
  pay(exchange: Exchange, { email }: Account) {
    if (this.stateAt(exchange.now()) !== 'unpaid') return;
    const { offer } = this.purchase;
    const quote = quotePurchase(exchange, this.purchase, 'final');
    const amount = quote.quantity.toString();
    this.arrival = beginDeposit(exchange, {
      email,
      coin: offer.coin,
      network: offer.chain,
      amount,
    });
    this.quote = quote;
  }

  /** Completes an order of the past, for scenarios. */
  completeAt(time: number) {
    this.arrival = { creditedAt: time };
  }
}

export const purchaseOrdersOf = defineAccountState('orders for money', () => [] as PurchaseOrder[]);
