import { toDecimalOrZero } from '@/lib/decimal';
import { withinTime } from '@/lib/withinTime';
import type { StreamManager } from '@/net/streams';
import { errorText, log } from '@/platform/log';
import { l10nTranslate } from '@/texts';

/** What has become of an order right after it was placed: it waits or is filled, or it is over. */
export type OrderFate = 'placed' | 'partlyFilled' | 'cancelled';

/** Begun before the order leaves: its message may be here before the answer that names it. */
export interface OrderNews {
  /** Null where the stream says nothing of it within a moment. */
  of(id: string): Promise<OrderFate | null>;
  /** Stops listening. */
  end(): void;
}

/** The user waits for a sentence. */
const PATIENCE_MS = 1000;

/** As all records number it. */
const CANCELLED = 4;

interface Ended {
  readonly status: number | null;
  readonly dealVolume: string | null;
}

export function fateOf({ status, dealVolume }: Ended): OrderFate {
  if (status !== CANCELLED) return 'placed';
  return toDecimalOrZero(dealVolume).gt(0) ? 'partlyFilled' : 'cancelled';
}

const ENDED = {
  cancelled: 'trade_cancelledAtOnce',
  partlyFilled: 'trade_restCancelledAtOnce',
} as const;

/** Said in place of "placed"; null of an order that stands. */
export const endingText = (fate: OrderFate): string | null =>
  fate === 'placed' ? null : l10nTranslate(ENDED[fate]);

type FateIn = (tick: unknown, id: string) => OrderFate | null | Promise<OrderFate | null>;

/** `fateIn` says what a message of the channel tells of an order, or null. */
export function orderNews(stream: StreamManager, channel: string, fateIn: FateIn): OrderNews {
  const earlier: unknown[] = [];
  let hear = (tick: unknown): unknown => earlier.push(tick);
  const end = stream.subscribe(channel, ({ tick }) => void hear(tick));
  return {
    end,
    async of(id) {
      const fate = new Promise<OrderFate>((resolve) => {
        hear = async (tick) => {
          try {
            const told = await fateIn(tick, id);
            if (told) resolve(told);
          } catch (error) {
            log.warning(`order message ignored: ${errorText(error)}`);
          }
        };
        for (const tick of earlier) void hear(tick);
      });
      const patience = stream.connected.getState() ? PATIENCE_MS : 0;
      return withinTime(fate, patience).catch(() => null);
    },
  };
}
