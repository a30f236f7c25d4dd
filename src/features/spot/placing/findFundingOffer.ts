import type { QueryClient } from '@tanstack/react-query';
import { balanceOf, balanceQueries, transferableAmount } from '@/data/assets/accounts';
import { activeBonusQuery } from '@/data/futures/orders';
import { SLOW_CHECK_LIMIT_MS } from '@/data/sending';
import { Decimal, toDecimalOrZero } from '@/lib/decimal';
import { withTimeout } from '@/lib/withTimeout';
import { currentSession, isCurrentSession } from '@/session';
import { blockPageWhile } from '@/ui-kit/LoadingOverlay/blockPageWhile';
import { openQuickTransfer } from '@/views/transfers';
import type { SpotOrderFormView } from '../form/useSpotOrderForm';
import { offerDeposit } from './offerDeposit';

/** Minimum value of a transfer that is worth offering, in the quote coin. */
const MIN_TRANSFER = 1;

/**
 * Blocks the page until the response arrives. Returns undefined if the request fails or takes too
 * long. Throws if the user has gone back in the meantime, so that nothing is offered on another
 * page.
 */
const waitForResult = <T>(request: Promise<T>): Promise<T | undefined> =>
  blockPageWhile(withTimeout(request, SLOW_CHECK_LIMIT_MS).catch(() => undefined));

/** Returns whether the displayed balance covers the order. */
export const coversOrder = ({ balance }: SpotOrderFormView, spent: Decimal): boolean =>
  balance !== undefined && spent.lte(toDecimalOrZero(balance.normalBalance));

/**
 * Checks whether the spot balance covers an order. Returns null if the order can be sent. Otherwise
 * returns a function that offers a transfer from the futures account or, if that has too little, a
 * deposit.
 */
export async function findFundingOffer(
  form: SpotOrderFormView,
  spent: Decimal,
  client: QueryClient,
): Promise<(() => Promise<void>) | null> {
  if (coversOrder(form, spent)) return null;

  const { sideCoin, isBuy, lastPrice } = form;
  const session = currentSession();
  const noRetry = { retry: false };
  const spot = await waitForResult(client.fetchQuery({ ...balanceQueries.spot, ...noRetry }));
  const available = balanceOf(spot, sideCoin)?.normalBalance ?? null;
  // If the balance is unknown, the exchange decides about the order.
  if (available === null || spent.lte(toDecimalOrZero(available))) return null;
  const [futures, bonus] = await Promise.all([
    waitForResult(client.fetchQuery({ ...balanceQueries.futures, ...noRetry })),
    waitForResult(client.fetchQuery({ ...activeBonusQuery, ...noRetry })),
  ]);
  const transferable =
    transferableAmount('futures', sideCoin, { futures, bonus }) ?? new Decimal(0);
  // The user has signed out. Nothing is offered, and `sendOnce` doesn't send the order.
  if (!isCurrentSession(session)) return null;
  const value = isBuy ? transferable : transferable.times(toDecimalOrZero(lastPrice || '1'));
  if (value.lt(MIN_TRANSFER)) return () => offerDeposit(sideCoin);
  const request = {
    coin: sideCoin,
    transferable: transferable.toString(),
    spotAvailable: available,
  };
  return async () => {
    if (await openQuickTransfer(request)) {
      void client.invalidateQueries({ queryKey: balanceQueries.spot.queryKey });
    }
  };
}
