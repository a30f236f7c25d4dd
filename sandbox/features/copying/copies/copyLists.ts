/*
 * Answers a follower's read requests: profit totals, the settings of a copy, lists of copies, and
 * lists of positions and balance changes. A handler takes the signed-in call, finds the user's
 * copies through `copiesOf` or the helpers of `readCopy`, and turns them into plain records whose
 * amounts are text. `resultOf` adds up profits both for totals and for a single row of
 * `listCopies`. The three item lists share `listOf`, which flattens the copies of one trader into
 * a single list before cutting out a page.
 */
import { netProfit, totalProfit } from '@/lib/copying';
import type { Decimal } from '@/lib/decimal';
import { inLanguage } from '../../../http/inLanguage';
import { optionalText } from '../../../http/readBody';
import { readPage } from '../../../http/readPage';
import type { SignedInCall } from '../../../http/route';
import { sumOf } from '../../../ledger/sumOf';
import { TRANSACTION_TYPES, transactionCodeOf } from '../../futures/records/transactions';
import { leaderAvatarUrlOf } from '../leaders/leaderAvatarUrlOf';
import {
  copyHistoryPositionRecord,
  copyPositionRecord,
  positionsWithClosings,
} from '../positionRecords';
import { type Copy, copiesOf } from './Copy';
import { copiesOfLeader, latestCopyOfLeader } from './readCopy';

/** Returns the total profit and loss of several copies, with the field names of the response. */
function resultOf(copies: readonly Copy[]) {
  // `totalProfit` and `netProfit` take this whole object, so its keys have to keep the names they
  // read.
  const result = {
    realised: sumOf(copies, ({ realised }) => realised),
    unrealised: sumOf(copies, ({ unrealised }) => unrealised),
    profitShare: sumOf(copies, ({ profitShare }) => profitShare),
  };
  // An amount that is null stays null in the response instead of turning into "0".
  const text = (amount: Decimal | null) => amount?.toString() ?? null;
  return {
    realizedPnl: text(result.realised),
    unrealizedPnl: text(result.unrealised),
    totalPnl: text(totalProfit(result)),
    netPnl: text(netProfit(result)),
    profitShareAmount: text(result.profitShare),
  };
}

/**
 * With `leaderUid`, returns the result of the running copy of that trader, or of all ended ones if
 * none is running. Without it, returns the result of all copies.
 */
export function getCopyProfit(call: SignedInCall) {
  // The test is for truthiness, so an empty `leaderUid` counts as none.
  if (!optionalText(call.query, 'leaderUid')) {
    return resultOf(copiesOf(call.exchange, call.account));
  }
  const copies = copiesOfLeader(call, call.query);
  // A running copy hides the ended ones: with two ended copies and one running, only the running
  // one counts; once that ends too, all three are added up.
  const running = copies.filter(({ isRunning }) => isRunning);
  return resultOf(running.length > 0 ? running : copies);
}

/**
 * Takes the newest copy whether it still runs or has ended, so the settings of an ended copy can
 * still be read. Returns null if the user has never copied this trader.
 */
export function getCopySettings(call: SignedInCall) {
  const copy = latestCopyOfLeader(call, call.body);
  if (!copy) return null;
  const { pairs, followsNewPairs, ratios } = copy.settings;
  // `followAmount` is the principal, while `subAccountBalance` is the current balance, so the two
  // can differ. The ratios are sent as text and the switch as 1 or 0.
  return {
    followMode: 'SMART_MODE',
    followAmount: copy.principal.toString(),
    followPairs: pairs,
    takeProfitRatio: String(ratios.takeProfit),
    stopLossRatio: String(ratios.stopLoss),
    subAccountBalance: copy.balance.toString(),
    autoFollowNewPairs: Number(followsNewPairs),
  };
}

/**
 * `endedAt` is nullish while a copy runs, so one comparison serves both lists.
 */
const lastChangeOf = ({ startedAt, endedAt }: Copy) => endedAt ?? startedAt;

