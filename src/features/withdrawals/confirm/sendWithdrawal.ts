import { type AddressCheckDetails, accountTypeOf, fullAccountName } from '@/data/addressBook';
import {
  type Action,
  isUnsent,
  MAX_TAP_AGE_MS,
  type Outcome,
  type Refusal,
  startTapStopwatch,
} from '@/data/sending';
import { isLockedCode } from '@/data/withdrawals';
import { anything, idOrEmpty, integerOrNull, record, toNumericId } from '@/lib/read';
import { withTimeout } from '@/lib/withTimeout';
import { isShownElsewhere, post } from '@/net/http';
import { currentSession, isCurrentSession } from '@/session';
import { blockPageWhile, UserLeftError } from '@/ui-kit/LoadingOverlay/blockPageWhile';
import { createStillHereCheck } from '@/ui-kit/overlays/createStillHereCheck';
import { verifyForAction } from '@/views/security/verification';
import { sendAndShowOutcome, type Verification } from '@/views/sending';
import {
  type AddressWithdrawal,
  toAddressTarget,
  type UserPayment,
  type Withdrawal,
} from '../Withdrawal';
import { withdrawalLookUp } from './withdrawal.lookUp';

/**
 * Key of a pending withdrawal, for example for `useIsSending`. Contains the coin, so that
 * withdrawals of other coins don't have to wait.
 */
export const withdrawalActionKey = (coin: string) => `withdrawal ${coin}`;

/** Changes to the address book that the user selects on the confirmation page. */
export interface SaveAddressChoices {
  /** Null if the exchange doesn't offer to save the target. */
  readonly save: boolean | null;
  readonly trust: boolean;
  readonly label: string;
}

interface Circumstances {
  readonly choices: SaveAddressChoices;
  /** Result of the exchange's check of the target. */
  readonly verdict: AddressCheckDetails | null;
  /** Called right before sending. Returns the reason not to send, or null. */
  readonly findObjection: () => Promise<Refusal | null>;
  /** Called after a refusal. Returns false if no verification codes could help. */
  readonly isStillPossible: () => Promise<boolean>;
  /**
   * Called after a refusal, unless the withdrawal is sent again. Shows the reason, and resolves
   * once the user has read it.
   */
  readonly tellRefusal: (refusal: Refusal) => Promise<void>;
}

const readPlaced = record({
  id: idOrEmpty,
  withdrawId: idOrEmpty,
  innerTransferId: idOrEmpty,
  status: integerOrNull,
});

type Placed = ReturnType<typeof readPlaced>;

const savedAddress = (id: string | undefined) => id && { addressId: toNumericId(id) };

const labels = (label: string) => ({ addressLabel: label, addressRemark: label, label });

const addressBody = (
  withdrawal: AddressWithdrawal,
  { choices: { save, trust, label }, verdict }: Circumstances,
) => ({
  amount: withdrawal.amount,
  fee: withdrawal.fee,
  symbol: toAddressTarget(withdrawal).networkLabel,
  displayChainName: withdrawal.network.mainChainName,
  inputAddress: withdrawal.address,
  memo: withdrawal.memo,
  // If the check of the target doesn't return these values, use those of the address book.
  ...savedAddress(verdict?.addressId || withdrawal.saved?.id),
  addAddress: save,
  trustAddress: trust,
  trustType: trust ? 1 : verdict?.trustType || Number(withdrawal.saved?.isTrusted === true),
  ...(save && label && labels(label)),
});

