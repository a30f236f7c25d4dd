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
 * - `triggerMissed`: a trigger order that arrived after the price had passed its trigger price, and
 *   now waits for the price to come back
 */
export type NewOrderState = 'placed' | 'partlyFilled' | 'cancelled' | 'triggerMissed';

/**
 * Follows an order that is about to be placed. Must be created before the order is sent: the stream
 * message about the order may arrive before the response that contains its ID.
 */
export interface NewOrderWatcher {
  /**
   * Resolves to null if the order's state isn't known in time: neither the stream nor the order
   * history mentions the order, or it is still being cancelled.
   */
  stateOf(id: string): Promise<NewOrderState | null>;
  end(): void;
}

/**
 * Time to wait for the stream, and after that for the order history, which can be slow on a bad
 * connection. The user waits for the result all that time.
 */
const [STREAM_TIMEOUT_MS, HISTORY_TIMEOUT_MS] = [1000, 5000];
/**
 * Pause between two requests to the order history. The exchange may add an order to it some time
 * after confirming the order.
 */
const RETRY_DELAY_MS = 1000;

/** Values of `status` in all order records: cancelled and expired. */
export const CANCELLED_STATUSES: readonly (number | null)[] = [4, 6];
/** Part of the order may still be filled. */
export const CANCELLING_STATUS = 5;
export const ENDED_EARLY_STATUSES: readonly (number | null)[] = [
  ...CANCELLED_STATUSES,
  CANCELLING_STATUS,
];

interface OrderRecord {
  readonly status: number | null;
  readonly dealVolume: string | null;
}

/**
 * Returns null while the order is being cancelled and nothing has been filled: it may still be
 * filled.
 */
export function newOrderStateOf({ status, dealVolume }: OrderRecord): NewOrderState | null {
  if (!ENDED_EARLY_STATUSES.includes(status)) return 'placed';
  if (toDecimalOrZero(dealVolume).gt(0)) return 'partlyFilled';
  return CANCELLED_STATUSES.includes(status) ? 'cancelled' : null;
}

const TEXT_KEYS = {
  cancelled: 'trade_cancelledAtOnce',
  partlyFilled: 'trade_restCancelledAtOnce',
  triggerMissed: 'trade_turnedOnItsWay',
} as const;

/**
 * Returns the message to show instead of "Order placed", or null if the order is open or filled as
 * intended.
 */
export const newOrderStateText = (state: NewOrderState): string | null =>
  state === 'placed' ? null : l10nTranslate(TEXT_KEYS[state]);

interface Sources {
  /** List of open orders that is kept up to date by the same channel. */
  readonly list: Pick<PrivateList<unknown>, 'follow'>;
  /**
   * Returns the order's state according to a stream message. Null if the message doesn't mention
   * the order, or the order is still being cancelled.
   */
  readonly readState: (
    tick: unknown,
    id: string,
  ) => NewOrderState | null | Promise<NewOrderState | null>;
  /**
   * Returns the order's state according to the order history. Null if the order isn't there, or is
   * still being cancelled.
   */
  readonly fetchState: (id: string) => Promise<NewOrderState | null>;
}

export function watchNewOrder(
  stream: StreamManager,
  channel: string,
  { list, readState, fetchState }: Sources,
): NewOrderWatcher {
  const earlierMessages: unknown[] = [];
  let handleMessage = (tick: unknown): unknown => earlierMessages.push(tick);
  // The exchange sends the list of open orders only when the channel is first subscribed to. Follow
  // the list as well, so that it receives that message.
  const unfollowList = list.follow(() => {});
  // If the user signs out before the order is confirmed, stop following the list now. Otherwise it
  // wouldn't subscribe to the channel again for the next account.
  const { ended } = currentSession();
  ended?.addEventListener('abort', unfollowList, { once: true });
  const stop = stream.subscribe(channel, ({ tick }) => void handleMessage(tick));
  return {
    end() {
      stop();
      unfollowList();
      ended?.removeEventListener('abort', unfollowList);
    },
    async stateOf(id) {
      const pendingStates: Promise<NewOrderState | null>[] = [];
      const readSafely = async (tick: unknown) => {
        try {
          return await readState(tick, id);
        } catch (error) {
          log.warning(`Reading an order update from the stream failed: ${describeError(error)}`);
          return null;
        }
      };
      const state = new Promise<NewOrderState>((resolve) => {
        handleMessage = (tick) => {
          const pendingState = readSafely(tick);
          pendingStates.push(pendingState);
          void pendingState.then((known) => known && resolve(known));
        };
        earlierMessages.forEach(handleMessage);
      });
      const pollHistory = async () => {
        await Promise.all(pendingStates);
        const elapsed = stopwatch();
        while (elapsed() < HISTORY_TIMEOUT_MS) {
          const recorded = await fetchState(id).catch(() => null);
          if (recorded) return recorded;
          await new Promise((resolve) => setTimeout(resolve, RETRY_DELAY_MS));
        }
        return null;
      };
      // A dead stream connection can go unnoticed for a while, so check the order history as well.
      const firstKnown = () => Promise.race([state, pollHistory()]);
      return withTimeout(state, STREAM_TIMEOUT_MS)
        .catch(() => withTimeout(firstKnown(), HISTORY_TIMEOUT_MS))
        .catch(() => null);
    },
  };
}
