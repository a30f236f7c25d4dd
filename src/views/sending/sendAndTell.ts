import {
  type Action,
  isFreeOrTell,
  type Outcome,
  type Refusal,
  sendOnce,
  tellAwaited,
  tellUnknown,
} from '@/data/sending';
import { showInTurn } from '@/navigation';
import { reasonOf } from '@/net/http';
import { currentSession } from '@/session';
import { l10nTranslate } from '@/texts';
import { confirm } from '@/ui-kit/ConfirmDialog/confirm';
import { HasLeft, heldByTap, showLoading, watchPlace } from '@/ui-kit/LoadingOverlay/showLoading';
import { showToast, type ToastKind } from '@/ui-kit/Toast/showToast';
import { untilInSight } from '@/ui-kit/Toast/untilInSight';
import type { Proof, SendProven, Verdict } from './Proof';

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
  /** Told when it is done; without it the screen shows that itself, to who is there in time. */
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
  /**
   * In place of the message that says why nothing was done; for one of its own with `named`. With a proof
   * it hears only what no other code mends, or comes when no sheet asks for codes any more.
   */
  readonly onRefused?: (refusal: Refusal, named: Named) => unknown;
  /** In place of the advice to look for oneself, where nobody knows what has come of it. */
  readonly onUnknown?: () => unknown;
  /** With a proof: says which refusals no other code mends. Those go to `onRefused`. */
  readonly isFinal?: (refusal: Refusal) => boolean | Promise<boolean>;
}

const toast = (text: string | undefined, kind?: ToastKind) =>
  new Promise<void>((onRead) => showToast(text, kind, { onRead }));

/** What had to be proved moves money, or decides who gets in: nobody may miss that it wasn't done. */
export async function tellGravely(
  { find }: Pick<Action<unknown>, 'find'>,
  reason: string,
  { isHere = false } = {},
) {
  // It has been told already.
  if (!reason) return;
  // Its turn may come when somebody else has signed in.
  const goesWith = currentSession().ended;
  const show = () =>
    confirm({
      goesWith,
      title: find.title(),
      message: l10nTranslate('sending_refused', { reason }),
      confirmText: l10nTranslate('sending_iKnow'),
    });
  // Who waits for it hears it also on a page over which nothing else may pop up.
  await (isHere ? show() : showInTurn(show));
}

/** Screens that show by themselves what came of it don't reach who has left, nor end a "Checking: …". */
function doneLate({ find, isTap = true }: Pick<Action<unknown>, 'find' | 'isTap'>, named: Named) {
  const done = find.placed?.() ?? l10nTranslate('sending_done');
  return isTap && named(done) !== done ? done : undefined;
}

