import { TOP_UP_FILTER_STATES, TOP_UP_STATE, TOP_UP_TYPE, type TopUpState } from '@/lib/cards';
import type { Decimal } from '@/lib/decimal';
import { inLanguage, type ServerText } from '../../http/inLanguage';
import { badParameter, dateField, integerField, optionalText } from '../../http/readBody';
import { readPage } from '../../http/readPage';
import type { Call, SignedInCall } from '../../http/route';
import { ZERO } from '../../ledger/sumOf';
import { TETHER } from '../../markets/coins';
import { type Card, findRequestedCard } from './cards';
import type { Payment } from './payments';
import { topUpOrderNumber } from './topUps';

const PAYMENT_STATES: Readonly<Record<Payment['state'], ServerText>> = {
  authorized: { en: 'Authorized', zh: '已授权' },
  succeed: { en: 'Completed', zh: '成功' },
  failed: { en: 'Declined', zh: '失败' },
};

const NOTES: Readonly<Partial<Record<Payment['type'], ServerText>>> = {
  verification: { en: 'Check of the card', zh: '绑卡验证' },
  maintain_fee: { en: 'Monthly fee', zh: '卡片月费' },
  payout: { en: 'Returned to the spot account', zh: '余额已退回现货账户' },
};

/** Records show the payout of a cancelled card as a reversal. */
const typeOfPayment = ({ type }: Payment) => (type === 'payout' ? 'Void' : type);

const tradeNo = (payment: Payment | null) => (payment ? `P${payment.id}` : '');
const dateText = (time: number) => new Date(time).toISOString();

export function paymentRecord(call: Call, payment: Payment) {
  const { type, amount, currency, dollars, fee, crossBorderFee, state, isCredit } = payment;
  const note = payment.reason ?? NOTES[type];
  const cardCurrency = 'USD';
  return {
    tradeNo: tradeNo(payment),
    originTradeNo: tradeNo(payment.refundedPayment),
    amount: amount.toString(),
    currency,
    authorizedAmount: amount.toString(),
    authorizedCurrency: currency,
    fee: fee.toString(),
    feeCurrency: cardCurrency,
    crossBoardFee: crossBorderFee.toString(),
    crossBoardFeeCurrency: cardCurrency,
    settleAmount: state === 'failed' ? '0' : dollars.toString(),
    settleCurrency: cardCurrency,
    merchantName: payment.merchant,
    type: typeOfPayment(payment),
    description: note ? inLanguage(call, note) : '',
    status: state,
    statusStr: inLanguage(call, PAYMENT_STATES[state]),
    createTime: dateText(payment.time),
    amountSign: state === 'failed' ? 0 : isCredit ? 2 : 1,
  };
}

/**
 * Returns a filter for a comma-separated list such as "auth,refund". Without a list, all values
 * match.
 */
function listFilter(body: Record<string, unknown>, name: string): (value: string) => boolean {
  const names = optionalText(body, name)?.split(',');
  return (value) => !names || names.includes(value);
}

function timeFilter(body: Record<string, unknown>) {
  const readTime = (name: string, defaultTime: number) =>
    optionalText(body, name) === null ? defaultTime : dateField(body, name);
  const [start, end] = [readTime('startTime', 0), readTime('endTime', Number.POSITIVE_INFINITY)];
  return ({ time }: { readonly time: number }) => time >= start && time <= end;
}

const newestFirst = <Item extends { readonly time: number }>(items: readonly Item[]) =>
  items.toReversed().sort((one, other) => other.time - one.time);

/** Handles `POST …/user/cardAuthTransaction`. */
export function paymentRecords(call: SignedInCall) {
  const { body } = call;
  const page = readPage(body, { numberField: 'pageNum' });
  const [matchesType, matchesState, matchesTime] = [
    listFilter(body, 'type'),
    listFilter(body, 'status'),
    timeFilter(body),
  ];
  const found = newestFirst(findRequestedCard(call).payments).filter(
    (payment) =>
      matchesType(typeOfPayment(payment)) && matchesState(payment.state) && matchesTime(payment),
  );
  const records = page.of(found).map((payment) => paymentRecord(call, payment));
  return { current: page.number, total: found.length, records };
}

