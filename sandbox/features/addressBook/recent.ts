import { badParameter, integerField, optionalText } from '../../http/readBody';
import { forSignedIn, type SignedInCall } from '../../http/route';
import { defineAccountState } from '../state';
import { type OutgoingPayment, outgoingPaymentsOf } from '../withdrawals/outgoingPayments';
import { isSameTarget } from '../withdrawals/target';
import { payeeFields, remarkField } from './payees';
import { networkSymbolOf, relabel, withMemo } from './savedAddresses';

/**
 * The user's remarks on recent recipients, and the recipients that they have removed, by id of the
 * withdrawal.
 */
const notesOf = defineAccountState('recent departures', () => ({
  remarks: new Map<number, string>(),
  removed: new Set<number>(),
}));

const goesTheSameWay = ({ to: one }: OutgoingPayment, { to: other }: OutgoingPayment) =>
  'target' in one
    ? 'target' in other && isSameTarget(one.target, other.target)
    : 'payee' in other && one.payee.named === other.payee.named;

const MOST_PAYEES = 30;

/** Returns the recent withdrawals, newest first, with only one for each recipient. */
function recentOnes({ exchange, account }: SignedInCall, kind: 'target' | 'payee') {
  const { removed } = notesOf(exchange, account);
  const latest = outgoingPaymentsOf(exchange, account)
    .filter((one) => kind in one.to)
    .toReversed();
  return latest
    .filter((one, place) => latest.findIndex((other) => goesTheSameWay(one, other)) === place)
    .filter(({ id }) => !removed.has(id))
    .slice(0, MOST_PAYEES);
}

const remarkOf = ({ exchange, account }: SignedInCall, { id }: OutgoingPayment) =>
  notesOf(exchange, account).remarks.get(id) ?? '';

const addresses = (call: SignedInCall) =>
  recentOnes(call, 'target').flatMap((one) => {
    if (!('target' in one.to)) return [];
    const { target } = one.to;
    return {
      id: one.id,
      symbol: networkSymbolOf(call.exchange, target),
      address: withMemo(target),
      memo: target.memo,
      displayChainName: target.network,
      amount: one.amount.toString(),
      remark: remarkOf(call, one),
      ctime: one.time,
      mtime: one.updatedAt,
    };
  });

const users = (call: SignedInCall) =>
  recentOnes(call, 'payee').flatMap((one) => {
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

function known(
  { exchange, account }: SignedInCall,
  fields: Record<string, unknown>,
): OutgoingPayment {
  const id = integerField(fields, 'id');
  const departure = outgoingPaymentsOf(exchange, account).find((one) => one.id === id);
  if (!departure) throw badParameter('id');
  return departure;
}

function remark(call: SignedInCall) {
  const { exchange, account, body } = call;
  const { id, to } = known(call, body);
  const text = 'target' in to ? (optionalText(body, 'remark') ?? '') : remarkField(body);
  notesOf(exchange, account).remarks.set(id, text);
  if ('target' in to) relabel(exchange, account, to.target, text);
  return true;
}

const removeBy = (where: 'body' | 'query') => (call: SignedInCall) => {
  notesOf(call.exchange, call.account).removed.add(known(call, call[where]).id);
  return true;
};

const TO_ADDRESSES = '/spot/api/addr/recent_withdraw_address';
const TO_USERS = '/spot/api/inner_transfer/recent_withdraw';

export const recentRoutes = [
  forSignedIn('GET', `${TO_ADDRESSES}_list`, addresses),
  forSignedIn('POST', `${TO_ADDRESSES}/edit`, remark),
  forSignedIn('POST', `${TO_ADDRESSES}/delete`, removeBy('body')),
  forSignedIn('GET', `${TO_USERS}_list`, users),
  forSignedIn('POST', `${TO_USERS}/edit`, remark),
  forSignedIn('POST', `${TO_USERS}/delete`, removeBy('query')),
];
