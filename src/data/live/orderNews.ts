import { toDecimalOrZero } from '@/lib/decimal';
import { stopwatch } from '@/lib/stopwatch';
import { withinTime } from '@/lib/withinTime';
import type { StreamManager } from '@/net/streams';
import { errorText, log } from '@/platform/log';
import { currentSession } from '@/session';
import { l10nTranslate } from '@/texts';
import type { PrivateList } from './privateList';

/**
 * What has become of an order right after it was placed: it waits or is filled, it is over, or it waits
 * for the price to come from the other side than it was to.
 */
export type OrderFate = 'placed' | 'partlyFilled' | 'cancelled' | 'turned';

/** Begun before the order leaves: its message may be here before the answer that names it. */
export interface OrderNews {
  /** Null where neither the stream nor, when that is silent, the records say anything of it. */
  of(id: string): Promise<OrderFate | null>;
  /** Stops listening. */
  end(): void;
}

/**
 * The user waits for a sentence. Some messages only say that there is more to ask: that takes its time
 * on a slow line.
 */
const [PATIENCE_MS, ASKING_MS] = [1000, 5000];
/** Between two looks into the records, which may be written later than the order is answered. */
const PAUSE_MS = 1000;

/** As all records number them: cancelled, and expired. */
export const CANCELLED: readonly (number | null)[] = [4, 6];
/** A last fill of it may be booked yet. */
export const BEING_CANCELLED = 5;
export const ENDED_EARLY: readonly (number | null)[] = [...CANCELLED, BEING_CANCELLED];

interface Ended {
  readonly status: number | null;
  readonly dealVolume: string | null;
}

/** Null while that can't be told. */
export function fateOf({ status, dealVolume }: Ended): OrderFate | null {
  if (!ENDED_EARLY.includes(status)) return 'placed';
  if (toDecimalOrZero(dealVolume).gt(0)) return 'partlyFilled';
  return CANCELLED.includes(status) ? 'cancelled' : null;
}

const WORDS = {
  cancelled: 'trade_cancelledAtOnce',
  partlyFilled: 'trade_restCancelledAtOnce',
  turned: 'trade_turnedOnItsWay',
} as const;

/** Said in place of "placed"; null of an order that stands as it was meant. */
export const endingText = (fate: OrderFate): string | null =>
  fate === 'placed' ? null : l10nTranslate(WORDS[fate]);

interface Sources {
  /** What waits, as the same channel tells it. */
  readonly list: Pick<PrivateList<unknown>, 'follow'>;
  /** What a message of the channel tells of an order, or null. */
  readonly fateIn: (tick: unknown, id: string) => OrderFate | null | Promise<OrderFate | null>;
  /** Of an order that has ended, what the records tell; or null. */
  readonly ask: (id: string) => Promise<OrderFate | null>;
}

export function orderNews(
  stream: StreamManager,
  channel: string,
  { list, fateIn, ask }: Sources,
): OrderNews {
  const earlier: unknown[] = [];
  let hear = (tick: unknown): unknown => earlier.push(tick);
  // The channel lists what waits only to who opens it.
  const leaveList = list.follow(() => {});
  // The order may be answered later still, and the next account opens the channel anew.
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
          log.warning(`order message ignored: ${errorText(error)}`);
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
      // A stream may be dead for a while before anybody notices.
      const last = () => Promise.race([fate, askAgain()]);
      return withinTime(fate, PATIENCE_MS)
        .catch(() => withinTime(last(), ASKING_MS))
        .catch(() => null);
    },
  };
}