const paymentBody = (payment: UserPayment, { save, trust, label }: SaveAddressChoices) => ({
  accountType: accountTypeOf(payment.contact.kind),
  transferUid: fullAccountName(payment.contact),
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

/**
 * Timeout for `isTrustedNow`. After that, the user is asked to verify instead of waiting any
 * longer.
 */
const PATIENCE_MS = 1500;

/** Returns whether the exchange would accept the withdrawal without verification at the moment. */
async function isTrustedNow(withdrawal: Withdrawal): Promise<boolean> {
  if (withdrawal.kind === 'internal') return withdrawal.isTrusted;
  const { networkLabel: symbol, address, memo } = toAddressTarget(withdrawal);
  const body = { symbol, address, memo };
  const path = '/spot/api/addr/checkAddrTrust';
  const { data } = await post(path, { body, read: anything });
  return data === 1;
}

export type WithdrawalOutcome = Outcome<Placed> & { readonly id?: string | undefined };

/**
 * Sends the confirmed withdrawal. For a trusted target, tries without verification first. If the
 * exchange refuses that, the user is asked to verify and the withdrawal is sent again, unless
 * verification can't help or the user has left the page. Returns null if the user gave up before
 * anything was sent.
 */
export async function sendWithdrawal(
  withdrawal: Withdrawal,
  circumstances: Circumstances,
): Promise<WithdrawalOutcome | null> {
  const session = currentSession();
  const isHere = createStillHereCheck();
  const elapsed = startTapStopwatch();
  const { choices, findObjection, isStillPossible, tellRefusal } = circumstances;
  let objection = null as Refusal | null;
  const isUnopposed = async () => {
    const isWanted = createStillHereCheck();
    const found = await findObjection();
    // If the user has closed the sheet for codes or gone back, only tell them that nothing was
    // sent.
    if (!isWanted()) throw new UserLeftError();
    objection = found;
    return found === null;
  };
  // A blocked user can't withdraw with verification codes either.
  const isFinal = async ({ code }: Refusal) =>
    isLockedCode(code) || isShownElsewhere(code) || !(await isStillPossible());
  const isToAddress = withdrawal.kind === 'chain';
  const action: Action<Placed> = {
    key: withdrawalActionKey(withdrawal.coin),
    path: isToAddress ? '/spot/api/finance/do_withdraw_v3' : '/spot/api/inner_transfer/do_withdraw',
    body: isToAddress ? addressBody(withdrawal, circumstances) : paymentBody(withdrawal, choices),
    read: readPlaced,
    find: withdrawalLookUp(withdrawal),
  };

  const words: Parameters<typeof sendAndShowOutcome<Placed>>[1] = {
    // Users who are still on this page see the result page instead.
    onPlaced: (_outcome, { showMessage }) =>
      isHere() || showMessage(action.find.placed?.(), 'success'),
    onRefused: tellRefusal,
  };

  const withId = (outcome: Outcome<Placed> | null): WithdrawalOutcome | null => {
    if (outcome?.kind !== 'placed') return outcome;
    const { withdrawId, innerTransferId, id } = outcome.data ?? {};
    return {
      ...outcome,
      id: (isToAddress ? withdrawId : innerTransferId) || id || outcome.found?.[0],
    };
  };

  if (choices.save !== true) {
    const isTrusted = withTimeout(isTrustedNow(withdrawal), PATIENCE_MS).catch(() => false);
    // If the tap is no longer recent, for example because the phone was asleep, send nothing before
    // the user has verified.
    const checkBeforeSending = async () =>
      (await blockPageWhile(isUnopposed())) &&
      (await blockPageWhile(isTrusted)) &&
      elapsed() < MAX_TAP_AGE_MS;
    const body = { ...action.body, ...(isToAddress && { validateType: 1 }) };
    // Without a connection, a request with verification codes would fail as well.
    const endsHere = async (refusal: Refusal) =>
      isUnsent(refusal) || (await isFinal(refusal)) || !isHere();
    let isLast: Promise<boolean> | undefined;
    const isLastTry = (refusal: Refusal) => (isLast ??= endsHere(refusal));
    const outcome = await sendAndShowOutcome(
      { ...action, body, checkBeforeSending },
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
  if (!isCurrentSession(session) || !isHere()) return null;
  const guarded = isToAddress ? 'withdrawOnChain' : 'withdrawInternal';
  // The address book may change while the user waits for the codes.
  const lastLook = withdrawal.saved && { checkBeforeSending: isUnopposed, hasSlowCheck: true };
  const verification: Verification = (send) =>
    verifyForAction(guarded)(async (fields, canAskAgain) => {
      const verdict = await send(fields, canAskAgain);
      if (!canAskAgain || !objection?.message || !isUnsent(objection)) return verdict;
      // Only the check of the address book has failed, so the codes are still valid. The user can
      // try again with them.
      const { message } = objection;
      objection = null;
      return { isDone: false, message };
    });
  const proven = { ...action, ...lastLook, verification };
  const outcome = await sendAndShowOutcome(proven, { ...words, isFinal });
  return objection ?? withId(outcome);
}