const TOP_UP_STATES: Readonly<Record<TopUpState, ServerText>> = {
  [TOP_UP_STATE.underReview]: { en: 'Under review', zh: '充值审核中' },
  [TOP_UP_STATE.refused]: { en: 'Refused', zh: '充值失败' },
  [TOP_UP_STATE.approved]: { en: 'In progress', zh: '处理中' },
  [TOP_UP_STATE.inProgress]: { en: 'In progress', zh: '处理中' },
  [TOP_UP_STATE.done]: { en: 'Completed', zh: '充值成功' },
  [TOP_UP_STATE.failed]: { en: 'Failed', zh: '充值失败' },
  [TOP_UP_STATE.cancelled]: { en: 'Reversed', zh: '充值已撤回' },
};

interface TopUpLine {
  readonly orderNo: string;
  /** Whether this is the opening fee, the price of the card. It isn't credited to the card. */
  readonly isOpeningFee: boolean;
  readonly time: number;
  readonly amount: Decimal;
  readonly fee: Decimal;
  readonly state: TopUpState;
  readonly reason: ServerText | null;
}

/** Returns the top-ups and the opening fee of a card, latest first. */
export function topUpLines({ topUps }: Card): readonly TopUpLine[] {
  const lines = topUps.flatMap((topUp, index): TopUpLine[] => {
    const { time, costs, reason } = topUp;
    const isFirst = index === 0;
    // The first top-up is reviewed with the application. It is shown as approved, because the user
    // can't cancel it separately.
    const state =
      isFirst && topUp.state === TOP_UP_STATE.underReview ? TOP_UP_STATE.approved : topUp.state;
    const { amount, fee, price } = costs;
    const [orderNo, shared] = [topUpOrderNumber(topUp), { time, state, reason }];
    const lines = [
      { ...shared, orderNo: `${orderNo}F`, isOpeningFee: true, amount: price, fee: ZERO },
      { ...shared, orderNo, isOpeningFee: false, amount, fee },
    ];
    return lines.filter((line) => line.amount.gt(0));
  });
  return newestFirst(lines);
}

const typeOfTopUpLine = ({ isOpeningFee }: TopUpLine) =>
  isOpeningFee ? TOP_UP_TYPE.openingFee : TOP_UP_TYPE.topUp;

export const topUpRecord = (call: Call, line: TopUpLine) => ({
  merchantOrderNo: line.orderNo,
  type: typeOfTopUpLine(line),
  rechargeTime: dateText(line.time),
  rechargeAmount: line.amount.toString(),
  fee: line.fee.toString(),
  paymentCoinSymbol: TETHER.name,
  status: String(line.state),
  statusStr: inLanguage(call, TOP_UP_STATES[line.state]),
  remark: line.reason ? inLanguage(call, line.reason) : '',
});

function stateFilter(body: Record<string, unknown>): (state: TopUpState) => boolean {
  const names = optionalText(body, 'status')?.split(',');
  if (!names) return () => true;
  const states = names.flatMap((name): readonly TopUpState[] => {
    if (!Object.hasOwn(TOP_UP_FILTER_STATES, name)) throw badParameter('status');
    return TOP_UP_FILTER_STATES[name as keyof typeof TOP_UP_FILTER_STATES];
  });
  return (state) => states.includes(state);
}

/** Handles `POST …/user/cardRechargeRecordList`. */
export function topUpRecords(call: SignedInCall) {
  const { body } = call;
  const page = readPage(body, { numberField: 'pageNum' });
  const type = integerField(body, 'type', 0);
  const [matchesState, matchesTime] = [stateFilter(body), timeFilter(body)];
  const found = topUpLines(findRequestedCard(call)).filter(
    (line) =>
      (type === 0 || typeOfTopUpLine(line) === type) &&
      matchesState(line.state) &&
      matchesTime(line),
  );
  const records = page.of(found).map((line) => topUpRecord(call, line));
  return { current: page.number, total: found.length, records };
}
