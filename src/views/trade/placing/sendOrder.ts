import { endingText, type OrderNews } from '@/data/live';
import type { Action, Outcome, Refusal } from '@/data/sending';
import { l10nTranslate } from '@/texts';
import { confirm } from '@/ui-kit/ConfirmDialog/confirm';
import { watchPlace } from '@/ui-kit/overlays/watchPlace';
import { sendAndTell, type Telling, tellInTurn } from '@/views/sending';

interface Words<T> {
  readonly placed: string;
  /** Called when the user hears that it is placed: a sound comes with the word. */
  readonly onTold?: () => void;
  /** Empties the form, if the order still stands in it. What it answers puts that back: nothing came of it. */
  readonly clearForm?: () => () => void;
  readonly onRefused?: (refusal: Refusal, telling: Telling) => unknown;
  /** For an order that the exchange may end at once: what its stream says of it is told then. */
  readonly news: OrderNews | null;
  /** The order's; the answer may bring nothing. */
  readonly idIn: (data: T | null) => string | undefined;
}

/** Whoever hears nothing for longer orders once more. */
const SILENCE_MS = 300;

/**
 * `sendAndTell` for an order: "placed" is said of one that has been filled or waits. Where that takes time
 * to find out it is said at once, and what has become of the order instead as soon as that is known.
 */
export async function sendOrder<T>(
  action: Action<T>,
  { placed, onTold, clearForm, news, idIn, ...words }: Words<T>,
): Promise<Outcome<T> | null> {
  const isHere = watchPlace();
  const outcome = await sendAndTell(action, {
    ...words,
    async onPlaced({ data, instead }, { say }) {
      const refillForm = clearForm?.();
      let isTold = false;
      const tellPlaced = () => {
        isTold = true;
        say(placed, 'success');
        onTold?.();
      };
      const timer = setTimeout(tellPlaced, SILENCE_MS);
      // What the records have told is known already.
      const id = instead ? undefined : idIn(data);
      const fate = (id && (await news?.of(id))) || 'placed';
      clearTimeout(timer);
      news?.end();
      const ending = instead ?? endingText(fate);
      if (!ending) return void (isTold || tellPlaced());
      if (!isTold && !instead && fate !== 'cancelled') onTold?.();
      if (ending === endingText('cancelled')) refillForm?.();
      const title = action.find.title();
      // A stop loss that has become its opposite mustn't be missed.
      if (ending === endingText('turned')) {
        const confirmText = l10nTranslate('sending_iKnow');
        const show = () => confirm({ title, message: ending, confirmText });
        return tellInTurn(show, { isHere: isHere() });
      }
      say(ending, 'info');
    },
  }).catch((error) => {
    // What was looked at before has failed: it hasn't left.
    news?.end();
    throw error;
  });
  if (outcome?.kind !== 'placed') news?.end();
  return outcome;
}
