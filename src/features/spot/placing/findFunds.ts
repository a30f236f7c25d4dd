import type { QueryClient } from '@tanstack/react-query';
import { balanceOf, balanceQueries, transferable } from '@/data/assets/accounts';
import { activeBonusQuery } from '@/data/futures/orders';
import { DECIDING_MS } from '@/data/sending';
import { Decimal, toDecimalOrZero } from '@/lib/decimal';
import { withinTime } from '@/lib/withinTime';
import { currentSession, isCurrent } from '@/session';
import { whileLoading } from '@/ui-kit/LoadingOverlay/whileLoading';
import { openQuickTransfer } from '@/views/transfers';
import type { SpotOrderFormView } from '../form/useSpotOrderForm';
import { offerDeposit } from './offerDeposit';

/** Less than this, in the quote coin, isn't worth a transfer. */
const LEAST_TRANSFER = 1;

/** Where the exchange doesn't answer; nothing is offered to who has gone on meanwhile. */
const orNothing = <T>(asked: Promise<T>): Promise<T | undefined> =>
  whileLoading(withinTime(asked, DECIDING_MS).catch(() => undefined));

/** Whether the balance that is shown pays for an order. */
export const balanceReaches = ({ balance }: SpotOrderFormView, spent: Decimal): boolean =>
  balance !== undefined && spent.lte(toDecimalOrZero(balance.normalBalance));

/**
 * What to offer whose spot account can't pay for an order: to transfer what the futures account has of the
 * coin, or to deposit some. Null where it can.
 */
export async function findFunds(
  form: SpotOrderFormView,
  spent: Decimal,
  client: QueryClient,
): Promise<(() => Promise<void>) | null> {
  if (balanceReaches(form, spent)) return null;

  const { sideCoin, isBuy, lastPrice } = form;
  const session = currentSession();
  const once = { retry: false };
  const spot = await orNothing(client.fetchQuery({ ...balanceQueries.spot, ...once }));
  const available = balanceOf(spot, sideCoin)?.normalBalance ?? null;
  // Without a balance to go by the exchange decides.
  if (available === null || spent.lte(toDecimalOrZero(available))) return null;
  const [futures, bonus] = await Promise.all([
    orNothing(client.fetchQuery({ ...balanceQueries.futures, ...once })),
    orNothing(client.fetchQuery({ ...activeBonusQuery, ...once })),
  ]);
  const spare = transferable('futures', sideCoin, { futures, bonus }) ?? new Decimal(0);
  // What belongs to somebody else is offered to nobody: nor does the order leave.
  if (!isCurrent(session)) return null;
  const worth = isBuy ? spare : spare.times(toDecimalOrZero(lastPrice || '1'));
  if (worth.lt(LEAST_TRANSFER)) return () => offerDeposit(sideCoin);
  const request = {
    coin: sideCoin,
    transferable: spare.toString(),
    spotAvailable: available,
  };
  return async () => {
    if (await openQuickTransfer(request)) {
      void client.invalidateQueries({ queryKey: balanceQueries.spot.queryKey });
    }
  };
}
