import { netProfit, totalProfit } from '@/lib/copying';
import type { Decimal } from '@/lib/decimal';
import { inLanguage } from '../../../http/inLanguage';
import { optionalText } from '../../../http/readBody';
import { readPage } from '../../../http/readPage';
import type { SignedInCall } from '../../../http/route';
import { sumOf } from '../../../ledger/sumOf';
import { codeOf, SCENES } from '../../futures/records/transactions';
import { avatarOf } from '../leaders/avatarOf';
import { copiedPosition, copyHistoryRecord, endedPositions } from '../positionRecords';
import { type Copy, copiesOf } from './Copy';
import { copiesNamed, copyNamed } from './readCopy';

/** What copies have brought, as the app names it. */
function resultOf(copies: readonly Copy[]) {
  const result = {
    realised: sumOf(copies, ({ realised }) => realised),
    unrealised: sumOf(copies, ({ unrealised }) => unrealised),
    profitShare: sumOf(copies, ({ profitShare }) => profitShare),
  };
  const text = (amount: Decimal | null) => amount?.toString() ?? null;
  return {
    realizedPnl: text(result.realised),
    unrealizedPnl: text(result.unrealised),
    totalPnl: text(totalProfit(result)),
    netPnl: text(netProfit(result)),
    profitShareAmount: text(result.profitShare),
  };
}

/** Of the copy of one lead trader that runs, or else of those that have ended; without him of all. */
export function copyResult(call: SignedInCall) {
  if (!optionalText(call.query, 'leaderUid')) {
    return resultOf(copiesOf(call.exchange, call.account));
  }
  const copies = copiesNamed(call, call.query);
  const running = copies.filter(({ isRunning }) => isRunning);
  return resultOf(running.length > 0 ? running : copies);
}

export function copySettings(call: SignedInCall) {
  const copy = copyNamed(call, call.body);
  if (!copy) return null;
  const { pairs, followsNew, ratios } = copy.settings;
  return {
    followMode: 'SMART_MODE',
    followAmount: copy.principal.toString(),
    followPairs: pairs,
    takeProfitRatio: String(ratios.takeProfit),
    stopLossRatio: String(ratios.stopLoss),
    subAccountBalance: copy.balance.toString(),
    autoFollowNewPairs: Number(followsNew),
  };
}

const latestOf = ({ startedAt, endedAt }: Copy) => endedAt ?? startedAt;

/** The latest first. */
export const listCopies = (isRunning: boolean) => (call: SignedInCall) => {
  const { exchange, account, query } = call;
  const found = copiesOf(exchange, account)
    .filter((copy) => copy.isRunning === isRunning)
    .toReversed()
    .toSorted((one, other) => latestOf(other) - latestOf(one));
  return {
    total: found.length,
    list: readPage(query)
      .of(found)
      .map((copy) => ({
        leaderUid: copy.leader.uid,
        leaderNickName: copy.leader.profile.nickName,
        leaderAvatar: avatarOf(call, copy.leader),
        strategyType: 'SMART_MODE',
        strategyTypeDesc: inLanguage(call, { en: 'Smart copy', zh: '智能跟单' }),
        followDays: copy.days,
        ...resultOf([copy]),
      })),
  };
};

/** From all copies of one lead trader, what the latest one has done first. */
const listOf =
  <Item>(
    itemsOf: (copy: Copy) => readonly Item[],
    recordOf: (item: Item, copy: Copy, call: SignedInCall) => object,
  ) =>
  (call: SignedInCall) => {
    const items = copiesNamed(call, call.query)
      .toReversed()
      .flatMap((copy) => itemsOf(copy).map((item) => ({ copy, item })));
    return {
      total: items.length,
      list: readPage(call.query)
        .of(items)
        .map(({ copy, item }) => recordOf(item, copy, call)),
    };
  };

export const copyPositions = listOf(
  ({ desk }) => desk.positions.toReversed(),
  (position, { desk }) => copiedPosition(desk, position),
);

export const copyHistory = listOf(({ desk }) => endedPositions(desk), copyHistoryRecord);

/** Only copies pay it. */
const PROFIT_SHARE = 14;
const PROFIT_SHARE_NAME = { en: 'Profit share', zh: '带单分润' };

/** All that has moved the money of a copy, the latest first. */
export const copyMoneyFlow = listOf(
  ({ leader, account }) => leader.exchange.ledger.recordsOf(account).toReversed(),
  (record, { desk }, call) => {
    const { time, coin, amount, balance, reference } = record;
    const order = desk.orders.find(({ id }) => id === reference);
    const position = [...desk.positions, ...desk.closed].find(({ id }) => String(id) === reference);
    const senceType = record.kind === 'profit share' ? PROFIT_SHARE : codeOf(record);
    const name = senceType === PROFIT_SHARE ? PROFIT_SHARE_NAME : SCENES[senceType]?.[1];
    return {
      timestamp: time,
      currency: coin,
      contract: (order ?? position)?.contract.symbol ?? null,
      senceType,
      sence: name ? inLanguage(call, name) : null,
      changeAmount: amount.toString(),
      balance: balance.toString(),
    };
  },
);
