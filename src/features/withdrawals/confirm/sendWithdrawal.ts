import { type AddressVerdict, namedPayee, sentKind } from '@/data/addressBook';
import {
  type Action,
  isUnsent,
  type Outcome,
  type Refusal,
  sinceTap,
  TAP_COUNTS_MS,
} from '@/data/sending';
import { isLockedCode } from '@/data/withdrawals';
import { anything, idOrEmpty, integerOrNull, record, sentId } from '@/lib/read';
import { withinTime } from '@/lib/withinTime';
import { isToldAlready, post } from '@/net/http';
import { currentSession, isCurrent } from '@/session';
import { HasGone, whileLoading } from '@/ui-kit/LoadingOverlay/whileLoading';
import { watchPlace } from '@/ui-kit/overlays/watchPlace';
import { proveFor } from '@/views/security/verification';
import { type Proof, sendAndTell } from '@/views/sending';
import { type AddressWithdrawal, targetOf, type UserPayment, type Withdrawal } from '../Withdrawal';
import { findWithdrawal } from './withdrawal.lookUp';

/** By this `useIsSending` tells that some of a coin is leaving: other coins don't wait for that. */
export const withdrawalKey = (coin: string) => `withdrawal ${coin}`;

/** What the user wants of the address book besides. */
export interface SavingChoices {
  /** Null where the exchange doesn't offer it. */
  readonly save: boolean | null;
  readonly trust: boolean;
  readonly label: string;
}

interface Circumstances {
  readonly choices: SavingChoices;
  /** What the exchange knows of the target. */
  readonly verdict: AddressVerdict | null;
  /** Asked right before anything leaves: why it may not; null when it may. */
  readonly findObjection: () => Promise<Refusal | null>;
  /** Asked after a refusal: false when no proof would help. */
  readonly isStillPossible: () => Promise<boolean>;
  /** Says why nothing has left, where no other try follows. Ends when the user has read that. */
  readonly tellRefusal: (refusal: Refusal) => Promise<void>;
}

const readPlaced = record({
  id: idOrEmpty,
  withdrawId: idOrEmpty,
  innerTransferId: idOrEmpty,
  status: integerOrNull,
});

type Placed = ReturnType<typeof readPlaced>;

const savedAs = (id: string | undefined) => id && { addressId: sentId(id) };

const labels = (label: string) => ({ addressLabel: label, addressRemark: label, label });

const addressBody = (
  withdrawal: AddressWithdrawal,
  { choices: { save, trust, label }, verdict }: Circumstances,
) => ({
  amount: withdrawal.amount,
  fee: withdrawal.fee,
  symbol: targetOf(withdrawal).networkLabel,
  displayChainName: withdrawal.network.mainChainName,
  inputAddress: withdrawal.address,
  memo: withdrawal.memo,
  // Where the check says nothing of it, what the address book says holds.
  ...savedAs(verdict?.addressId || withdrawal.saved?.id),
  addAddress: save,
  trustAddress: trust,
  trustType: trust ? 1 : verdict?.trustType || Number(withdrawal.saved?.isTrusted === true),
  ...(save && label && labels(label)),
});

const paymentBody = (payment: UserPayment, { save, trust, label }: SavingChoices) => ({
  accountType: sentKind(payment.contact.kind),
  transferUid: namedPayee(payment.contact),
  countryCode: payment.contact.dialCode || '--',
  fee: payment.fee,
  amount: payment.amount,
  symbol: payment.coin,
  remark: payment.remark,
  addAddress: save === true,
  ...labels(label),
  trustAddress: trust,
  trusted: trust,
  trustType: trust ? 1 : 0,
});

/** Who waits longer to hear whether a proof is needed had better give it. */
const PATIENCE_MS = 1500;

/** Whether the exchange would let it go there without proof at this moment. */
async function isTrustedNow(withdrawal: Withdrawal): Promise<boolean> {
  if (withdrawal.kind === 'internal') return withdrawal.isTrusted;
  const { networkLabel: symbol, address, memo } = targetOf(withdrawal);
  const body = { symbol, address, memo };
  const path = '/spot/api/addr/checkAddrTrust';
  const { data } = await post(path, { body, read: anything });
  return data === 1;
}

