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

interface WithdrawalContext {
  readonly choices: SaveAddressChoices;
  /** Result of the exchange's check of the target. */
  readonly checkDetails: AddressCheckDetails | null;
  /** Called right before sending. Returns the reason not to send, or null. */
  readonly findAddressBookChange: () => Promise<Refusal | null>;
  /** Called after a refusal. Returns false if no verification codes could help. */
  readonly isStillPossible: () => Promise<boolean>;
  /**
   * Called after a refusal, unless the withdrawal is sent again. Shows the reason, and resolves
   * once the user has read it.
   */
  readonly showRefusal: (refusal: Refusal) => Promise<void>;
}

const readPlacedWithdrawal = record({
  id: idOrEmpty,
  withdrawId: idOrEmpty,
  innerTransferId: idOrEmpty,
  status: integerOrNull,
});

type PlacedWithdrawal = ReturnType<typeof readPlacedWithdrawal>;

const savedAddressField = (id: string | undefined) => id && { addressId: toNumericId(id) };

const labelFields = (label: string) => ({ addressLabel: label, addressRemark: label, label });

const addressBody = (
  withdrawal: AddressWithdrawal,
  { choices: { save, trust, label }, checkDetails }: WithdrawalContext,
) => ({
  amount: withdrawal.amount,
  fee: withdrawal.fee,
  symbol: toAddressTarget(withdrawal).networkLabel,
  displayChainName: withdrawal.network.mainChainName,
  inputAddress: withdrawal.address,
  memo: withdrawal.memo,
  // If the check of the target doesn't return these values, use those of the address book.
  ...savedAddressField(checkDetails?.addressId || withdrawal.saved?.id),
  addAddress: save,
  trustAddress: trust,
  trustType: trust ? 1 : checkDetails?.trustType || Number(withdrawal.saved?.isTrusted === true),
  ...(save && label && labelFields(label)),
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
  ...labelFields(label),
  trustAddress: trust,
  trusted: trust,
  trustType: trust ? 1 : 0,
});

/**
 * Timeout for `isTrustedNow`. After that, the user is asked to verify instead of waiting any
 * longer.
 */
const TRUST_CHECK_TIMEOUT_MS = 1500;

/** Returns whether the exchange would accept the withdrawal without verification at the moment. */
async function isTrustedNow(withdrawal: Withdrawal): Promise<boolean> {
  if (withdrawal.kind === 'internal') return withdrawal.isTrusted;
  const { networkLabel: symbol, address, memo } = toAddressTarget(withdrawal);
  const body = { symbol, address, memo };
  const path = '/spot/api/addr/checkAddrTrust';
  const { data } = await post(path, { body, read: anything });
  return data === 1;
}

export type WithdrawalOutcome = Outcome<PlacedWithdrawal> & { readonly id?: string | undefined };

/**
 * Sends the confirmed withdrawal. For a trusted target, tries without verification first. If the
 * exchange refuses that, the user is asked to verify and the withdrawal is sent again, unless
 * verification can't help or the user has left the page. Returns null if the user gave up before
 * anything was sent.
 */
