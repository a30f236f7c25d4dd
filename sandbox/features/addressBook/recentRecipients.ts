import { badParameter, integerField, optionalText } from '../../http/readBody';
import { forSignedIn, type SignedInCall } from '../../http/route';
import { defineAccountState } from '../state';
import { type OutgoingPayment, outgoingPaymentsOf } from '../withdrawals/outgoingPayments';
import { isSameTarget } from '../withdrawals/target';
import { payeeFields, remarkField } from './payees';
import { addressWithMemo, networkSymbolOf, relabel } from './savedAddresses';

/**
 * The user's remarks on recent recipients, and the recipients that they have removed, by id of the
 * withdrawal.
 */
const notesOf = defineAccountState('recent recipients', () => ({
  remarks: new Map<number, string>(),
  removed: new Set<number>(),
}));

const hasSameRecipient = ({ to: one }: OutgoingPayment, { to: other }: OutgoingPayment) =>
  'target' in one
    ? 'target' in other && isSameTarget(one.target, other.target)
    : 'payee' in other && one.payee.identifier === other.payee.identifier;

const MAX_RECIPIENTS = 30;

/** Returns the recent withdrawals, newest first, with only one for each recipient. */
function recentPayments({ exchange, account }: SignedInCall, kind: 'target' | 'payee') {
  const { removed } = notesOf(exchange, account);
  const latest = outgoingPaymentsOf(exchange, account)
    .filter((one) => kind in one.to)
    .toReversed();
  return latest
    .filter((one, index) => latest.findIndex((other) => hasSameRecipient(one, other)) === index)
    .filter(({ id }) => !removed.has(id))
    .slice(0, MAX_RECIPIENTS);
}

const remarkOf = ({ exchange, account }: SignedInCall, { id }: OutgoingPayment) =>
  notesOf(exchange, account).remarks.get(id) ?? '';

const addresses = (call: SignedInCall) =>
  recentPayments(call, 'target').flatMap((one) => {
    if (!('target' in one.to)) return [];
    const { target } = one.to;
    return {
      id: one.id,
      symbol: networkSymbolOf(call.exchange, target),
      address: addressWithMemo(target),
      memo: target.memo,
      displayChainName: target.network,
      amount: one.amount.toString(),
      remark: remarkOf(call, one),
      ctime: one.time,
      mtime: one.updatedAt,
    };
  });

const users = (call: SignedInCall) =>
  recentPayments(call, 'payee').flatMap((one) => {
    if (!('payee' in one.to)) return [];
    const { payee } = one.to;
    return {
      id: one.id,
      toUid: Number(payee.account.uid),
      remark: remarkOf(call, one),
      transferTime: new Date(one.time).toISOString(),
      ...payeeFields(call, payee),
    };
  });

function readPayment(
  { exchange, account }: SignedInCall,
  fields: Record<string, unknown>,
): OutgoingPayment {
  const id = integerField(fields, 'id');
  const payment = outgoingPaymentsOf(exchange, account).find((one) => one.id === id);
  if (!payment) throw badParameter('id');
  return payment;
}

function remark(call: SignedInCall) {
  const { exchange, account, body } = call;
  const { id, to } = readPayment(call, body);
  const text = 'target' in to ? (optionalText(body, 'remark') ?? '') : remarkField(body);
  notesOf(exchange, account).remarks.set(id, text);
  if ('target' in to) relabel(exchange, account, to.target, text);
  return true;
}

const removeBy = (source: 'body' | 'query') => (call: SignedInCall) => {
  notesOf(call.exchange, call.account).removed.add(readPayment(call, call[source]).id);
  return true;
};

const TO_ADDRESSES = '/spot/api/addr/recent_withdraw_address';
const TO_USERS = '/spot/api/inner_transfer/recent_withdraw';

export const recentRecipientRoutes = [
  forSignedIn('GET', `${TO_ADDRESSES}_list`, addresses),
  forSignedIn('POST', `${TO_ADDRESSES}/edit`, remark),
  forSignedIn('POST', `${TO_ADDRESSES}/delete`, removeBy('body')),
  forSignedIn('GET', `${TO_USERS}_list`, users),
  forSignedIn('POST', `${TO_USERS}/edit`, remark),
  forSignedIn('POST', `${TO_USERS}/delete`, removeBy('query')),
];
