import type { Page } from 'playwright-core';
import { expect } from 'vitest';
import type { Decimal } from '@/lib/decimal';
import type { Exchange } from '../../sandbox/Exchange';
import { copiesOf } from '../../sandbox/features/copying/copies/Copy';
import { multiplierOf } from '../../sandbox/features/futures/contracts';
import {
  type FuturesAccount,
  futuresAccountOf,
} from '../../sandbox/features/futures/FuturesAccount';
import { accountFromOptions } from '../../sandbox/scenarios/accountFromOptions';
import { TAKER_FEE } from './balanceAfterOrders';
import type { Phone } from './openPhone';
import { button, settle, tab } from './pageElements';

export const LEADER = 'second@tembix.test';
export const FOLLOWER = 'demo@tembix.test';

export const spotBalanceOf = (exchange: Exchange, email: string) =>
  exchange.ledger.balanceOf({
    account: accountFromOptions(exchange, { email }),
    wallet: 'spot',
    coin: 'USDT',
  }).free;

export const findLatestCopy = (exchange: Exchange) => {
  const copy = copiesOf(exchange, accountFromOptions(exchange, { email: FOLLOWER })).at(-1);
  if (!copy) throw new Error('The follower copies no trader');
  return copy;
};

/**
 * Returns the balance of a copy or of its lead trader after all positions were closed again. Unlike
 * `balanceAfterOrders`, this uses the entry price, which the exchange rounds if a position was
 * bought in several orders. `before` is the balance before the first order.
 */
export const balanceAfterClosing = (
  { closedPositions: closed, orders }: FuturesAccount,
  before: Decimal,
): Decimal => {
  const profits = closed.map(({ closingSum, closedContracts, entryPrice, contract }) =>
    closingSum.minus(entryPrice.times(closedContracts)).times(multiplierOf(contract)),
  );
  const fees = orders.map(({ filledValue }) => filledValue.times(TAKER_FEE).neg());
  return [...profits, ...fees].reduce((sum, part) => sum.plus(part), before);
};

export const field = (page: Page, name: string) => page.getByRole('textbox', { name }).first();

/** Selects market orders on the futures page. Returns functions that trade as the lead trader. */
export async function tradeAtMarket({ page, exchange }: Pick<Phone, 'page' | 'exchange'>) {
  const futuresAccount = futuresAccountOf(
    exchange,
    accountFromOptions(exchange, { email: LEADER }),
  );
  await button(page, '限价委托').tap();
  await button(page, '市价单').tap();
  const order = async (name: string, confirm: string) => {
    const before = futuresAccount.orders.length;
    await page.getByRole('button', { name: RegExp(`^${name}`) }).tap();
    await button(page, confirm).tap();
    await expect.poll(() => futuresAccount.orders.length).toBe(before + 1);
    await settle(page);
  };
  return {
    async buy(cost: string) {
      await field(page, '成本价值').fill(cost);
      await order('买入做多', '确认开仓');
    },
    /** Sells a share of the position. */
    async sell(percent: number) {
      await tab(page, '平仓').tap();
      await page.getByRole('slider').first().fill(String(percent));
      await order('卖出平多', '确认');
    },
  };
}