export async function sendWithdrawal(
  withdrawal: Withdrawal,
  context: WithdrawalContext,
): Promise<WithdrawalOutcome | null> {
  const session = currentSession();
  const isStillHere = createStillHereCheck();
  const timeSinceTap = startTapStopwatch();
  const { choices, findAddressBookChange, isStillPossible, showRefusal } = context;
  let addressBookRefusal = null as Refusal | null;
  const checkAddressBook = async () => {
    const isStillWaiting = createStillHereCheck();
    const refusal = await findAddressBookChange();
    // If the user has closed the sheet for codes or gone back, only tell them that nothing was
    // sent.
    if (!isStillWaiting()) throw new UserLeftError();
    addressBookRefusal = refusal;
    return refusal === null;
  };
  // A blocked user can't withdraw with verification codes either.
  const isFinal = async ({ code }: Refusal) =>
    isLockedCode(code) || isShownElsewhere(code) || !(await isStillPossible());
  const isToAddress = withdrawal.kind === 'chain';
  const action: Action<PlacedWithdrawal> = {
    key: withdrawalActionKey(withdrawal.coin),
    path: isToAddress ? '/spot/api/finance/do_withdraw_v3' : '/spot/api/inner_transfer/do_withdraw',
    body: isToAddress ? addressBody(withdrawal, context) : paymentBody(withdrawal, choices),
    read: readPlacedWithdrawal,
    lookUp: withdrawalLookUp(withdrawal),
  };

  const messages: Parameters<typeof sendAndShowOutcome<PlacedWithdrawal>>[1] = {
    // Users who are still on this page see the result page instead.
    onPlaced: (_outcome, { showMessage }) =>
      isStillHere() || showMessage(action.lookUp.successText?.(), 'success'),
    onRefused: showRefusal,
  };

  const withId = (outcome: Outcome<PlacedWithdrawal> | null): WithdrawalOutcome | null => {
    if (outcome?.kind !== 'placed') return outcome;
    const { withdrawId, innerTransferId, id } = outcome.data ?? {};
    return {
      ...outcome,
      id: (isToAddress ? withdrawId : innerTransferId) || id || outcome.found?.[0],
    };
  };

  // The exchange saves the target in the address book only if the withdrawal is verified.
  if (choices.save !== true) {
    const trustCheck = withTimeout(isTrustedNow(withdrawal), TRUST_CHECK_TIMEOUT_MS).catch(
      () => false,
    );
    // If the tap is no longer recent, for example because the phone was asleep, send nothing before
    // the user has verified.
    const checkBeforeSending = async () =>
      (await blockPageWhile(checkAddressBook())) &&
      (await blockPageWhile(trustCheck)) &&
      timeSinceTap() < MAX_TAP_AGE_MS;
    const body = { ...action.body, ...(isToAddress && { validateType: 1 }) };
    // Without a connection, a request with verification codes would fail as well.
    const checkIsLastTry = async (refusal: Refusal) =>
      isUnsent(refusal) || (await isFinal(refusal)) || !isStillHere();
    // Checked only once: whether the refusal is shown must fit what happens next.
    let lastTryCheck: Promise<boolean> | undefined;
    const isLastTry = (refusal: Refusal) => (lastTryCheck ??= checkIsLastTry(refusal));
    const outcome = await sendAndShowOutcome(
      { ...action, body, checkBeforeSending },
      {
        ...messages,
        onRefused: async (refusal) => (await isLastTry(refusal)) && showRefusal(refusal),
      },
    );
    if (addressBookRefusal) return addressBookRefusal;
    if (outcome && (outcome.kind !== 'refused' || (await isLastTry(outcome)))) {
      return withId(outcome);
    }
  }
  if (!isCurrentSession(session) || !isStillHere()) return null;
  const protectedAction = isToAddress ? 'withdrawOnChain' : 'withdrawInternal';
  // The address book may change while the user waits for the codes.
  const finalCheck = withdrawal.saved && {
    checkBeforeSending: checkAddressBook,
    hasSlowCheck: true,
  };
  const verification: Verification = (send) =>
    verifyForAction(protectedAction)(async (fields, canAskAgain) => {
      const result = await send(fields, canAskAgain);
      if (!canAskAgain || !addressBookRefusal?.message || !isUnsent(addressBookRefusal))
        return result;
      // Only the check of the address book has failed, so the codes are still valid. The user can
      // try again with them.
      const { message } = addressBookRefusal;
      addressBookRefusal = null;
      return { isDone: false, message };
    });
  const verifiedAction = { ...action, ...finalCheck, verification };
  const outcome = await sendAndShowOutcome(verifiedAction, { ...messages, isFinal });
  return addressBookRefusal ?? withId(outcome);
}