/** What the user must not miss stays until it has been read. Ends when he has. */
async function tell<T>(
  outcome: Outcome<T>,
  action: ProvenAction<T>,
  words: Words<T>,
  named: Named,
  isHere = false,
): Promise<void> {
  const { find, key, awaits = [], proof } = action;
  const { placed, refused } = words;
  switch (outcome.kind) {
    case 'placed':
      if (words.areAllPlaced && !outcome.instead && !(await words.areAllPlaced)) return;
      if (words.onPlaced) return void (await words.onPlaced(outcome.data, outcome.instead, named));
      return toast(named(outcome.instead ?? placed ?? doneLate(action, named)), 'success');
    case 'refused': {
      if (words.onRefused) return void (await words.onRefused(outcome, named));
      const reason = reasonOf(outcome, refused);
      return void (await (proof ? tellGravely(action, reason, { isHere }) : toast(named(reason))));
    }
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
 * From the tap on nothing can be changed on the page until it is known what came of the request. After
 * three seconds it can be left, and the user hears of it wherever he is; free by then is only what
 * `heldByTap` names. Null when there is nothing to go on with: the tap belongs to the one before, or the
 * user has given up or left the account.
 */
export async function sendAndTell<T>(
  action: ProvenAction<T>,
  words: Words<T> = {},
): Promise<Outcome<T> | null> {
  const { isTap = true, pause = 0, proof, key } = action;
  // Nobody should prove who he is for nothing.
  if (proof && !isFreeOrTell(key)) return { kind: 'busy' };
  let isWanted = true;
  const onLeave = () => {
    isWanted = false;
  };
  const end = isTap ? showLoading({ pause, onLeave }) : () => {};
  const sayLate = watchLateness(action);
  const sent = proof
    ? proveAndSend(proof, action, words, { sayLate, isWanted: () => isWanted })
    : sendNow(action, words, {
        sayLate,
        onAnswer: end,
        ...(isTap && { isWanted: () => isWanted }),
      });
  return sent.finally(end);
}

/** `searches`: the answer is lost, and its record is looked for. */
type SayLate = (searches: boolean) => void;

/** Says that a request is late: on what lies over its page, else in passing. */
function watchLateness<T>({ find, ...action }: Action<T>): SayLate {
  const { isTap = true, pause = 0, mayRepeat = false, needsAnswer = false } = action;
  const leavesWhileOneTypes = !isTap && pause > 0;
  const tellOnCover = leavesWhileOneTypes
    ? () => false
    : heldByTap({ mayRepeat: mayRepeat && !needsAnswer });
  return (searches) => {
    const text = l10nTranslate('sending_stillSearching', { title: find.title() });
    if (tellOnCover(text)) return;
    if (!searches) showToast(text, 'info');
    // Where no record could tell, the user hears at once that nobody knows.
    else if (find.find) showToast(l10nTranslate('sending_searching'), 'info');
  };
}

const endsIfLeft = (error: unknown): false => {
  if (error instanceof HasLeft) return false;
  throw error;
};

interface Circumstances<T> {
  readonly sayLate: SayLate;
  /**
   * False once the user has gone back from what is held. What follows by itself has none, and leaves
   * wherever he is.
   */
  readonly isWanted?: () => boolean;
  readonly onAnswer?: () => void;
  readonly tellThis?: (outcome: Outcome<T>, named: Named) => unknown;
}

async function sendNow<T>(
  action: Action<T>,
  words: Words<T>,
  {
    sayLate,
    isWanted,
    onAnswer = () => {},
    tellThis = (outcome, named) => tell(outcome, action, words, named),
  }: Circumstances<T>,
): Promise<Outcome<T> | null> {
  const { mayLeave } = action;
  const hasStayed = watchPlace();
  const isHere = () => !isWanted || (hasStayed() && isWanted());
  let isLate = false;
  const named: Named = (text) =>
    text && (isLate || !hasStayed()) ? `${action.find.title()}: ${text}` : text;
  return sendOnce({
    ...action,
    ...(mayLeave && {
      async mayLeave() {
        const isAgreed = isHere() && (await mayLeave().catch(endsIfLeft));
        if (!isHere()) showToast(l10nTranslate('sending_dropped'));
        return isAgreed && isHere();
      },
    }),
    onLate(makesRoom) {
      isLate = true;
      sayLate(false);
      action.onLate?.(makesRoom);
    },
    onSearch() {
      isLate = true;
      sayLate(true);
      action.onSearch?.();
    },
    tell(outcome) {
      onAnswer();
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
  action: ProvenAction<T>,
  words: Words<T>,
  { sayLate, isWanted }: Required<Pick<Circumstances<T>, 'sayLate' | 'isWanted'>>,
): Promise<Outcome<T> | null> {
  const { isFinal = () => false } = words;
  const isHere = watchPlace();
  let result: Promise<Outcome<T> | null> | null = null;

  const send: SendProven = (fields, stillAsks) =>
    new Promise<Verdict>((answer, fail) => {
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
        {
          sayLate,
          // Who has closed the sheet has given up, too.
          isWanted: () => isWanted() && stillAsks?.() !== false,
          async tellThis(outcome, named) {
            const mayCorrect = () => isAsking && stillAsks?.() === true;
            if (
              outcome.kind === 'refused' &&
              mayCorrect() &&
              !(await isFinal(outcome)) &&
              mayCorrect()
            ) {
              result = null;
              return answer({ isDone: false, message: reasonOf(outcome, words.refused) });
            }
            end(outcome.kind === 'placed');
            return tell(outcome, action, words, named, isHere());
          },
        },
      );
      // Nothing is told of what hasn't left, or of the one before, which is told by itself.
      void result.then((outcome) => {
        if (!outcome || outcome.kind === 'busy') end(false);
      }, fail);
    });
  await proof(send);
  return result;
}
