import { readPage } from '../../http/readPage';
import { forSignedIn, post, type SignedInCall } from '../../http/route';
import { ZERO } from '../../ledger/sumOf';
import { todayProfit } from '../assets/accounts/dayProfits';
import { moneyText, worthOf } from '../assets/accounts/worth';
import type { SandboxFeature } from '../Feature';
import { futuresAccountRecords } from './account/accountRecord';
import { availableOf, balanceOf } from './account/money';
import {
  editDisplayMode,
  editLeverage,
  editMarginMode,
  editPageConfig,
  feeRates,
  riskLadder,
  userConfig,
} from './account/settings';
import { findRequestedContract, isMarginCoin } from './contracts';
import { futuresAccountOf } from './FuturesAccount';
import { cancelOrders } from './orders/cancelOrders';
import { changeOrder, changePlannedOrder } from './orders/changeOrder';
import { createOrder } from './orders/createOrder';
import { orderRecord } from './orders/orderRecord';
import { hasValue } from './orders/readOrder';
import { changeMargin, closePositions } from './positions/positionActions';
import { futuresChannels, openOrderRecords, waitingTriggerRecords } from './pushes';
import { futuresScenarios } from './scenarios';
import { createTargets } from './targets/createTargets';
import { updateFuturesAccounts } from './updateFuturesAccounts';

/** Called when the user accepts the risks. */
function openAccount({ exchange, account }: SignedInCall) {
  futuresAccountOf(exchange, account).isOpened = true;
  return true;
}

function assets({ exchange, account }: SignedInCall) {
  const { btc, usdt } = worthOf(exchange, account, ['futures']);
  const today = todayProfit(exchange, account, ['futures']);
  return {
    ...futuresAccountRecords(futuresAccountOf(exchange, account)),
    totalBalance: moneyText(btc),
    totalBalanceUsdt: moneyText(usdt),
    totalBalanceUsdc: moneyText(usdt),
    todayProfitLoss: today.profit,
    todayProfitLossRate: today.rate,
  };
}

function currentOrders({ exchange, account, body }: SignedInCall) {
  const orders = openOrderRecords(futuresAccountOf(exchange, account));
  return { count: orders.length, orderList: readPage(body, { sizeField: 'limit' }).of(orders) };
}

/** Lists orders that are no longer open, newest first. */
function orderHistory({ exchange, account, body }: SignedInCall) {
  const contract = hasValue(body.contractId) ? findRequestedContract(exchange, body) : null;
  const orders = futuresAccountOf(exchange, account)
    .orders.filter((order) => !order.isOpen && (!contract || order.contract === contract))
    .reverse();
  const page = readPage(body, { sizeField: 'limit' });
  return { count: orders.length, orderList: page.of(orders).map(orderRecord) };
}

const signedIn = (path: string, handle: (call: SignedInCall) => unknown) =>
  forSignedIn('POST', `/futures/api/${path}`, handle);

/** Futures trading: settings, orders, positions, funding and liquidations. */
export const futures: SandboxFeature = {
  /**
   * Creates the futures accounts of the demo users, so that their profiles show them as open from
   * the start.
   */
  begin(exchange) {
    for (const account of exchange.accounts.all()) futuresAccountOf(exchange, account);
  },
  routes: [
    post('/futures/api/common/get_ladder_info', ({ exchange, body }) =>
      riskLadder(findRequestedContract(exchange, body)),
    ),
    signedIn('user/create_co_id', openAccount),
    signedIn('user/get_user_config', userConfig),
    signedIn('user/get_fee_rate', feeRates),
    signedIn('user/level_edit', editLeverage),
    signedIn('user/margin_model_edit_v2', editMarginMode),
    signedIn('user/edit_user_page_config', editPageConfig),
    signedIn('user/edit_position_display_mode', editDisplayMode),
    signedIn('user/get_position_display_mode', ({ exchange, account }) => ({
      positionDisplayMode: futuresAccountOf(exchange, account).displayMode,
    })),
    signedIn('position/get_assets_list', assets),
    signedIn('position/change_position_margin', changeMargin),
    signedIn('order/order_create', createOrder),
    signedIn('order/order_cancel_v2', cancelOrders),
    signedIn('order/modify_limit_order', changeOrder),
    signedIn('order/modify_trigger_order', changePlannedOrder),
    signedIn('order/close_all_position', closePositions),
    signedIn('order/condition_create', createTargets),
    signedIn('order/current_order_list', currentOrders),
    signedIn('order/trigger_order_list', ({ exchange, account }) => {
      const orders = waitingTriggerRecords(futuresAccountOf(exchange, account));
      return { count: orders.length, trigOrderList: orders };
    }),
    signedIn('order/history_order_list', orderHistory),
  ],
  scenarios: futuresScenarios,
  privateChannels: futuresChannels,
  everySecond: updateFuturesAccounts,
  /** Only money that is available for new positions can be transferred out. */
  reserved: (exchange, account, wallet, coin) => {
    if (wallet !== 'futures' || !isMarginCoin(coin)) return ZERO;
    const futuresAccount = futuresAccountOf(exchange, account);
    return balanceOf(futuresAccount, coin).minus(availableOf(futuresAccount, coin));
  },
};
