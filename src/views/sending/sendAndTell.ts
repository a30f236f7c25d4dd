import {
  type Action,
  isFreeOrTell,
  type Outcome,
  type Refusal,
  sendOnce,
  tellAwaited,
  tellUnknown,
} from '@/data/sending';
import { reasonOf } from '@/net/http';
import { l10nTranslate } from '@/texts';
import { confirm } from '@/ui-kit/ConfirmDialog/confirm';
import { showLoading, watchPlace, whatIsHeld } from '@/ui-kit/LoadingOverlay/showLoading';
import { showToast, type ToastKind } from '@/ui-kit/Toast/showToast';
import { untilInSight } from '@/ui-kit/Toast/untilInSight';
import type { Proof, ProofFields, Verdict } from './Proof';

interface ProvenAction<T> extends Action<T> {
  /** For what needs one: `proof: proveFor('withdrawOnChain')`. */
  readonly proof?: Proof | undefined;
}

/**
 * After "Checking: …", or on another page, a message says what it is about: by then something else stands
 * on the screen.
 */
export type Named = (text: string | undefined) => string | undefined;

interface Words<T> {
  /** Told when it is done; without it the screen shows that itself. */
  readonly placed?: string;
  /**
   * In place of the short message, for what has to be read: ends when it has been. `instead` says what
   * else has come of it; `named` is for a short message of its own.
   */
  readonly onPlaced?: (data: T | null, instead: string | undefined, named: Named) => unknown;
  /** Of several changes with one tap: a part of them is told as done only when all are. */
  readonly areAllPlaced?: Promise<boolean>;
  /** Said where the exchange gives no reason for a refusal; without it, that something went wrong. */
  readonly refused?: string;
  /** In place of the short message that says why nothing was done; for one of its own with `named`. */
  readonly onRefused?: (refusal: Refusal, named: Named) => unknown;
  /** In place of the advice to look for oneself, where nobody knows what has come of it. */
  readonly onUnknown?: () => unknown;
  /** With a proof: says which refusals no other code mends. Those go to `onRefused`. */
  readonly isFinal?: (refusal: Refusal) => boolean | Promise<boolean>;
}

const toast = (text: string | undefined, kind?: ToastKind) =>
  new Promise<void>((onRead) => showToast(text, kind, { onRead }));

/** What the user must not miss stays until it has been read. Ends when he has. */
async function tell<T>(
  outcome: Outcome<T>,
  { find, key, awaits = [] }: Action<T>,
  words: Words<T>,
  named: Named,
): Promise<void> {
  const {
    placed,
    refused,
    onRefused = (refusal) => toast(named(reasonOf(refusal, refused))),
  } = words;
  switch (outcome.kind) {
    case 'placed':
      if (words.areAllPlaced && !outcome.instead && !(await words.areAllPlaced)) return;
      if (words.onPlaced) return void (await words.onPlaced(outcome.data, outcome.instead, named));
      return toast(named(outcome.instead ?? placed), 'success');
    case 'refused':
      return void (await onRefused(outcome, named));
    case 'busy':
      return tellAwaited([key, ...awaits]);
    case 'dropped':
      await confirm({
        title: l10nTranslate('sending_dropped'),
        message: l10nTranslate('sending_droppedTips'),
        confirmText: l10nTranslate('sending_iKnow'),
      });
      return;
    case 'unknown':
      return void (await (words.onUnknown ? words.onUnknown() : tellUnknown(find)));
  }
}

/**
 * `sendOnce`, which asks for the proof that an action needs, and says itself what came of it:
 *
 *   const outcome = await sendAndTell(
 *     { key: 'card', path: '/…', body, read: anything, find: findCard(number), proof: proveFor('card') },
 *     { placed: t('card_ordered') },
 *   );
 *
 * From the tap on nothing can be changed on the page, until the request is answered or has been out for
 * three seconds. Null when there is nothing to go on with: the tap belongs to the one before, or the user
 * has given up or left the account.
 */
export async function sendAndTell<T>(
  { proof, ...action }: ProvenAction<T>,
  words: Words<T> = {},
): Promise<Outcome<T> | null> {
  // Nobody should prove who he is for nothing.
  if (proof && !isFreeOrTell(action.key)) return { kind: 'busy' };
  const { isTap = true, pause = 0 } = action;
  const end = isTap ? showLoading({ pause }) : () => {};
  // What leaves by itself while one types holds nothing, and frees nothing.
  const free = isTap || pause === 0 ? whatIsHeld() : () => {};
  const sent = proof ? proveAndSend(proof, action, words, free) : sendNow(action, words, free);
  return sent.finally(end);
}

async function sendNow<T>(
  action: Action<T>,
  words: Words<T>,
  free: () => void,
  tellThis = (outcome: Outcome<T>, named: Named): unknown => tell(outcome, action, words, named),
): Promise<Outcome<T> | null> {
  const { mayLeave, isTap = true } = action;
  const hasStayed = watchPlace();
  const isHere = isTap ? hasStayed : () => true;
  let isLate = false;
  const named: Named = (text) =>
    text && (isLate || !hasStayed()) ? `${action.find.title()}: ${text}` : text;
  return sendOnce({
    ...action,
    ...(mayLeave && {
      async mayLeave() {
        if (isHere() && !(await mayLeave())) return false;
        if (!isHere()) showToast(l10nTranslate('sending_dropped'));
        return isHere();
      },
    }),
    onLate(makesRoom) {
      isLate = true;
      free();
      const title = action.find.title();
      showToast(l10nTranslate('sending_stillSearching', { title }), 'info');
      action.onLate?.(makesRoom);
    },
    onSearch() {
      isLate = true;
      free();
      // Where no record could tell, the user hears at once that nobody knows.
      if (action.find.find) showToast(l10nTranslate('sending_searching'), 'info');
      action.onSearch?.();
    },
    tell(outcome) {
      free();
      // Many screens show by themselves what came of it: behind another app nobody reads that.
      return Promise.all([tellThis(outcome, named), untilInSight()]);
    },
  });
}

/**
 * Whoever mistypes a code can correct it; as soon as a request may have arrived, the questions end and
 * nothing is sent again.
 */
async function proveAndSend<T>(
  proof: Proof,
  action: Action<T>,
  words: Words<T>,
  free: () => void,
): Promise<Outcome<T> | null> {
  const { isFinal = () => false } = words;
  let result: Promise<Outcome<T> | null> | null = null;

  const send = (fields: ProofFields) =>
    new Promise<Verdict>((answer) => {
      let isAsking = true;
      const end = (spent: boolean) => {
        isAsking = false;
        answer({ isDone: true, data: null, spent });
      };
      result = sendNow(
        {
          ...action,
          // What an action says of itself counts: some paths want a proof named in their own way.
          body: { ...fields, ...action.body },
          isTap: false,
          onLate(makesRoom) {
            if (makesRoom) end(false);
            action.onLate?.(makesRoom);
          },
          onSearch() {
            // For another try the codes still hold: if they have arrived, none is needed.
            end(!action.mayRepeat);
            action.onSearch?.();
          },
        },
        words,
        free,
        async (outcome, named) => {
          if (isAsking && outcome.kind === 'refused' && !(await isFinal(outcome))) {
            result = null;
            return answer({ isDone: false, message: reasonOf(outcome, words.refused) });
          }
          end(outcome.kind === 'placed');
          return tell(outcome, action, words, named);
        },
      );
      // Nothing is told of what hasn't left, or of the one before, which is told by itself.
      void result.then((outcome) => {
        if (!outcome || outcome.kind === 'busy') end(false);
      });
    });
  await proof(send);
  return result;
}