export type SentWithdrawal = Outcome<Placed> & { readonly id?: string | undefined };

/**
 * Sends what was confirmed, once. Null when the user has given up, and nothing has left. What goes
 * without proof and is refused is sent once more with it, unless no proof would help, or he has left
 * meanwhile.
 */
export async function sendWithdrawal(
  withdrawal: Withdrawal,
  circumstances: Circumstances,
): Promise<SentWithdrawal | null> {
  const session = currentSession();
  const isHere = watchPlace();
  const elapsed = sinceTap();
  const { choices, findObjection, isStillPossible, tellRefusal } = circumstances;
  let objection = null as Refusal | null;
  const isUnopposed = async () => {
    const isWanted = watchPlace();
    const found = await findObjection();
    // Who has closed the sheet for codes, or gone back, only hears that nothing has left.
    if (!isWanted()) throw new HasGone();
    objection = found;
    return found === null;
  };
  // Whoever is blocked is blocked with codes, too.
  const isFinal = async ({ code }: Refusal) =>
    isLockedCode(code) || isToldAlready(code) || !(await isStillPossible());
  const isToAddress = withdrawal.kind === 'chain';
  const action: Action<Placed> = {
    key: withdrawalKey(withdrawal.coin),
    path: isToAddress ? '/spot/api/finance/do_withdraw_v3' : '/spot/api/inner_transfer/do_withdraw',
    body: isToAddress ? addressBody(withdrawal, circumstances) : paymentBody(withdrawal, choices),
    read: readPlaced,
    find: findWithdrawal(withdrawal),
  };

  const words: Parameters<typeof sendAndTell<Placed>>[1] = {
    // Who is still there sees the next page.
    onPlaced: (_outcome, { say }) => isHere() || say(action.find.placed?.(), 'success'),
    onRefused: tellRefusal,
  };

  const withId = (outcome: Outcome<Placed> | null): SentWithdrawal | null => {
    if (outcome?.kind !== 'placed') return outcome;
    const { withdrawId, innerTransferId, id } = outcome.data ?? {};
    return {
      ...outcome,
      id: (isToAddress ? withdrawId : innerTransferId) || id || outcome.found?.[0],
    };
  };

  if (choices.save !== true) {
    const isTrusted = withinTime(isTrustedNow(withdrawal), PATIENCE_MS).catch(() => false);
    // After a tap that the phone has slept on, only the user's proof lets anything leave.
    const mayLeave = async () =>
      (await whileLoading(isUnopposed())) &&
      (await whileLoading(isTrusted)) &&
      elapsed() < TAP_COUNTS_MS;
    const body = { ...action.body, ...(isToAddress && { validateType: 1 }) };
    // Where it couldn't leave, it couldn't with codes either.
    const endsHere = async (refusal: Refusal) =>
      isUnsent(refusal) || (await isFinal(refusal)) || !isHere();
    let isLast: Promise<boolean> | undefined;
    const isLastTry = (refusal: Refusal) => (isLast ??= endsHere(refusal));
    const outcome = await sendAndTell(
      { ...action, body, mayLeave },
      {
        ...words,
        onRefused: async (refusal) => (await isLastTry(refusal)) && tellRefusal(refusal),
      },
    );
    if (objection) return objection;
    if (outcome && (outcome.kind !== 'refused' || (await isLastTry(outcome)))) {
      return withId(outcome);
    }
  }
  if (!isCurrent(session) || !isHere()) return null;
  const guarded = isToAddress ? 'withdrawOnChain' : 'withdrawInternal';
  // The address book may change while the codes are on their way.
  const lastLook = withdrawal.saved && { mayLeave: isUnopposed, decides: true };
  const proof: Proof = (send) =>
    proveFor(guarded)(async (fields, canAskAgain) => {
      const verdict = await send(fields, canAskAgain);
      if (!canAskAgain || !objection?.message || !isUnsent(objection)) return verdict;
      // Only the look was lost: the codes still hold.
      const { message } = objection;
      objection = null;
      return { isDone: false, message };
    });
  const proven = { ...action, ...lastLook, proof };
  const outcome = await sendAndTell(proven, { ...words, isFinal });
  return objection ?? withId(outcome);
}
