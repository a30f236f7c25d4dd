import { namedPayee, sentId, sentKind, type Verdict } from '@/data/addressBook';
import { fetchPayments, type Payment } from '@/data/records/payments';
import { type Action, type Outcome, sinceTap, TOO_LATE } from '@/data/sending';
import { isLockedCode } from '@/data/withdrawals';
import { toDecimalOrZero } from '@/lib/decimal';
import { anything, integerOrNull, record, textOrNull } from '@/lib/read';
import { addressWithoutMemo } from '@/lib/text/addressWithoutMemo';
import { push } from '@/navigation';
import { post, serverNowMs } from '@/net/http';
import { currentSession, isCurrent } from '@/session';
import { whileLoading } from '@/ui-kit/LoadingOverlay/showLoading';
import { proveAndSend } from '@/views/security/verification';
import { sendAndTell } from '@/views/sending';
import { type AddressWithdrawal, targetOf, type UserPayment, type Withdrawal } from '../Withdrawal';

/** By this `useIsSending` tells that something is leaving. */
export const SENDING = 'withdrawal';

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
  readonly verdict: Verdict | null;
  /** Asked after a refusal: false when no proof would help. */
  readonly isStillPossible: () => Promise<boolean>;
}

const readPlaced = record({
  id: textOrNull,
  withdrawId: textOrNull,
  innerTransferId: textOrNull,
  status: integerOrNull,
});

type Placed = ReturnType<typeof readPlaced>;

const A_WHILE = 60_000;
const SECOND = 1000;

const goesTo = (payment: Payment, withdrawal: Withdrawal): boolean =>
  withdrawal.kind === 'chain'
    ? addressWithoutMemo(payment.addressTo, payment.memo) === withdrawal.address &&
      payment.memo === withdrawal.memo
    : payment.toUid === withdrawal.uid;

/** The ids of those records that this withdrawal may have led to, the latest first. */
async function findRecords(withdrawal: Withdrawal, since: number): Promise<string[]> {
  const { kind: channel, coin, amount } = withdrawal;
  // Records tell whole seconds.
  const start = since - SECOND;
  const range = { start: new Date(start), end: new Date(serverNowMs() + A_WHILE) };
  const items = await fetchPayments({ way: 'withdraw', channel, coin, ...range });
  return items
    .filter(({ createdAtTime }) => createdAtTime !== null && createdAtTime * SECOND >= start)
    .filter((payment) => toDecimalOrZero(payment.amount).eq(toDecimalOrZero(amount)))
    .filter((payment) => goesTo(payment, withdrawal))
    .map((payment) => payment.id);
}

const savedAs = (id: string | null) => id !== null && { addressId: sentId(id) };

const labels = (label: string) => ({ addressLabel: label, addressRemark: label, label });

const addressBody = (
  withdrawal: AddressWithdrawal,
  { choices: { save, trust, label }, verdict }: Circumstances,
) => ({
  amount: withdrawal.amount,
  fee: withdrawal.fee,
  symbol: targetOf(withdrawal).symbol,
  displayChainName: withdrawal.network.mainChainName,
  inputAddress: withdrawal.address,
  memo: withdrawal.memo,
  ...savedAs(verdict?.addressId ?? withdrawal.addressId),
  addAddress: save,
  trustAddress: trust,
  trustType: trust ? 1 : (verdict?.trustType ?? 0),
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

/** Whether the exchange would let it go there without proof at this moment. */
async function isTrustedNow(withdrawal: Withdrawal): Promise<boolean> {
  if (withdrawal.kind === 'internal') return withdrawal.isTrusted;
  const body = { ...targetOf(withdrawal) };
  const path = '/spot/api/addr/checkAddrTrust';
  const { data } = await whileLoading(post(path, { body, read: anything }));
  return data === 1;
}

type Refusal = Extract<Outcome, { kind: 'refused' }>;

export type SentWithdrawal = Outcome<Placed> & { readonly id?: string | undefined };

/**
 * Sends what was confirmed, once. Null when the user has given up, and nothing has left. What goes
 * without proof and is refused is sent once more with it, unless no proof would help: whoever gets
 * that refusal tells it.
 */
export async function sendWithdrawal(
  withdrawal: Withdrawal,
  circumstances: Circumstances,
): Promise<SentWithdrawal | null> {
  const session = currentSession();
  const elapsed = sinceTap();
  const { choices, isStillPossible } = circumstances;
  const isFinal = async ({ code }: Refusal) => isLockedCode(code) || !(await isStillPossible());
  const isToAddress = withdrawal.kind === 'chain';
  let found: string | undefined;
  const action: Action<Placed> = {
    key: SENDING,
    path: isToAddress ? '/spot/api/finance/do_withdraw_v3' : '/spot/api/inner_transfer/do_withdraw',
    body: isToAddress ? addressBody(withdrawal, circumstances) : paymentBody(withdrawal, choices),
    read: readPlaced,
    // Whatever else was chosen: records tell no more than this.
    alike: `${withdrawal.amount} ${withdrawal.coin} ${isToAddress ? withdrawal.address : withdrawal.uid}`,
    async find(since) {
      const ids = await findRecords(withdrawal, since);
      found = ids[0];
      return ids;
    },
  };
  const openRecords = () =>
    push('/dwRecordsScreen', { type: 'withdraw', initialIndex: isToAddress ? 0 : 1 });

  const withId = (outcome: Outcome<Placed> | null): SentWithdrawal | null => {
    if (outcome?.kind !== 'placed') return outcome;
    const { withdrawId, innerTransferId, id } = outcome.data ?? {};
    return { ...outcome, id: (isToAddress ? withdrawId : innerTransferId) ?? id ?? found };
  };

  // After a tap that the phone has slept on, only the user's proof lets anything leave.
  const goesWithoutProof =
    choices.save !== true && (await isTrustedNow(withdrawal)) && elapsed() < TOO_LATE;
  if (goesWithoutProof) {
    if (!isCurrent(session)) return null;
    const body = { ...action.body, ...(isToAddress && { validateType: 1 }) };
    const outcome = await sendAndTell({ ...action, body }, { openRecords, onRefused: () => {} });
    if (outcome?.kind !== 'refused' || (await isFinal(outcome))) return withId(outcome);
  }
  if (!isCurrent(session)) return null;
  const guarded = isToAddress ? 'withdrawOnChain' : 'withdrawInternal';
  const proven = { ...action, isTap: !goesWithoutProof };
  return withId(await proveAndSend(guarded, proven, { openRecords, isFinal }));
}