/** Newest first: running copies by start time, ended ones by end time. */
export const listCopies = (state: 'running' | 'ended') => (call: SignedInCall) => {
  const { exchange, account, query } = call;
  // The reversal matters for ties. The copies come oldest first and `toSorted` is stable, so
  // copies with equal times stay newest first. Both methods return new arrays and leave the source
  // as it is.
  const found = copiesOf(exchange, account)
    .filter(({ isRunning }) => isRunning === (state === 'running'))
    .toReversed()
    .toSorted((one, other) => lastChangeOf(other) - lastChangeOf(one));
  // `total` counts the matches before paging, so it doesn't depend on the page asked for.
  return {
    total: found.length,
    list: readPage(query)
      .of(found)
      .map((copy) => ({
        leaderUid: copy.leader.uid,
        leaderNickName: copy.leader.profile.nickName,
        leaderAvatar: leaderAvatarUrlOf(call, copy.leader),
        strategyType: 'SMART_MODE',
        strategyTypeDesc: inLanguage(call, { en: 'Smart copy', zh: '智能跟单' }),
        followDays: copy.days,
        ...resultOf([copy]),
      })),
  };
};

/**
 * Creates a handler that lists items from all the user's copies of one lead trader, newest copy
 * first.
 */
const listOf =
  <Item>(
    itemsOf: (copy: Copy) => readonly Item[],
    recordOf: (item: Item, copy: Copy, call: SignedInCall) => object,
  ) =>
  (call: SignedInCall) => {
    // Only the copies are reversed here; the order inside a copy is up to `itemsOf`. If an older
    // copy has items a1 and a2 and a newer one has b1, the result is b1, a1, a2. Each item keeps
    // its copy beside it because `recordOf` needs both.
    const items = copiesOfLeader(call, call.query)
      .toReversed()
      .flatMap((copy) => itemsOf(copy).map((item) => ({ copy, item })));
    // `recordOf` runs only for the items of the requested page, after `total` is taken from the
    // full list.
    return {
      total: items.length,
      list: readPage(call.query)
        .of(items)
        .map(({ copy, item }) => recordOf(item, copy, call)),
    };
  };

/**
 * `toReversed` copies the array, so the futures account keeps its own order of positions.
 */
export const listCopyPositions = listOf(
  ({ futuresAccount }) => futuresAccount.positions.toReversed(),
  (position, { futuresAccount }) => copyPositionRecord(futuresAccount, position),
);

/**
 * Unlike the open positions, these aren't reversed here: they keep the order that
 * `positionsWithClosings` gives them.
 */
export const listCopyHistoryPositions = listOf(
  ({ futuresAccount }) => positionsWithClosings(futuresAccount),
  copyHistoryPositionRecord,
);

/** Code for profit shares. `TRANSACTION_TYPES` lacks it, because only copies pay them. */
const PROFIT_SHARE = 14;
/**
 * Stands in for the table entry that this code doesn't have.
 */
const PROFIT_SHARE_NAME = { en: 'Profit share', zh: '带单分润' };

/** Lists all changes to the balance of a copy, newest first. */
export const listCopyTransactions = listOf(
  ({ leader, account }) => leader.exchange.ledger.recordsOf(account).toReversed(),
  (record, { futuresAccount }, call) => {
    const { time, coin, amount, balance, reference } = record;
    // `reference` may hold the id of an order or of a position. Transfers and profit shares carry
    // the uid of the copy's account instead, so normally neither search finds anything and
    // `contract` is null.
    const order = futuresAccount.orders.find(({ id }) => id === reference);
    // Closed positions are searched too, because a record stays in the ledger after its position
    // is closed. Their ids are turned into text to be comparable with `reference`.
    const position = [...futuresAccount.positions, ...futuresAccount.closedPositions].find(
      ({ id }) => String(id) === reference,
    );
    // The kind is tested first, so `transactionCodeOf` is never asked about a profit share.
    const senceType = record.kind === 'profit share' ? PROFIT_SHARE : transactionCodeOf(record);
    // The name is the second element of a table entry. A code without an entry gives undefined,
    // and `sence` is then null.
    const name = senceType === PROFIT_SHARE ? PROFIT_SHARE_NAME : TRANSACTION_TYPES[senceType]?.[1];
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
