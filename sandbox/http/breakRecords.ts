type Data = Record<string, unknown>;

const HUGE = 9_007_199_254_740_991;

/** Replaces fields of some records. null replaces the whole record, undefined removes a field. */
function breakFields(records: unknown, changes: Record<string, Data | null>) {
  const entries = records as Record<string, Data | null>;
  for (const [name, change] of Object.entries(changes)) {
    if (name in entries) entries[name] = change && { ...entries[name], ...change };
  }
}

function breakOrders(data: Data) {
  const orders = data.orderList as Data[];
  if (orders[0]) orders.unshift({ ...orders[0], id: '1', side: 'SIDEWAYS', volume: 'many' });
  orders.unshift(null as never, { id: '2' });
}

const breakPurchases = ({ orderList }: { orderList: unknown[] }) =>
  orderList.unshift(null, { sequence: '1', totalPrice: '5' }, { coinSymbol: 7 });

const breakProducts = (products: Data[]) =>
  products.unshift(
    null as never,
    { ...products[0], id: undefined, positionId: undefined },
    { ...products[0], id: 'odd', positionId: 'odd', productType: 'flexible' },
    { ...products[0], id: 'poor', productName: 'Poor', positionId: 'poor', annualRate: 'high' },
  );

const breakCoins = ({ allCoinMap }: Data) =>
  breakFields(allCoinMap, {
    XRP: { normal_balance: 'many', allBalance: null },
    DOGE: null,
    ADA: { normal_balance: undefined, coinName: undefined },
  });

const breakCopyingList = ({ list }: { list: unknown[] }) =>
  list.unshift(null, { uid: {}, side: 7 });

const INVALID_PAYMENTS = [null, {}, { id: '7', symbol: {}, amount: 'many', createdAtTime: 'soon' }];

const breakPayments = ({ financeList }: { financeList: unknown[] }) =>
  financeList.unshift(...INVALID_PAYMENTS);

const breakCardRecords = ({ records }: { records: Data[] }) =>
  records.unshift(null as never, 'record' as never, 7 as never);

const COPYING_LISTS = [
  'leader/list',
  'leader/current/position',
  'leader/history/position',
  'leader/followers',
  'follower/contract/current/list',
  'follower/contract/history/list',
  'follower/contract/current/position',
  'follower/contract/history/position',
  'follower/contract/capital/flow',
];

/** Faults by path. Each one damages or adds some records, and leaves the others valid. */
const FAULTS: Readonly<Record<string, (data: never) => void>> = {
  '/spot/api/common/public_info_v7': ({ market }: { market: Data }) => {
    breakFields((market.market as Data).USDT, {
      XRPUSDT: { price: -1, depth: 7 },
      DOGEUSDT: null,
      ADAUSDT: { price: HUGE, volume: HUGE },
      TRXUSDT: { symbol: undefined, name: undefined },
    });
    breakFields(market.coinList, { XRP: { icon: 7, sort: 'first' }, DOGE: null });
  },
  '/futures/api/common/public_info_v2': ({ contractList }: { contractList: Data[] }) => {
    const lastIndex = contractList.length - 1;
    breakFields(contractList, {
      [lastIndex]: null,
      [lastIndex - 1]: { symbol: undefined, multiplier: 'small' },
      [lastIndex - 2]: { multiplier: 0, coinResultVo: null },
    });
  },
  '/spot/api/common/user_info': (data: Data) =>
    Object.assign(data, { tokenExpireHour: 'long', regTime: undefined, inviteUrl: 7 }),
  '/spot/api/finance/v4/account_balance': breakCoins,
  '/spot/api/finance/v4/account_balance/all': breakCoins,
  '/spot/api/order/list/new/all': breakOrders,
  '/spot/api/order/entrust_history/new': breakOrders,
  '/spot/api/order/otc/unfinished': breakPurchases,
  '/spot/api/order/otc/complete': breakPurchases,
  '/spot/api/record/new_deposit_list': breakPayments,
  '/spot/api/record/new_withdraw_list': breakPayments,
  '/futures/api/record/get_transaction_list_v2': ({ transactions }: { transactions: unknown[] }) =>
    transactions.unshift(...INVALID_PAYMENTS),
  '/funding/api/rededi/v2/user/cardList': breakCardRecords,
  '/funding/api/rededi/v2/user/cardAuthTransaction': breakCardRecords,
  '/funding/api/rededi/v2/user/cardRechargeRecordList': breakCardRecords,
  '/api/earn/product/hot': breakProducts,
  '/api/earn/position/list': breakProducts,
  ...Object.fromEntries(COPYING_LISTS.map((name) => [`/follow/${name}`, breakCopyingList])),
  '/spot/api/index-market/tabs': (tabs: Data[]) => tabs.push({ ...tabs[1] }, { id: 'first' }),
};

/** Returns a copy with some invalid records, or null if `FAULTS` has none for this path. */
export function breakRecords(path: string, data: unknown): unknown {
  const fault = FAULTS[path];
  if (!fault) return null;
  const copy = structuredClone(data);
  fault(copy as never);
  return copy;
}
