/*
 * Derives each user's recent recipients from their outgoing payments instead of storing a list of
 * its own. The only state kept here is a set of notes per account, holding remarks and removals
 * keyed by payment ID. Both list handlers go through the same selection of payments and then add
 * the remarks, while the edit and delete handlers first look up the payment by ID and then change
 * the notes. Editing the remark of an address also changes the label of the matching entry in the
 * address book.
 */
import { badParameter, integerField, optionalText } from '../../http/readBody';
import { forSignedIn, type SignedInCall } from '../../http/route';
import { defineAccountState } from '../state';
import { type OutgoingPayment, outgoingPaymentsOf } from '../withdrawals/outgoingPayments';
import { isSameTarget } from '../withdrawals/target';
import { payeeFields, remarkField } from './payees';
import { addressWithMemo, networkSymbolOf, relabel } from './savedAddresses';

/**
 * The user's remarks on recent recipients, and the recipients that they have removed from the list,
 * by the ID of the withdrawal.
 */
const notesOf = defineAccountState('recent recipients', () => ({
  remarks: new Map<number, string>(),
  removed: new Set<number>(),
}));

/** Compares the addresses (`target`) or the users (`payee`) that received the withdrawals. */
const hasSameRecipient = ({ to: one }: OutgoingPayment, { to: other }: OutgoingPayment) =>
  'target' in one
    ? 'target' in other && isSameTarget(one.target, other.target)
    : 'payee' in other && one.payee.identifier === other.payee.identifier;

const MAX_RECIPIENTS = 30;

/** Returns the recent withdrawals, newest first, with only one for each recipient. */
function recentPayments({ exchange, account }: SignedInCall, kind: 'target' | 'payee') {
  // Payments to the same recipient are merged before removals are applied. With payments 3 to A, 2
  // to B and 1 to A, merging keeps 3 and 2, so removing 3 hides A completely. In the opposite
  // order, payment 1 would bring A back. A later payment to A has a new ID and lists A again.
  const { removed } = notesOf(exchange, account);
  const latest = outgoingPaymentsOf(exchange, account)
    .filter((payment) => kind in payment.to)
    .toReversed();
  return latest
    .filter(
      (payment, index) => latest.findIndex((other) => hasSameRecipient(payment, other)) === index,
    )
    .filter(({ id }) => !removed.has(id))
    .slice(0, MAX_RECIPIENTS);
}

/**
 * Remarks belong to one payment, so a newer payment to the same recipient starts with an empty
 * remark here.
 */
const remarkOf = ({ exchange, account }: SignedInCall, { id }: OutgoingPayment) =>
  notesOf(exchange, account).remarks.get(id) ?? '';

const listAddresses = (call: SignedInCall) =>
  recentPayments(call, 'target').flatMap((payment) => {
    // Only narrows the type, because the selection above has already dropped payments of the other
    // kind.
    if (!('target' in payment.to)) return [];
    const { target } = payment.to;
    return {
      id: payment.id,
      symbol: networkSymbolOf(call.exchange, target),
      address: addressWithMemo(target),
      memo: target.memo,
      displayChainName: target.network,
      amount: payment.amount.toString(),
      remark: remarkOf(call, payment),
      ctime: payment.time,
      mtime: payment.updatedAt,
    };
  });

const listUsers = (call: SignedInCall) =>
  recentPayments(call, 'payee').flatMap((payment) => {
    if (!('payee' in payment.to)) return [];
    const { payee } = payment.to;
    return {
      id: payment.id,
      toUid: Number(payee.account.uid),
      remark: remarkOf(call, payment),
      transferTime: new Date(payment.time).toISOString(),
      ...payeeFields(call, payee),
    };
  });

function readPayment(
  { exchange, account }: SignedInCall,
  fields: Record<string, unknown>,
): OutgoingPayment {
  const id = integerField(fields, 'id');
  // Searches only the payments of the signed-in account, so the ID of another account's payment is
  // refused. Removed payments are still found.
  const payment = outgoingPaymentsOf(exchange, account).find((outgoing) => outgoing.id === id);
  if (!payment) throw badParameter('id');
  return payment;
}

function editRemark(call: SignedInCall) {
  const { exchange, account, body } = call;
  const { id, to } = readPayment(call, body);
  // Read before anything is stored, so a refused remark leaves the notes unchanged. For an
  // address, a missing remark becomes an empty text, which clears the old one and also the saved
  // label.
  const text = 'target' in to ? (optionalText(body, 'remark') ?? '') : remarkField(body);
  notesOf(exchange, account).remarks.set(id, text);
  if ('target' in to) relabel(exchange, account, to.target, text);
  return true;
}

/** The request contains the ID of the withdrawal in its body or in its query. */
const removeByIdIn = (source: 'body' | 'query') => (call: SignedInCall) => {
  // Hides the payment from the list but leaves the payment itself alone. Removing it twice has no
  // further effect.
  notesOf(call.exchange, call.account).removed.add(readPayment(call, call[source]).id);
  return true;
};

const RECENT_ADDRESSES_PATH = '/spot/api/addr/recent_withdraw_address';
const RECENT_PAYEES_PATH = '/spot/api/inner_transfer/recent_withdraw';

export const recentRecipientRoutes = [
  forSignedIn('GET', `${RECENT_ADDRESSES_PATH}_list`, listAddresses),
  forSignedIn('POST', `${RECENT_ADDRESSES_PATH}/edit`, editRemark),
  forSignedIn('POST', `${RECENT_ADDRESSES_PATH}/delete`, removeByIdIn('body')),
  forSignedIn('GET', `${RECENT_PAYEES_PATH}_list`, listUsers),
  forSignedIn('POST', `${RECENT_PAYEES_PATH}/edit`, editRemark),
  forSignedIn('POST', `${RECENT_PAYEES_PATH}/delete`, removeByIdIn('query')),
];
