import { toDecimalOrZero } from '@/lib/decimal';
import { stopwatch } from '@/lib/stopwatch';
import { withTimeout } from '@/lib/withTimeout';
import type { StreamManager } from '@/net/streams';
import { describeError, log } from '@/platform/log';
import { currentSession } from '@/session';
import { l10nTranslate } from '@/texts';
import type { PrivateList } from './privateList';

/**
 * State of an order right after it was placed:
 * - `placed`: open, or completely filled
 * - `partlyFilled`: filled in part, the rest was cancelled
 * - `cancelled`: cancelled or expired, nothing was filled
 * - `turned`: a trigger order that arrived after the price had passed its trigger price, and now
 *   waits for the price to come back
 */
export type OrderFate = 'placed' | 'partlyFilled' | 'cancelled' | 'turned';

/**
 * Follows an order that is about to be placed. Must be created before the order is sent: the stream
 * message about the order may arrive before the response that contains its id.
 */
export interface NewOrderWatcher {
  /**
   * Resolves to null if the order's fate isn't known in time: neither the stream nor the order
   * history mentions the order, or it is still being cancelled.
   */
  of(id: string): Promise<OrderFate | null>;
  end(): void;
}

/**
 * `PATIENCE_MS`: time to wait for the stream, while the user waits for the result. `ASKING_MS`:
 * time to wait for the order history after that, which can be slow on a bad connection.
 */
const [PATIENCE_MS, ASKING_MS] = [1000, 5000];
/**
 * Pause between two requests to the order history. The exchange may add an order to it some time
 * after confirming the order.
 */
const PAUSE_MS = 1000;

/** Values of `status` in all order records: cancelled and expired. */
export const CANCELLED_STATUSES: readonly (number | null)[] = [4, 6];
/** Part of the order may still be filled. */
export const CANCELLING_STATUS = 5;
export const ENDED_EARLY_STATUSES: readonly (number | null)[] = [
  ...CANCELLED_STATUSES,
  CANCELLING_STATUS,
];

interface Ended {
  readonly status: number | null;
  readonly dealVolume: string | null;
}

/**
 * Returns null while the order is being cancelled and nothing has been filled yet: its fate is
 * still open.
 */
export function fateOf({ status, dealVolume }: Ended): OrderFate | null {
  if (!ENDED_EARLY_STATUSES.includes(status)) return 'placed';
  if (toDecimalOrZero(dealVolume).gt(0)) return 'partlyFilled';
  return CANCELLED_STATUSES.includes(status) ? 'cancelled' : null;
}

const WORDS = {
  cancelled: 'trade_cancelledAtOnce',
  partlyFilled: 'trade_restCancelledAtOnce',
  turned: 'trade_turnedOnItsWay',
} as const;

/**
 * Returns the message to show instead of "Order placed", or null if the order is open or filled as
 * intended.
 */
export const orderFateText = (fate: OrderFate): string | null =>
  fate === 'placed' ? null : l10nTranslate(WORDS[fate]);

interface Sources {
  /** List of open orders that is kept up to date by the same channel. */
  readonly list: Pick<PrivateList<unknown>, 'follow'>;
  /**
   * Returns the order's fate according to a stream message. Null if the message doesn't mention the
   * order, or the order is still being cancelled.
   */
  readonly fateIn: (tick: unknown, id: string) => OrderFate | null | Promise<OrderFate | null>;
  /**
   * Returns the order's fate according to the order history. Null if the order isn't there, or is
   * still being cancelled.
   */
  readonly ask: (id: string) => Promise<OrderFate | null>;
}

export function watchNewOrder(
  stream: StreamManager,
  channel: string,
  { list, fateIn, ask }: Sources,
): NewOrderWatcher {
  const earlier: unknown[] = [];
  let hear = (tick: unknown): unknown => earlier.push(tick);
  // The exchange sends the list of open orders only when the channel is first subscribed to. Follow
  // the list as well, so that it receives that message.
  const leaveList = list.follow(() => {});
  // If the user signs out before the order is confirmed, stop following the list now. Otherwise it
  // wouldn't subscribe to the channel again for the next account.
  currentSession().ended?.addEventListener('abort', leaveList, { once: true });
  const stop = stream.subscribe(channel, ({ tick }) => void hear(tick));
  return {
    end() {
      stop();
      leaveList();
    },
    async of(id) {
      const heard: Promise<OrderFate | null>[] = [];
      const read = async (tick: unknown) => {
        try {
          return await fateIn(tick, id);
        } catch (error) {
          log.warning(`Reading an order update from the stream failed: ${describeError(error)}`);
          return null;
        }
      };
      const fate = new Promise<OrderFate>((resolve) => {
        hear = (tick) => {
          const told = read(tick);
          heard.push(told);
          void told.then((one) => one && resolve(one));
        };
        earlier.forEach(hear);
      });
      const askAgain = async () => {
        await Promise.all(heard);
        const elapsed = stopwatch();
        while (elapsed() < ASKING_MS) {
          const recorded = await ask(id).catch(() => null);
          if (recorded) return recorded;
          await new Promise((resolve) => setTimeout(resolve, PAUSE_MS));
        }
        return null;
      };
      // A dead stream connection can go unnoticed for a while, so check the order history as well.
      const last = () => Promise.race([fate, askAgain()]);
      return withTimeout(fate, PATIENCE_MS)
        .catch(() => withTimeout(last(), ASKING_MS))
        .catch(() => null);
    },
  };
}
