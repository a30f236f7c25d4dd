import type { OrderFate, OrderNews } from '@/data/live';
import type { Action, Outcome, Refusal } from '@/data/sending';
import { l10nTranslate } from '@/texts';
import { showToast } from '@/ui-kit/Toast/showToast';
import { sendAndTell } from '@/views/sending';

interface Words<T> {
  readonly placed: string;
  /** Called as soon as it is certain that something was filled, or waits. */
  readonly onStands?: () => void;
  readonly onRefused?: (refusal: Refusal) => unknown;
  /** For an order that the exchange may end at once: what its stream says of it is told then. */
  readonly news: OrderNews | null;
  /** The order's, in the answer. */
  readonly idIn: (data: T) => string | undefined;
}

const ENDED: Readonly<Record<Exclude<OrderFate, 'placed'>, string>> = {
  cancelled: 'trade_cancelledAtOnce',
  partlyFilled: 'trade_restCancelledAtOnce',
};

/** `sendAndTell` for an order: "placed" is said of one that has been filled or waits. */
export async function sendOrder<T>(
  action: Action<T>,
  { placed, onStands, news, idIn, ...words }: Words<T>,
): Promise<Outcome<T> | null> {
  const outcome = await sendAndTell(action, {
    ...words,
    async onPlaced(data) {
      const id = data === null ? undefined : idIn(data);
      const fate = (id && (await news?.of(id))) || 'placed';
      news?.end();
      const isPlaced = fate === 'placed';
      if (fate !== 'cancelled') onStands?.();
      const text = isPlaced ? placed : l10nTranslate(ENDED[fate]);
      await new Promise<void>((onRead) =>
        showToast(text, isPlaced ? 'success' : 'info', { onRead }),
      );
    },
  });
  if (outcome?.kind !== 'placed') news?.end();
  return outcome;
}
